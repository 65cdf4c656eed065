using Tidecall.Game.World;

namespace Tidecall.Content.World;

/// <summary>The looks that cameras take, and the render features that they are made of.</summary>
public static class RenderSetups
{
    private const float Vignette = 0.28f;

    /// <summary>The standard bloom, the cheap one in reserve, and the radial blur that waits for a volume.</summary>
    public static RenderSetup Voyage()
    {
        var cheapBloom = CheapBloom();
        cheapBloom.IsActive = false;
        return new RenderSetup { Name = "Voyage", HasBloom = true, Vignette = Vignette, Features = [cheapBloom, MotionBlur()] };
    }

    /// <summary>The voyage's look for a camera that sees no blows.</summary>
    public static RenderSetup Calm() => new() { Name = "Calm", HasBloom = true, Vignette = Vignette };

    /// <summary>For a class card while its hero changes.</summary>
    public static RenderSetup CardSpin() => new() { Name = "Card spin", Features = [CylindricalBlur()] };

    public static CheapBloom CheapBloom() =>
        new() { Material = Pass(PassShaders.Bloom), Threshold = 0.7f, BlurAmount = 2.2f, BloomIntensity = 0.45f };

    public static BlurOpaque BlurOpaque() => new() { DepthMaterial = Pass(PassShaders.Depth), Downsampling = Downsample.Quarter };

    /// <summary>Blurs what lies beyond the focus. It reads what <see cref="BlurOpaque"/> publishes.</summary>
    public static CustomFog Soften(float focus) =>
        new() { Material = new() { Shader = PassShaders.Soften, Values = { ["_Focus"] = focus } } };

    public static FakeCylindricalBlur CylindricalBlur() => new()
    {
        CylindricalDistortionMaterial =
        [
            new() { Shader = PassShaders.Cylinder, Values = { ["_Amount"] = 0.6f } },
            new() { Shader = PassShaders.Smear, Values = { ["_Amount"] = 1f } },
        ],
    };

    public static CustomFog Mist(Color color, float start, float end) =>
        new() { Material = new() { Shader = PassShaders.Fog, Values = { ["_Color"] = color, ["_Start"] = start, ["_End"] = end } } };

    /// <summary>Lets scenery rise out of the <see cref="Mist"/> that follows it.</summary>
    public static TerrainDepthRendererFeature TerrainDepth() => new()
    {
        LayerMask = RenderLayers.Only(RenderLayers.Terrain),
        Material = new() { Shader = PassShaders.ModelHeight, Values = { ["_Range"] = 5f } },
    };

    public static FakeMotionBlurRendererFeature MotionBlur() =>
        new() { Material = Pass(PassShaders.RadialCombine), MaterialBlur = Pass(PassShaders.RadialBlur) };

    private static Material Pass(string shader) => new() { Shader = shader };
}
