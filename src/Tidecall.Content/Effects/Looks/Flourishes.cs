/*
 * Makes the short effects that play on a caster, on somebody healed or rewarded, or on a fighter
 * who falls. Most are one or more particle systems from Sparks, put together under one name by
 * Effect.Of; Charge and Wind cover the two families that differ only in a few values. They are
 * built once, when the class is first used, and the scripts then refer to these shared templates.
 */
using Tidecall.Game.BattleActions;
using static Tidecall.Content.Effects.Inks;
using static Tidecall.Content.Effects.Sparks;

namespace Tidecall.Content.Effects;

/// <summary>Short effects on somebody who casts, is healed or is rewarded.</summary>
internal static class Flourishes
{
    /// <summary>
    /// Delays make a sequence inside one effect: the three rings of Blare start at 0, 0.12 and
    /// 0.24, so they spread one behind the other. Healing and Magnet ask for flat rings, which lie
    /// around the feet instead of facing the viewer. The sign of the last number in Gale and
    /// Blizzard sets the direction of the wind: in a lifetime of 0.55, a streak at 34 covers about
    /// 18.7 units one way and a snowflake at -30 covers 16.5 the other.
    /// </summary>
    public static readonly BattleActionAsset
        GoldCharge = Charge("Gold", Gold),
        RedCharge = Charge("Red", Red),
        VioletCharge = Charge("Violet", Violet),
        AquaCharge = Charge("Aqua", Aqua),
        GreenCharge = Charge("Green", Green),
        IceCharge = Charge("Ice", Ice),
        Healing = Effect.Of("Healing",
            Ring(Green, 2.3f, 0.5f, facing: Facing.Flat), Flash(EffectShape.Halo, Green, 2.4f, 0.5f),
            Drift(EffectShape.Cross, 22, Green, 0.6f, 1.5f, 4, 0.45f)),
        Singing = Effect.Of("Singing", Scatter(EffectShape.Note, 7, Gold, 0.55f, 9, 0.9f, gravity: -4)),
        Blare = Effect.Of("Blare", Ring(White, 2.6f), Ring(Gold, 2.6f, delay: 0.12f), Ring(White, 2.6f, delay: 0.24f)),
        Hiccup = Effect.Of("Hiccup", Drift(EffectShape.Bubble, 20, White, 0.85f, 0.3f, 3.6f, 0.16f, 1)),
        Beaten = Effect.Of("Beaten",
            Ring(White, 2.6f), Scatter(EffectShape.Puff, 7, White, 0.6f, 9),
            Scatter(EffectShape.Star, 7, Gold, 0.55f, 12, 0.9f, gravity: 7)),
        Triumph = Effect.Of("Triumph",
            Flash(EffectShape.Star, Pale, 5, 0.3f), Ring(Gold, 6.5f, 0.55f), Ring(White, 5, 0.5f, delay: 0.15f),
            Scatter(EffectShape.Streak, 14, Gold, 0.4f, 28), Scatter(EffectShape.Star, 20, Gold, 0.8f, 24, 1.3f, gravity: 8)),
        Afterglow = Effect.Of("Afterglow", Drift(EffectShape.Star, 22, Gold, 0.7f, 3, 5, 0.9f, 1.2f)),
        Steam = Effect.Of("Steam",
            Ring(Red, 2.2f, 0.5f), Flash(EffectShape.Spiral, Red, 1, 0.9f),
            Drift(EffectShape.Puff, 26, White, 0.8f, 1.5f, 5.5f, 0.7f, 0.6f)),
        Magnet = Effect.Of("Magnet",
            Ring(Gold, 3.4f, 0.6f, facing: Facing.Flat), Gather(EffectShape.Star, 26, Gold, 0.55f, 3.6f, 1.5f),
            Drift(EffectShape.Star, 10, Gold, 0.4f, 1.3f, 3, 1.5f)),
        Twinkle = Effect.Of("Twinkle", Ring(Gold, 1.5f), Scatter(EffectShape.Star, 6, Gold, 0.42f, 8)),
        Gale = Wind("Gale", EffectShape.Streak, 0.28f, 34),
        Blizzard = Wind("Blizzard", EffectShape.Snowflake, 0.45f, -30);

    /// <summary>
    /// The name becomes part of the storage path, so each colour needs its own: Gold is stored as
    /// "Gold charge". Everything but the colour is shared, so a change here alters the wind-up of
    /// all skills that use a charge.
    /// </summary>
    private static BattleActionAsset Charge(string name, Color color) =>
        Effect.Of($"{name} charge",
            Gather(EffectShape.Star, 60, color, 0.55f, 2.8f, 0.2f), Flash(EffectShape.Halo, color.WithAlpha(0.7f), 2.4f, 0.5f));

    /// <summary>Blows over the whole field, toward the foes or, with a negative speed, toward the crew.</summary>
    private static BattleActionAsset Wind(string name, EffectShape shape, float size, float speed) => Effect.Of(name, new ParticleSystem
    {
        Shape = shape, Facing = shape == EffectShape.Streak ? Facing.Along : Facing.Camera, Emitter = EmitterShape.Box,
        Extents = new(7, 1.2f, 1),
        Duration = 0.6f, Rate = 70, Velocity = new(0, 0, speed), Lifetime = 0.55f, Size = (size * 0.6f, size),
        Spin = (-200, 200), OtherColor = Foam,
    });
}
