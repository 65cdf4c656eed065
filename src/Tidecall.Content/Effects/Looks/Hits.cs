/*
 * Makes the bursts that show where an attack lands. Most go through Hit, which gives them a common
 * core of ring, streaks and two star flashes in one colour and adds their own particles. Din,
 * Splat and Frost leave out that core and are put together directly. Names end in " hit", which
 * keeps them apart from the missiles of the same name, as both are stored under Effects.
 */
using static Tidecall.Content.Effects.Inks;
using static Tidecall.Content.Effects.Sparks;
using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

/// <summary>What is seen where a blow lands.</summary>
internal static class Hits
{
    /// <summary>
    /// The number after the colour is the size of the common core, from 0.65 for Slap to 1.45 for
    /// Heavy. The systems after it are the hit's own and keep the values written here, so a larger
    /// size alone doesn't enlarge them. Splat is stored as "Ink hit".
    /// </summary>
    public static readonly BattleActionAsset
        Hammer = Hit("Hammer", Gold, 1, Sweep(Green, 1.9f, 150, 330), Scatter(EffectShape.Star, 4, Gold, 0.45f, 9)),
        Harpoon = Hit("Harpoon", Red, 1, Scatter(EffectShape.Shard, 5, White, 0.32f, 10, gravity: 14)),
        Spark = Hit("Spark", Violet, 1, Scatter(EffectShape.Star, 6, Gold, 0.42f, 10)),
        Song = Hit("Song", Aqua, 1, Scatter(EffectShape.Note, 4, Pink, 0.5f, 9, 0.7f, gravity: -5)),
        Lantern = Hit("Lantern", Amber, 1, Sweep(Gold, 1.9f, 210, -330), Scatter(EffectShape.Drop, 7, Gold, 0.17f, 9, 0.7f, gravity: -6)),
        Bump = Hit("Bump", Amber, 0.8f, Scatter(EffectShape.Puff, 5, White, 0.5f, 7), Drops(6)),
        Pinch = Hit("Pinch", Red, 0.8f, Sweep(White, 1.4f, 130, 160), Sweep(Red, 1.4f, -130, -160)),
        Slap = Hit("Slap", Pink, 0.65f, Sweep(White, 1.5f, 150, 420), Drops(5)),
        Bonk = Hit("Bonk", Amber, 1.15f, Scatter(EffectShape.Star, 6, Gold, 0.55f, 10, 0.7f, gravity: 8)),
        Water = Hit("Water", Foam, 0.8f, Scatter(EffectShape.Puff, 4, Foam, 0.5f, 6), Drops(12)),
        Lure = Hit("Lure", Aqua, 0.75f, Scatter(EffectShape.Star, 4, Aqua, 0.36f, 8)),
        Icicle = Hit("Icicle", Ice, 0.85f, Scatter(EffectShape.Shard, 6, Ice, 0.42f, 9, gravity: 14)),
        Sour = Hit(
            "Sour", Violet, 1.3f, Scatter(EffectShape.Shard, 7, Ink, 0.55f, 13), Scatter(EffectShape.Note, 4, Violet, 0.65f, 9, 0.8f)),
        Heavy = Hit("Heavy", Gold, 1.45f, Ring(Red, 2.4f, 0.42f, delay: 0.06f), Scatter(EffectShape.Star, 8, Gold, 0.55f, 14, 0.7f)),
        Thunder = Hit("Thunder", Violet, 1.3f, Ring(Gold, 2.2f, 0.4f, delay: 0.05f), Scatter(EffectShape.Star, 7, Gold, 0.5f, 13)),
        Din = Effect.Of("Din hit", Flash(EffectShape.Star, Pale, 1.3f), Ring(White, 2.6f), Ring(Gold, 2.2f, delay: 0.1f),
            Ring(White, 1.8f, delay: 0.2f)),
        Splat = Effect.Of("Ink hit",
            Flash(EffectShape.Puff, Ink, 1.4f, 0.4f), Ring(Violet, 1.6f), Scatter(EffectShape.Drop, 9, Ink, 0.3f, 9, 0.6f, gravity: 16)),
        Frost = Effect.Of("Frost hit", Ring(Ice, 2.2f), Scatter(EffectShape.Snowflake, 7, White, 0.55f, 9, 0.9f, gravity: 4));

    /// <summary>
    /// Size scales the core but not its durations. For Heavy at 1.45 the ring grows from 1.9 to
    /// 2.755 and the white star from 1.2 to 1.74, yet the white star still takes 0.15 and the ring
    /// 0.32.
    /// </summary>
    private static BattleActionAsset Hit(string name, Color color, float size, params Component[] own) => Effect.Of($"{name} hit",
    [
        Ring(color, 1.9f * size, 0.32f),
        Scatter(EffectShape.Streak, 7, color, 0.26f * size, 13 * size, 0.3f),
        .. own,
        Flash(EffectShape.Star, color, 1.9f * size, 0.26f),
        Flash(EffectShape.Star, White, 1.2f * size, 0.15f),
    ]);

    /// <summary>
    /// Water thrown up by Bump, Slap and Water; only the number of drops differs. The strong
    /// gravity pulls them down again within their short life.
    /// </summary>
    private static ParticleSystem Drops(int count) => Scatter(EffectShape.Drop, count, Foam, 0.2f, 10, 0.6f, gravity: 22);
}
