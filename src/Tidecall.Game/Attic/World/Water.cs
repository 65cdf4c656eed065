/*
 * Enabling bakes the ramps when `Generate` is set; otherwise `Ramp` stays null. The component owns
 * the texture, and releases it before baking anew and on destruction.
 */
namespace Tidecall.Game.Attic;

/// <summary>Bakes the ramps of a water look into one texture.</summary>
public sealed class Water : Component
{
    private const int Width = 128;

    public string Name { get; init; } = "";

    public bool Generate { get; init; }

    public Gradient TransparencyRamp { get; init; } = new();

    public Gradient ColorRamp { get; init; } = new();

    public Curve DepthCurve { get; init; } = new();

    public Texture? Ramp { get; private set; }

    public void GenerateColorRamp()
    {
        if (!Generate)
            return;

        Ramp?.Release();
        // From bottom to top the rows are transparency, colour, plain white and the depth curve as
        // grey.
        Ramp = RampTexture.Bake(Width, TransparencyRamp.Evaluate, ColorRamp.Evaluate, _ => Color.White, t => Grey(DepthCurve.Evaluate(t)));
    }

    protected override void OnEnabled() => GenerateColorRamp();

    protected override void OnDestroyed() => Ramp?.Release();

    private static Color Grey(float level) => new(level, level, level);
}
