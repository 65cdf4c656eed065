/*
 * The ramps are baked on creation and whenever `GenerateColorRamp` is called. This component owns
 * both textures, and releases them before a new bake and on destruction.
 */
namespace Tidecall.Game.Attic;

/// <summary>Bakes the ramps of light and of gold and publishes them as "G_CelRamp" and "G_GoldRamp".</summary>
public sealed class GradientGenerator : Component
{
    private Texture? celRamp, goldRamp;

    public Gradient RemapRamp { get; init; } = new();

    public Gradient SpecularRemapRamp { get; init; } = new();

    public Gradient GoldRemapRamp { get; init; } = new();

    public int Width { get; init; } = 64;

    public void GenerateColorRamp()
    {
        Release();
        var globals = RenderWorld.Current.Globals;
        // Two rows: `RemapRamp` at the bottom, the specular ramp above it. At a width of 64 the
        // last column samples 63/64, not 1.
        globals.SetTexture("G_CelRamp", celRamp = RampTexture.Bake(Width, RemapRamp.Evaluate, SpecularRemapRamp.Evaluate));
        globals.SetTexture("G_GoldRamp", goldRamp = RampTexture.Bake(Width, GoldRemapRamp.Evaluate));
    }

    protected override void OnCreated() => GenerateColorRamp();

    protected override void OnDestroyed() => Release();

    private void Release()
    {
        celRamp?.Release();
        goldRamp?.Release();
    }
}
