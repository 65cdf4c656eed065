/*
 * Gives every foe its place in the water and its animation clips. Complete measures the figure and
 * adds the swell, the foam and the overhead mark; it has to run before Moves, because the spawn,
 * death and dive clips read height. Moves ties the clips to their triggers and picks slower ones
 * for a boss. The clips play on the limbs' own motions and on shared parts such as Root, Body,
 * Mouth and Foam, and those after which the foe is gone end through Gone.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

public abstract partial class Foe
{
    private const string Foam = "Foam";

    /// <summary>From the water to its top.</summary>
    private float height;

    protected override void Complete(SceneObject template, Bounds bounds)
    {
        height = bounds.Max.Y;
        // Wash is given in the measures of the model and as half a size, hence Growth here and the
        // doubling for the floater.
        var wash = Wash * Growth;
        // Root goes inside the swell, so the rocking of the water adds to what the clips do to
        // Root. The foam stays outside both and remains at the surface when the figure sinks.
        template.Add(new SceneObject("Swell") { new Floater { Size = wash * 2, Tilt = IsBoss ? 0.2f : 0.6f }, template.Find(Root)! });
        template.Add(new SceneObject(Foam) { new SeaMark { Kind = SeaMarkKind.Hull, Radius = wash } });
        template.Add(new SceneObject(Attachment.Overhead) { LocalPosition = V(0, height + 0.35f, 0) });
    }

    /// <summary>
    /// Attack, cast and spawn lead back to idle. Death and dive name no next state, since they end
    /// with the figure scaled to nothing, and laughing loops until another trigger comes.
    /// </summary>
    protected override ControllerBuilder Moves(SceneObject template) => new ControllerBuilder(GetType().Name)
        .Triggered(Idle(), fade: 0.2f)
        .Triggered(Attack(), then: Move.Idle, fade: 0.1f)
        .Triggered(Cast(), then: Move.Idle, fade: 0.1f)
        .State(IsBoss ? Rise() : PopUp(), then: Move.Idle, fade: 0.15f).OnTrigger(Move.Spawn, Move.Spawn)
        .Triggered(IsBoss ? Sink(template.Require<FigureRenderer>()) : SpinAway(), fade: 0.1f)
        .Triggered(Laugh(), fade: 0.15f)
        .Triggered(Dive(), fade: 0.1f);

    /// <summary>
    /// Flinch is the parent of Body, so a hit adds to whatever the running clip does with the body.
    /// </summary>
    protected override ClipBuilder Flinching(ClipBuilder clip) => !IsBoss
        ? base.Flinching(clip)
        : clip.Turn(Flinch, (0, 0, 0, 0), (0.08f, -3.5f, 2, 1), (0.45f, 0, 0, 0))
            .Stretch(Flinch, (0, 1, 1, 1), (0.08f, 1.03f, 0.97f, 1), (0.45f, 1, 1, 1));

    private static (float, float, float, float) Key(float time, Vector3 value) => (time, value.X, value.Y, value.Z);

    private ClipBuilder Idle()
    {
        var length = IsBoss ? 3.2f : 2.2f;
        // The wave must last as long as the clip, or the loop would jump. Its lag sets the bobbing
        // apart from the sway.
        return Swaying(new ClipBuilder(Move.Idle, length).Looping()).Move(Body, Wave(length, 1, V(0, Bob * Growth, 0), lag: 0.25f));
    }

    private ClipBuilder Attack()
    {
        const float back = Move.WindUpTime, hit = Move.StrikeTime, held = 0.52f, end = 0.85f;
        // The event shares its time with the strike pose, so the blow lands when the limbs arrive.
        var clip = new ClipBuilder(Move.Attack).Event(hit, Move.StrikeEvent);
        foreach (var (name, motion) in Limbs)
            clip.Turn(name, Key(0, default), Key(back, motion.WindUp), Key(hit, motion.Strike), Key(held, motion.Strike * 0.85f),
                Key(end, default));

        // A lunge of 2 first draws the foe back by 0.7 and up by 0.4, then throws it 2 ahead.
        var lunge = Lunge * Growth;
        return clip
            .Move(Root, (0, 0, 0, 0), (back, 0, 0.2f * lunge, -0.35f * lunge), (hit, 0, 0, lunge), (held, 0, -0.1f * lunge, lunge),
                (end, 0, 0, 0))
            .Stretch(Body, (0, 1, 1, 1), (back, Puff, Puff, Puff), (hit, 0.97f, 0.95f, 1.08f), (end, 1, 1, 1))
            .Stretch(Mouth, (0, 1, 1, 1), (back, 0.9f, 0.6f, 1), (hit, 1.1f, 1.3f, 1.1f), (end, 1, 1, 1));
    }

    private ClipBuilder Cast()
    {
        const float crouched = 0.2f, high = Move.StrikeTime, held = 0.75f, down = 0.92f, end = 1.25f;
        var clip = new ClipBuilder(Move.Cast).Event(high, Move.StrikeEvent);
        foreach (var (name, motion) in Limbs)
        {
            // The limbs dip a little toward the strike, overshoot the wind-up by a fifth as the
            // event fires, and shake by one sway to either side before they come down.
            clip.Turn(name, Key(0, default), Key(crouched, motion.Strike * 0.3f), Key(high, motion.WindUp * 1.2f),
                Key(0.52f, motion.WindUp + motion.Sway), Key(0.64f, motion.WindUp - motion.Sway), Key(held, motion.WindUp),
                Key(down, motion.Strike * 0.4f), Key(end, default));
        }

        return clip.Move(Root, (0, 0, 0, 0), (crouched, 0, -0.3f, 0), (high, 0, 0.5f, 0), (held, 0, 0.55f, 0), (down, 0, -0.25f, 0),
            (end, 0, 0, 0))
            .Stretch(Mouth, (0, 1, 1, 1), (high, 1.1f, 1.35f, 1.1f), (held, 1.1f, 1.35f, 1.1f), (end, 1, 1, 1))
            .Scale(Foam, (0, 1), (held, 1), (down, 1.35f), (end, 1));
    }

    /// <summary>
    /// Starts with the top half a unit under water, overshoots, and settles at rest so that idle
    /// can take over.
    /// </summary>
    private ClipBuilder PopUp() => Swaying(new ClipBuilder(Move.Spawn, 1), cycles: 2, strength: 1.5f)
        .Move(Root, (0, 0, -height - 0.5f, 0), (0.32f, 0, 0.8f, 0), (0.56f, 0, -0.25f, 0), (0.78f, 0, 0.08f, 0), (1, 0, 0, 0))
        .Stretch(Root, (0, 0.7f, 1, 0.7f), (0.24f, 0.85f, 1.2f, 0.85f), (0.56f, 1.16f, 0.84f, 1.16f), (0.78f, 0.96f, 1.05f, 0.96f),
            (1, 1, 1, 1))
        .Roll(Root, (0, 0), (0.35f, 12), (0.58f, -9), (0.8f, 4), (1, 0))
        .Scale(Foam, (0, 0.1f), (0.3f, 1.4f), (1, 1))
        .Event(0.12f, Move.SplashEvent);

    /// <summary>
    /// At 0.7 seconds 55 percent of the height is still under water; the mouth opens only after
    /// 1.2.
    /// </summary>
    private ClipBuilder Rise() => Swaying(new ClipBuilder(Move.Spawn, 2.2f), cycles: 2, strength: 1.5f)
        .Move(Root, (0, 0, -height - 0.5f, 0), (0.7f, 0, -height * 0.55f, 0), (1.6f, 0, 0.5f, 0), (1.9f, 0, -0.2f, 0), (2.2f, 0, 0, 0))
        .Roll(Root, (0, 0), (0.6f, 4), (1.1f, -4), (1.6f, 2), (2.2f, 0))
        .Stretch(Mouth, (1.2f, 1, 1, 1), (1.6f, 1.1f, 1.35f, 1.1f), (2.2f, 1, 1, 1))
        .Scale(Foam, (0, 0.3f), (0.6f, 1.5f), (1.6f, 1.4f), (2.2f, 1))
        .Event(0.25f, Move.SplashEvent);

    /// <summary>
    /// The angle stays at 720 after the two turns, because a return to 0 would unwind them.
    /// </summary>
    private ClipBuilder SpinAway() => Gone(Swaying(new ClipBuilder(Move.Death, 1.1f), cycles: 3, strength: 2)
        .Turn(Root, (0, 0, 0, 0), (0.55f, -10, 720, 0), (0.68f, -22, 720, 0), (1.05f, 35, 720, 0))
        .Move(Root, (0, 0, 0, 0), (0.3f, 0, 0.5f, 0), (0.55f, 0, 0.1f, 0), (0.68f, 0, 0.5f, 0), (1.05f, 0, -height - 1.2f, 0))
        .Stretch(Body, (0.5f, 1, 1, 1), (0.58f, 1.15f, 0.85f, 1.15f), (0.68f, 0.88f, 1.2f, 0.88f), (1, 1, 1, 1))
        .Event(0.82f, Move.SplashEvent));

    private ClipBuilder Sink(FigureRenderer figure)
    {
        var index = Array.FindIndex(figure.Parts, part => part.Name == Prize);
        // Thrown while the clips are built, so a boss without a prize cannot get as far as a
        // battle.
        if (index < 0)
            throw new InvalidOperationException($"{GetType().Name} needs a part named '{Prize}', which a boss drops when he is beaten.");

        var prize = figure.Mesh.BoundsOf(index);
        var depth = V(0, height + 0.8f, 0);
        // Brings the underside of the prize, at its resting size, to the water line and its middle
        // 0.8 in front of the foam.
        var afloat = V(1.4f, -prize.Min.Y, Wash.Y * Growth + 0.8f - prize.Center.Z);
        // The prize hangs below Root, so its later keys add depth to cancel the sinking. That
        // holds only while both tracks share the keys at 0.9 and 2.2 and the same easing. A
        // returned light takes back the 1.4 sideways and climbs; another prize floats, then goes
        // under by 2.52, when Gone starts to shrink Root.
        var (lift, end) = ReturnsLight ? (V(-1.4f, 3.6f, 0), V(-1.4f, 4.6f, 0)) : (default, V(0, -prize.Size.Y - 0.5f, 0));
        var clip = new ClipBuilder(Move.Death, 2.6f);
        if (ReturnsLight) clip.Alpha<Flare>(Halo, halo => halo.Color, (0.1f, 0.35f), (0.5f, 0.7f), (1.6f, 0.7f), (2.4f, 1));
        return Gone(Swaying(clip, strength: 0.2f)
            .Turn(Prize, (0.15f, 0, 0, 0), (0.9f, 0, 200, 24), (2.2f, 0, 360, -12))
            .Scale(Prize, (0.1f, 1), (0.5f, 1.6f), (2.6f, 1.6f))
            .Eased(Ease.InOutSine)
            .Move(Root, Key(0, default), Key(0.25f, V(0, 0.3f, 0)), Key(0.9f, default), Key(2.2f, -depth))
            .Move(Prize, Key(0.1f, default), Key(0.45f, V(0.7f, 1.2f, afloat.Z * 0.6f)), Key(0.9f, afloat),
                Key(2.2f, afloat + depth + lift), Key(2.52f, afloat + depth + end))
            .Smooth()
            .Event(0.85f, Move.SplashEvent));
    }

    /// <summary>
    /// Three hops fill the loop, and the seven mouth keys run from 0 to 0.9 seconds, first and last
    /// alike, so it closes without a jump.
    /// </summary>
    private ClipBuilder Laugh() => Swaying(new ClipBuilder(Move.Laugh, 0.9f).Looping(), strength: 1.8f)
        .Move(Root, Wave(0.9f, 3, V(0, 0.14f, 0)))
        .Turn(Root, (0, IsBoss ? -5 : -14, 0, 0))
        .Stretch(Mouth, [.. Enumerable.Range(0, 7).Select(key => (key * 0.15f, 1.1f, key % 2 == 0 ? 1.3f : 0.8f, 1.1f))]);

    private ClipBuilder Dive() => Gone(Swaying(new ClipBuilder(Move.Dive, 0.9f), cycles: 2)
        .Move(Root, (0, 0, 0, 0), (0.28f, 0, 0.6f, 0.3f), (0.85f, 0, -height - 1.2f, 1.5f))
        .Turn(Root, (0, 0, 0, 0), (0.2f, -10, 0, 0), (0.7f, IsBoss ? 15 : 55, 0, 0))
        .Event(0.45f, Move.SplashEvent));

    /// <summary>At its end neither the figure nor its foam nor its shadow is left.</summary>
    private static ClipBuilder Gone(ClipBuilder clip) =>
        clip.Scale(Root, (clip.Length - 0.08f, 1), (clip.Length, 0)).Scale(Foam, (0, 1), (clip.Length * 0.75f, 1.35f), (clip.Length, 0));
}
