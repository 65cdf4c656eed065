/*
 * Turns a small set of key poses into the complete animator controller of one sailor. Controller
 * calls a method for each move and links the resulting states; those methods place poses at times
 * in seconds and pass them to Clip, which spreads every pose value over the tracks of the body
 * parts, with Grip working out the weapon's path. Poses are written as changes to a few shared
 * ones, so an edit to AtEase or Leap reaches whatever is derived from it. The sailor supplies its
 * deck height, its reach, its stride and its own two attack poses.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>One set of moves for every class, as poses in time; only the attack is a class's own.</summary>
internal sealed class SailorMoves(Sailor sailor, SceneObject template)
{
    /// <summary>
    /// These two states have no trigger of their own: Dunk and Defeat lead into them through
    /// "then", and they loop until some other trigger fires.
    /// </summary>
    private const string Afloat = "Afloat", Sulking = "Sulking";
    private const float GripSamplesASecond = 40;

    /// <summary>
    /// Has to stand above the other poses: static fields are set in the order they are written, and
    /// Crouch, Cheer and Slump copy this one, as Leap copies Cheer.
    /// </summary>
    private static readonly Pose AtEase = new();

    private static readonly Pose Crouch = AtEase with
    {
        Stretch = 0.84f, Chest = V(16, 0, 0), Head = V(8, 0, 0), ArmL = V(25, 0, -25), ArmR = V(0, 0, 30), Weapon = V(15, 0, -22),
    };

    private static readonly Pose Cheer = AtEase with
    {
        Chest = V(-8, 0, 4), Head = V(-12, 0, 6), ArmL = V(-20, 0, -112), ArmR = V(-20, 0, 100), Weapon = V(4, 0, -6), Wind = 10,
    };

    /// <summary>
    /// Keeps the raised arms of Cheer. Its HatLift of 0.12 also passes to poses made from it,
    /// unless they set their own.
    /// </summary>
    private static readonly Pose Leap = Cheer with
    {
        Stretch = 1.08f, LegL = V(-38, 0, -14), LegR = V(26, 0, 14), Wind = 36, HatLift = 0.12f,
    };

    private static readonly Pose Slump = AtEase with
    {
        Stretch = 0.95f, Chest = V(14, 0, 0), Head = V(14, 0, 5), ArmL = V(-14, 0, 2), ArmR = V(-30, 0, 34), Weapon = V(-14, 0, -8),
        LegL = V(0, 16, 2), LegR = V(0, -16, -2), Wind = -8, Mouth = -1,
    };

    /// <summary>Beside the ride and under water, all but the hat.</summary>
    private Pose Under => AtEase with
    {
        Shift = V(2.2f, -sailor.Deck - 3, -0.9f), Spin = V(0, 360, 0), Weapon = V(0, 0, -70), HatLift = 3.08f - Sailor.BrimHeight,
    };

    /// <summary>
    /// Surfing is added as a state and a trigger separately because it needs a cycle offset, which
    /// lets sailors start the loop at different points; the float has the name that the state
    /// reads. The names given to "then" must match clip names here.
    /// </summary>
    public ControllerBuilder Controller() => new ControllerBuilder("Sailor")
        .Triggered(Idle(), fade: 0.2f)
        .Float(Move.SurfingCycleOffset)
        .State(new AnimatorState { Name = Move.Surfing, Clip = Surfing(), CycleOffsetParameter = Move.SurfingCycleOffset })
        .OnTrigger(Move.Surfing, Move.Surfing, fade: 0.3f)
        .Triggered(Attack(), then: Move.Idle, fade: 0.08f)
        .Triggered(Cast(), then: Move.Idle, fade: 0.08f)
        .Triggered(Guard(), then: Move.Idle, fade: 0.08f)
        .Triggered(Dunk(), then: Afloat, fade: 0.08f)
        .State(Clip(Afloat, (0, Under), (0.9f, Under with { HatLift = Under.HatLift + 0.1f, Head = V(3, 0, 2) }), (1.8f, Under)).Looping())
        .Triggered(Return(), then: Move.Idle)
        .Triggered(IdlePopup(), fade: 0.2f)
        .Triggered(AppearFromPortal(), then: Move.IdlePopup)
        .Triggered(Victory(), fade: 0.15f)
        .Triggered(LevelUp(), then: Move.IdlePopup, fade: 0.1f)
        .Triggered(Defeat(), then: Sulking, fade: 0.15f)
        .State(Clip(Sulking, (0, Slump), (1.4f, Slump with { Chest = V(8, -6, 0), Head = V(10, -14, -4) }), (2.8f, Slump)).Looping());

    /// <summary>
    /// Reads one vector out of each pose, keeping times and order. The function runs three times
    /// per key, so it must give the same answer each time.
    /// </summary>
    private static (float Time, float X, float Y, float Z)[] Keys((float Time, Pose Pose)[] keys, Func<Pose, Vector3> value) =>
        [.. keys.Select(key => (key.Time, value(key.Pose).X, value(key.Pose).Y, value(key.Pose).Z))];

    private ClipBuilder Idle()
    {
        var inhaled = AtEase with { Head = V(-2, -5, 0), Swish = -4 };
        var exhaled = AtEase with
        {
            Stretch = 0.975f, Chest = V(3, 0, 0), Head = V(-5, 5, 2), ArmL = V(-15, 0, -15), ArmR = V(-31, 0, 27), Wind = 8, Swish = 5,
        };
        // A looping clip ends in the pose it began with, here inhaled at 0 and 2.4, so that the
        // seam doesn't show. The other loops keep the same rule.
        return Clip(Move.Idle, (0, inhaled), (1.2f, exhaled), (2.4f, inhaled)).Looping();
    }

    private ClipBuilder Surfing()
    {
        // The head's -10 about Y takes back the hips' 10, so the sailor leans and twists but still
        // looks ahead.
        var stance = AtEase with
        {
            Hips = V(9, 10, 3), Head = V(-11, -10, 0), LegL = V(-28, 0, -9), LegR = V(10, 20, 9), ArmL = V(-20, 0, -42),
            ArmR = V(-30, 0, 30), Weapon = V(6, 0, -16), Wind = 28, Swish = 8,
        };
        var across = stance with { Hips = V(12, 10, -3), Head = V(-14, -10, 3), ArmL = V(-16, 0, -30), Swish = -8 };
        // Lies halfway between the two leans, with the hips' roll going 3, 0, -3, and is passed
        // both ways. A change to stance or across needs a matching change here.
        var gust = stance with { Hips = V(10.5f, 10, 0), ArmL = V(-18, 0, -36), Stretch = 0.97f, Wind = 40, Swish = 0 };
        return Clip(Move.Surfing, (0, stance), (0.4f, gust), (0.8f, across), (1.2f, gust), (1.6f, stance)).Looping();
    }

    /// <summary>
    /// Takes the upper body from the class's WindUp and Strike. What is set here (shift, stretch,
    /// legs, wind, swish and the strike's mouth) replaces anything the class gives for it, while
    /// the rest, such as Shellguard's Shield, comes through.
    /// </summary>
    private ClipBuilder Attack()
    {
        var windUp = sailor.WindUp with
        {
            Shift = V(0, 0, -0.1f), Stretch = 1.04f, LegL = V(-12, 0, -5), LegR = V(8, 10, 5), Wind = -12, Swish = 18,
        };
        var strike = sailor.Strike with
        {
            Shift = V(0, 0, 0.24f), Stretch = 0.95f, LegL = V(-32, 0, -5), LegR = V(20, 10, 5), Wind = 20, Swish = -18, Mouth = 1,
        };
        // The event uses the same StrikeTime as the strike pose, so the effect and the blow stay
        // together if the time is changed.
        return Clip(Move.Attack, (0, AtEase), (Move.WindUpTime, windUp), (Move.StrikeTime, strike),
            (0.55f, strike with { Wind = 44, HatLift = 0.05f }), (0.85f, AtEase)).Event(Move.StrikeTime, Move.StrikeEvent);
    }

    private ClipBuilder Cast() => Clip(Move.Cast,
        (0, AtEase), (0.2f, Crouch), (Move.StrikeTime, Leap with { Shift = V(0, 0.55f, 0) }),
        (0.62f, Leap with { Shift = V(0, 0.6f, 0), Wind = 50 }), (0.82f, Crouch), (1.05f, AtEase)).Event(Move.StrikeTime, Move.StrikeEvent);

    /// <summary>
    /// The shield swings round within 0.18 s and is held until 1 s; only the chest sinks a little
    /// in between, from 16 to 19, to keep the hold from looking frozen.
    /// </summary>
    private ClipBuilder Guard()
    {
        var tucked = Crouch with { Stretch = 0.9f, Shield = 172, ArmL = V(-80, 0, 22), ArmR = V(-30, 0, 30) };
        return Clip(Move.Guard, (0, AtEase), (0.18f, tucked), (1, tucked with { Chest = V(19, 0, 0) }), (1.25f, AtEase));
    }

    /// <summary>
    /// Throws the sailor off the ride and ends in Under, the pose Afloat starts with. Under sinks
    /// the root by Deck + 3 and lifts the hat by 3.08 - BrimHeight, so a hat point at BrimHeight
    /// comes to 0.08 - Deck: it stays up while the body is gone. Spin only grows, 0, 170, 340, 360,
    /// so the fall is one turn that ends facing as it began.
    /// </summary>
    private ClipBuilder Dunk()
    {
        var flail = Leap with { Head = V(-20, 0, 0), Weapon = V(0, 0, -50) };
        // The splash at 0.56 s comes shortly before the body reaches 0.6 below Deck at 0.62 s. The
        // hat overshoots by 0.5 at 0.85 s and then settles.
        return Clip(Move.Dunk,
            (0, AtEase), (0.1f, Crouch with { Chest = V(-22, 0, 0), Mouth = 1 }),
            (0.36f, flail with { Shift = V(1.1f, 0.9f, -0.2f), Spin = V(-10, 170, -18), HatLift = 0.3f }),
            (0.62f, flail with { Shift = V(2.2f, -sailor.Deck - 0.6f, -0.9f), Spin = V(0, 340, 0), HatLift = 0.7f }),
            (0.85f, Under with { HatLift = Under.HatLift + 0.5f }), (1.15f, Under)).Event(0.56f, Move.SplashEvent);
    }

    /// <summary>
    /// Begins in Under at a spin of 360, where Afloat left off, and unwinds to 0. HatLift is set to
    /// 0 at 0.14 s to put the hat back on the head before the leap; without that, Leap's 0.12 would
    /// apply.
    /// </summary>
    private ClipBuilder Return() => Clip(Move.Return,
        (0, Under), (0.14f, Leap with { Shift = V(2.2f, -sailor.Deck - 1.2f, -0.9f), Spin = V(0, 360, 0), HatLift = 0 }),
        (0.48f, Leap with { Shift = V(0.9f, 1.5f, -0.2f), Spin = V(0, 150, 10) }), (0.78f, Crouch), (1.05f, AtEase))
            .Event(0.1f, Move.SplashEvent);

    private ClipBuilder IdlePopup()
    {
        var proud = AtEase with { Chest = V(-3, 0, 0), Head = V(-3, -6, -3), ArmL = V(8, 0, -26), Swish = -4 };
        var eased = proud with { Stretch = 0.975f, Chest = V(2, 0, 0), Head = V(-2, 7, 3), Wind = 8, Swish = 5 };
        var wave = proud with { Chest = V(-3, 0, -5), Head = V(-4, 0, -7), ArmL = V(-25, 0, -118) };
        var waveBack = wave with { ArmL = V(-25, 0, -84) };
        return Clip(Move.IdlePopup, (0, proud), (1.2f, eased), (2.4f, proud), (2.8f, wave), (3.05f, waveBack), (3.3f, wave),
            (3.55f, waveBack), (3.8f, wave), (4.3f, proud), (5.5f, eased), (6.7f, proud)).Looping();
    }

    /// <summary>
    /// Comes from 2.2 behind and grows from 0.02 of its size. The last pose has the chest, head and
    /// left arm of "proud", the first pose of IdlePopup, which follows.
    /// </summary>
    private ClipBuilder AppearFromPortal() => Clip(Move.AppearFromPortal,
            (0, Leap with { Shift = V(0, 1.3f, -2.2f), Spin = V(0, -360, 0) }),
            (0.35f, Leap with { Shift = V(0, 1.1f, -0.8f), Spin = V(0, -100, 0) }),
            (0.62f, Crouch), (0.9f, Cheer), (1.35f, AtEase with { Chest = V(-3, 0, 0), Head = V(-3, -6, -3), ArmL = V(8, 0, -26) }))
        .Scale(Rig.Root, (0, 0.02f), (0.35f, 1.04f), (0.62f, 0.94f), (0.8f, 1));

    private ClipBuilder Victory()
    {
        var landed = Cheer with { Stretch = 0.88f, ArmL = V(-40, 0, -60), ArmR = V(-35, 0, 75), Wind = -10 };
        var left = Leap with { Shift = V(0, 0.36f, 0), Spin = V(0, -14, 4) };
        // Mirrors the other jump: the legs swap their forward swing but keep their outward 14, and
        // the spin and the head's tilt change sign.
        var right = left with { Spin = V(0, 14, -4), LegL = V(26, 0, -14), LegR = V(-38, 0, 14), Head = V(-12, 0, -6) };
        return Clip(Move.Victory, (0, landed), (0.3f, left), (0.6f, landed), (0.9f, right), (1.2f, landed)).Looping();
    }

    private ClipBuilder LevelUp()
    {
        // Stays at a full turn to the end. Going back to 0 in these keys would make the sailor
        // spin backwards after landing.
        var round = V(0, 360, 0);
        return Clip(Move.LevelUp, (0, AtEase), (0.25f, Crouch), (0.6f, Leap with { Shift = V(0, 0.7f, 0), Spin = V(0, 220, 0) }),
            (0.9f, Crouch with { Spin = round }), (1.15f, Cheer with { Spin = round }),
            (1.9f, Cheer with { Spin = round, Head = V(-10, 0, -6) }));
    }

    /// <summary>
    /// The head shakes from -16 to 16 before it settles in Slump, which is also where Sulking
    /// starts.
    /// </summary>
    private ClipBuilder Defeat() => Clip(Move.Defeat,
        (0, AtEase), (0.3f, AtEase with { Stretch = 1.05f, Chest = V(-10, 0, 0), Head = V(-14, 0, 0), Mouth = 1 }),
        (0.8f, Slump with { Stretch = 0.9f }), (1.1f, Slump with { Head = V(14, -16, 0) }), (1.4f, Slump with { Head = V(14, 16, 0) }),
        (1.8f, Slump));

    /// <summary>
    /// Writes the same set of tracks for every move, so a new pose value needs a track here to have
    /// any effect. Keys must be in time order with at least one present, since Grip takes the last
    /// as the clip's length.
    /// </summary>
    private ClipBuilder Clip(string name, params (float Time, Pose Pose)[] keys)
    {
        // Width and depth give way as height changes: a Stretch of 0.84 makes them 1.5 - 0.42 =
        // 1.08. The shield moves outward as it turns, by angle / 400 up to 0.2, which it reaches
        // at 80 degrees. Mouth works by sign: above 0 it brings the shout forward and narrows the
        // smile, to 0.4 at 1.
        var clip = new ClipBuilder(name)
            .Move(Rig.Root, Keys(keys, pose => pose.Shift))
            .Stretch(Rig.Root, Keys(keys, pose => V(1.5f - pose.Stretch / 2, pose.Stretch, 1.5f - pose.Stretch / 2)))
            .Move(Sailor.Hat, Keys(keys, pose => V(0, pose.HatLift, 0)))
            .Move(Sailor.Shield, Keys(keys, pose => -Toward(pose.Shield) * MathF.Min(0.2f, pose.Shield / 400)))
            .Move(Sailor.Shout, Keys(keys, pose => V(0, -0.025f, 0.065f) * MathF.Max(0, pose.Mouth)))
            .Stretch(Sailor.Smile, Keys(keys, pose => V(1 - MathF.Max(0, pose.Mouth) * 0.6f, 1, 1)))
            .Move(Sailor.Weapon, Grip(keys));
        (string Part, Func<Pose, Vector3> Angles)[] turns =
        [
            (Rig.Root, pose => pose.Spin), (Sailor.Hips, pose => pose.Hips), (Sailor.Chest, pose => pose.Chest),
            (Sailor.Head, pose => pose.Head),
            (Sailor.ArmL, pose => pose.ArmL), (Sailor.ArmR, pose => pose.ArmR),
            (Sailor.LegL, pose => pose.LegL * sailor.Stride), (Sailor.LegR, pose => pose.LegR * sailor.Stride),
            (Sailor.Weapon, pose => pose.Weapon), (Sailor.Shield, pose => V(0, pose.Shield, 0)),
            (Sailor.Smile, pose => V(0, 0, MathF.Min(0, pose.Mouth) * 180)),
            (Sailor.Tail, pose => V(pose.Wind * 0.8f, 0, pose.Swish)), (Sailor.Cape, pose => V(pose.Wind * 0.9f + 3, 0, pose.Swish / 2)),
            (Sailor.Charm, pose => V(pose.Wind - pose.Weapon.X * 0.8f, 0, pose.Swish * 2 - pose.Weapon.Z * 0.8f)),
        ];
        foreach (var (part, angles) in turns) clip.Turn(part, Keys(keys, angles));
        return clip.FittedTo(template);
    }

    /// <summary>The weapon hangs from the chest, which makes it easy to aim, and follows the hand's way in short steps.</summary>
    private (float, float, float, float)[] Grip((float Time, Pose Pose)[] keys)
    {
        // Smooths each angle of the right arm by itself. If the arm's own track ran between its
        // keys in another way, hand and weapon would part there.
        var arm = Enumerable.Range(0, 3).Select(axis => Curve.Smooth([.. keys.Select(key => (key.Time, key.Pose.ArmR[axis]))])).ToArray();
        // A clip of 2.4 s gives 96 steps and so 97 samples. It must last at least 1/40 s, as the
        // step count is divided by below.
        var steps = (int)(keys[^1].Time * GripSamplesASecond);
        var reach = sailor.Hand - sailor.Shoulder;
        // Turns the line from shoulder to hand and subtracts it unturned, which leaves how far the
        // hand has moved: zero for an arm at rest. Keys at the poses alone would cut across the
        // arc. Time is a share of the whole length, so the last sample falls on the last key even
        // when the step count was rounded down.
        return
        [
            .. from step in Enumerable.Range(0, steps + 1)
            let time = keys[^1].Time * (step / (float)steps)
            let way = Rotations.Euler(arm[0].Evaluate(time), arm[1].Evaluate(time), arm[2].Evaluate(time)).Turn(reach) - reach
            select (time, way.X, way.Y, way.Z),
        ];
    }
}
