/*
 * Makes the templates for what is thrown in battle. The projectile's root is moved in a straight
 * line by whoever throws it, so the clips here move only a child of it: in an arc, a zigzag or,
 * for Swarm, four arcs at once. Every such clip starts and ends with its child at the centre, so
 * the body leaves the hand and meets the target exactly. That holds only if the throw takes as
 * long as the clip.
 */
using Tidecall.Content.World;
using Tidecall.Game.BattleActions;
using Tidecall.Game.World;
using static Tidecall.Content.Effects.Inks;
using static Tidecall.Content.Effects.Sparks;

namespace Tidecall.Content.Effects;

/// <summary>
/// What is thrown. A projectile flies straight; its body may arc or weave on the way, for the flight that it is made for.
/// </summary>
internal static class Missiles
{
    /// <summary>
    /// Used both for the clips here and by the scripts that throw. A body made for Flight but
    /// thrown in QuickFlight would arrive at 0.2 of its 0.3 seconds, still off the line.
    /// </summary>
    public const float Flight = 0.3f, QuickFlight = 0.2f, RewardFlight = 0.7f;

    /// <summary>
    /// Name of the moving child and also the path that the clips look for, so the two can't drift
    /// apart.
    /// </summary>
    private const string Body = "Body";

    /// <summary>
    /// Firefly, Lure and the four made by Heavy have arcs for QuickFlight, Reward has one for
    /// RewardFlight, and the others that bend are made for Flight. Din has no clip: it leaves a
    /// stream of growing rings along the straight line, and its burst puts out the first ring at
    /// once.
    /// </summary>
    public static readonly BattleActionAsset
        Harpoon = Lobbed("Harpoon", 1.6f, Flight, Props.Harpoon().Sized(1.2f), Tail(Red, 1), Wake(EffectShape.Star, 0.9f, Pale, 0.34f)),
        Needle = Lobbed("Needle", 0.8f, Flight, Props.Harpoon().Sized(1.55f),
            Glow(Gold, 1.6f), Tail(Gold, 1.7f, 0.25f), Wake(EffectShape.Star, 1.6f, Pale, 0.5f),
            new TrailRenderer { Shape = EffectShape.Rope, Color = Color.Hex(0xB9793C), Width = 0.2f, Lifetime = 1, Light = 0 }),
        Spark = Weaving("Spark", 0.45f, Glow(Violet, 1.6f), Sign(EffectShape.Star, Pale, 0.95f), Tail(Violet, 1.4f),
            Wake(EffectShape.Star, 1.4f, Gold, 0.4f)),
        Song = Lobbed("Song", 1.3f, Flight, null,
            Glow(Aqua, 1.5f), Tail(Color.Lerp(Aqua, White, 0.5f), 1.3f), Wake(EffectShape.Note, 0.9f, Pink, 0.6f),
            Sign(EffectShape.Note, White, 1)),
        SourNote = Weaving("Sour note", 1, Glow(Violet, 2), Tail(Violet, 1.2f, 0.3f), Wake(EffectShape.Shard, 1.4f, Ink, 0.42f),
            Sign(EffectShape.Note, Ink, 1.15f)),
        WarmNote = Lobbed("Warm note", 2.2f, Flight, null, Glow(Gold, 1.5f), Tail(Gold, 0.6f), Sign(EffectShape.Note, Gold, 0.9f)),
        Firefly = Lobbed("Firefly", 2, QuickFlight, null, FireflyLook()),
        Swarm = Swarming(),
        Wisp = Lobbed("Wisp", 1.5f, Flight, null, Sign(EffectShape.Puff, Smoke, 0.8f), Wake(EffectShape.Puff, 1.2f, Smoke, 0.45f)),
        Spit = Lobbed("Spit", 1.2f, Flight, null, Tail(White, 0.7f), Wake(EffectShape.Drop, 2, Foam, 0.22f, 14),
            Sign(EffectShape.Puff, White, 0.65f)),
        InkBlob = Lobbed(
            "Ink", 1.8f, Flight, null, Glow(Violet, 1.2f), Wake(EffectShape.Drop, 1.8f, Ink, 0.3f, 10), Sign(EffectShape.Puff, Ink, 0.7f)),
        Icicle = Lobbed("Icicle", 0.6f, Flight, Props.Icicle(), Tail(White, 0.6f), Wake(EffectShape.Snowflake, 1, White, 0.32f)),
        Lure = Lobbed("Lure", 0.8f, QuickFlight, null, Glow(Aqua, 1.5f), Tail(Aqua, 0.8f), Sign(EffectShape.Drop, Pale, 0.32f)),
        Billow = Heavy("Billow", Foam, EffectShape.Puff, EffectShape.Drop),
        Beam = Heavy("Beam", Gold, EffectShape.Star, EffectShape.Star),
        Gleam = Heavy("Gleam", Aqua, EffectShape.Star, EffectShape.Bubble),
        Snowball = Heavy("Snowball", Ice, EffectShape.Puff, EffectShape.Snowflake),
        Din = Effect.Of("Din", new ParticleSystem
        {
            Shape = EffectShape.Ring, IsLooping = true, Rate = 22, Bursts = [new(1)], Lifetime = 0.35f, Size = 0.7f,
            Growth = 3.5f, OtherColor = Gold,
        }),
        Reward = Loot();

    /// <summary>
    /// Pass null as the model for something made of particles and signs alone.
    /// </summary>
    private static BattleActionAsset Lobbed(string name, float height, float seconds, SceneObject? model, params Component[] look)
    {
        var body = Effect.Piece(Body, look);
        // The model goes under the body and not the root, so that it rises and falls together with
        // its tail.
        if (model is not null)
            body.Add(model);
        // For Harpoon this gives height 0 at the start, 1.6 at 0.15 seconds and 0 again at 0.3.
        return Effect.Moving(new SceneObject(name) { body }, Arc(new ClipBuilder("Arc"), Body, new Vector2(0, height), seconds));
    }

    /// <summary>
    /// A big, low and fast missile; it needs a throw of QuickFlight.
    /// </summary>
    private static BattleActionAsset Heavy(string name, Color color, EffectShape head, EffectShape wake) =>
        Lobbed(name, 0.8f, QuickFlight, null, Glow(color, 2.2f), Tail(color, 1.8f), Wake(wake, 1.8f, color, 0.45f, 8),
            Sign(head, White, 1.15f));

    /// <summary>
    /// Seven keys, 0.05 seconds apart, give sideways offsets of 0, -reach, reach, -reach, reach,
    /// -reach and 0. Linear easing keeps the corners sharp.
    /// </summary>
    private static BattleActionAsset Weaving(string name, float reach, params Component[] look) => Effect.Moving(
        new SceneObject(name) { Effect.Piece(Body, look) },
        new ClipBuilder("Weave").Eased(Ease.Linear).Move(Body,
            [.. Enumerable.Range(0, 7).Select(key => (Flight * key / 6, key is 0 or 6 ? 0 : key % 2 == 0 ? reach : -reach, 0f, 0f))]));

    /// <summary>
    /// One projectile that carries four fireflies, all driven by a single clip.
    /// </summary>
    private static BattleActionAsset Swarming()
    {
        var (swarm, clip) = (new SceneObject("Swarm"), new ClipBuilder("Swarm"));
        // The bends mirror each other: the outer two swing wide and low, the inner two narrow and
        // high.
        foreach (var (index, bend) in new Vector2[] { new(-2.6f, 0.8f), new(-1.1f, 2.6f), new(1.1f, 2.6f), new(2.6f, 0.8f) }.Index())
        {
            swarm.Add(Effect.Piece($"Firefly {index}", FireflyLook()));
            // The path must match the name of the piece added just above. The result can be
            // dropped, because Arc adds to the clip it is given.
            Arc(clip, $"Firefly {index}", bend, Flight);
        }

        return Effect.Moving(swarm, clip);
    }

    /// <summary>
    /// Builds new components on each call, since every firefly needs its own set.
    /// </summary>
    private static Component[] FireflyLook() => [Glow(Amber, 1.1f), Tail(Gold, 0.7f), Sign(EffectShape.Star, Pale, 0.8f)];

    /// <summary>
    /// The Reward carries three icons and a component that holds them with their weights.
    /// </summary>
    private static BattleActionAsset Loot()
    {
        var choice = new QuickBattleRewardVfx();
        var body = Effect.Piece(Body, choice, Tail(Gold, 0.7f, 0.25f), Wake(EffectShape.Star, 1, Gold, 0.36f));
        foreach (var (icon, weight) in new[] { ("icon-coin", 6f), ("icon-pearl", 1), ("icon-dust", 2) })
        {
            var view =
                Effect.Piece(icon, new SpriteRenderer { Sprite = Art.Sprite(icon), Size = new Vector2(1.5f), Facing = Facing.Camera });
            body.Add(view);
            // The weights add up to 9, so in a draw by weight the coin has 6 chances in 9, the
            // pearl 1 and the dust 2.
            choice.Items.Add(new() { View = view, Weight = weight });
        }

        return Effect.Moving(new SceneObject("Reward") { body }, Arc(new ClipBuilder("Arc"), Body, new Vector2(0, 4), RewardFlight));
    }

    /// <summary>
    /// Bends sideways by X and up by Y at half time. Forward stays 0, because that part of the
    /// motion belongs to the projectile.
    /// </summary>
    private static ClipBuilder Arc(ClipBuilder clip, string path, Vector2 bend, float seconds) =>
        clip.Move(path, (0, 0, 0, 0), (seconds / 2, bend.X, bend.Y, 0), (seconds, 0, 0, 0));
}
