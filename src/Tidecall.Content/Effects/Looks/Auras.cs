/*
 * Builds the effects that stay on a fighter while a status lasts. Circling, Dome and Growing make
 * the objects and their clips and pass them to Lasting, which marks them with FightLongEffect;
 * Drips and Chill have no clip and add that component themselves. The names also form the storage
 * path in Effect.Of, so they must differ from those of other effects.
 */
using Tidecall.Content.World;
using Tidecall.Game.BattleActions;
using static Tidecall.Content.Effects.Inks;
using static Tidecall.Content.Effects.Sparks;

namespace Tidecall.Content.Effects;

/// <summary>What stays on somebody for as long as a status does.</summary>
internal static class Auras
{
    /// <summary>
    /// The last argument of Growing names the child to scale and must match the name that the prop
    /// gives itself, such as Cloud or Bulb. Drops and Halo are separate pieces, so they don't grow
    /// with it.
    /// </summary>
    public static readonly BattleActionAsset
        Stars = Circling("Stars", EffectShape.Star, Gold, 0.7f, radius: 1.15f, seconds: 0.9f),
        Notes = Circling("Notes", EffectShape.Note, Pink, 0.65f, radius: 1.7f, seconds: 0.8f),
        Gusts = Circling("Gusts", EffectShape.Spiral, White, 0.55f, radius: 1.8f, seconds: 1.3f),
        Shell = Dome("Shell", Green, Drift(EffectShape.Shard, 4, Gold, 0.32f, 1.3f, 1.6f)),
        Shelter = Dome("Shelter", White, Drift(EffectShape.Bubble, 5, White, 0.3f, 1.4f, 1.4f)),
        Coat = Dome("Coat", Gold, Drift(EffectShape.Star, 5, Amber, 0.32f, 1.3f, 1.4f)),
        Drips = Effect.Of("Drips", Drift(EffectShape.Drop, 12, Ink, 0.42f, 0.9f, -2.2f, life: 0.9f), new FightLongEffect()),
        Chill = Effect.Of("Chill", Drift(EffectShape.Snowflake, 6, White, 0.6f, 1.2f, -1.6f, life: 1.2f), new FightLongEffect()),
        Rime = Dome("Rime", Ice, Drift(EffectShape.Snowflake, 7, White, 0.45f, 1.5f, 0.9f, life: 1.2f)),
        Rain = Growing(new SceneObject("Rain")
        {
            Props.Cloud().At(0, 1.2f, 0),
            Effect.Piece("Drops", Drift(EffectShape.Streak, 36, White, 0.17f, 1.1f, -9, life: 0.4f)).At(0, 0.4f, -0.6f),
        }, "Cloud"),
        Idea = Growing(
            new SceneObject("Idea") { Props.Bulb().At(0, 0.5f, 0), Effect.Piece("Halo", Glow(Gold, 1.3f)).At(0, 0.8f, 0) }, "Bulb");

    /// <summary>
    /// The motes sit beside the Dome, not inside it, so only the ball grows.
    /// </summary>
    private static BattleActionAsset Dome(string name, Color color, ParticleSystem motes) =>
        Growing(new SceneObject(name) { Props.Dome(color), motes }, "Dome");

    /// <summary>
    /// Uses Moving and not Timed, because a timed effect ends with its clip: a Dome would be gone
    /// after 0.3 seconds.
    /// </summary>
    private static BattleActionAsset Lasting(SceneObject root, ClipBuilder clip)
    {
        root.Add(new FightLongEffect());
        return Effect.Moving(root, clip);
    }

    /// <summary>
    /// Scales from a tenth to full size in 0.3 seconds; OutBack overshoots a little before it
    /// settles.
    /// </summary>
    private static BattleActionAsset Growing(SceneObject root, string part) =>
        Lasting(root, new ClipBuilder("Grow").Eased(Ease.OutBack).Scale(part, (0, 0.1f), (0.3f, 1)));

    /// <summary>
    /// Sets four signs a quarter turn apart on a wheel that makes one full turn in the given
    /// seconds.
    /// </summary>
    private static BattleActionAsset Circling(string name, EffectShape shape, Color color, float size, float radius, float seconds)
    {
        var wheel = new SceneObject("Wheel")
        {
            Enumerable.Range(0, 4)
                .Select(index => Effect.Piece("Sign", Sign(shape, color, size)).At(Sculpting.Toward(index * 90) * radius)),
        };
        // Angles 0 and 360 look the same and the speed is constant, so the loop shows no seam.
        return Lasting(new SceneObject(name) { wheel },
            new ClipBuilder("Circle").Looping().Eased(Ease.Linear).Turn("Wheel", (0, 0, 0, 0), (seconds, 0, 360, 0)));
    }
}
