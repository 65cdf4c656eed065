/*
 * Puts together the water effects from flat rings, sprays and drifting bits, once, as static
 * assets that scripts show by name. They have no clip: delays and durations inside the particle
 * systems do all the timing.
 */
using static Tidecall.Content.Effects.Inks;
using static Tidecall.Content.Effects.Sparks;
using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

/// <summary>What the sea does when somebody comes, goes or is hit hard. All stand on the water.</summary>
internal static class Waters
{
    /// <summary>
    /// Spray takes a total and Drift a rate. In Boil, 44 puffs over 1.8 s make about 24 a second,
    /// while 36 bubbles a second make about 65.
    /// </summary>
    public static readonly BattleActionAsset
        Bubbles = Of("Bubbles", Drift(EffectShape.Bubble, 34, White, 0.42f, 1.1f, 1.8f, 0.4f, 0.6f), Ripple(1.9f)),
        Ripples = Of("Ripples", Ripple(2.3f), Spray(EffectShape.Drop, 8, 0.2f, 1.2f, 6)),
        Splash = Of("Splash",
            Ripple(3.2f), Ripple(2.4f, 0.18f), Spray(EffectShape.Puff, 11, 0.7f, 1.1f, 6), Spray(EffectShape.Drop, 22, 0.22f, 1.1f, 10)),
        Geyser = Of("Geyser",
            Ripple(4.2f), Spray(EffectShape.Puff, 14, 0.85f, 1.9f, 8), Spray(EffectShape.Drop, 26, 0.26f, 1.9f, 12)),
        Fountain = Of("Fountain",
            Ripple(2.6f), Spray(EffectShape.Puff, 22, 0.6f, 0.25f, 11, 0.4f), Spray(EffectShape.Drop, 30, 0.2f, 0.3f, 13, 0.45f),
            Drift(EffectShape.Star, 16, Gold, 0.4f, 1.2f, 4, 0.6f)),
        Boil = Of("Boil",
            Ripple(6), Ripple(6, 0.4f), Ripple(6, 0.8f), Drift(EffectShape.Bubble, 36, White, 0.7f, 3.4f, 2.4f, 1.8f),
            Spray(EffectShape.Puff, 44, 0.95f, 3.4f, 7, 1.8f), Spray(EffectShape.Drop, 60, 0.28f, 3.2f, 11, 1.8f)),
        Surge = Of("Surge",
            Ripple(9), Ripple(7, 0.2f), Spray(EffectShape.Puff, 26, 1.2f, 4, 9), Spray(EffectShape.Drop, 44, 0.32f, 4, 14));

    /// <summary>
    /// Lying flat also gives the ring no depth bias, so figures can stand before it.
    /// </summary>
    private static ParticleSystem Ripple(float size, float delay = 0) => Ring(White.WithAlpha(0.6f), size, 0.7f, delay, Facing.Flat);

    // A little above the swell, which would cut the rings.
    private static BattleActionAsset Of(string name, params Component[] parts)
    {
        var lifted = Effect.Piece("Water", parts);
        // The lift is on a child because spawning places the root.
        lifted.LocalPosition = new Vector3(0, 0.4f, 0);
        return Effect.Of(new SceneObject(name) { new ParticleSystem { Duration = 0.01f }, lifted });
    }
}
