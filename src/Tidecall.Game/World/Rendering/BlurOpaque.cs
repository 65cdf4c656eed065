using static Tidecall.Engine.IRenderPasses;

namespace Tidecall.Game.World;

/// <summary>
/// Publishes a small copy of the opaque picture and of its depth, with mip levels, for a blurred view of what lies behind.
/// </summary>
public sealed class BlurOpaque : RenderFeature
{
    private const int Opaque = 20, Depth = 0;

    public BlurOpaque() => Name = "Blur Opaque";

    public Downsample Downsampling { get; init; } = Downsample.Quarter;

    public Material? DepthMaterial { get; init; }

    public int MipCount { get; init; } = 2;

    public override void Execute(IRenderPasses passes)
    {
        var small = new PassTexture(passes.Width / (int)Downsampling, passes.Height / (int)Downsampling, PassFormat.Color, MipCount);
        passes.RequestTexture(Opaque, small);
        passes.RequestTexture(Depth, small with { Format = PassFormat.Half });
        try
        {
            Publish(passes, "_OpaqueTexture", Opaque, null);
            Publish(passes, "_DepthTexture2", Depth, DepthMaterial);
        }
        catch (Exception)
        {
            PlatformLog.Error("nope", this);
        }
    }

    private static void Publish(IRenderPasses passes, string name, int texture, Material? material)
    {
        passes.Blit(CameraColor, texture, material);
        passes.GenerateMips(texture);
        passes.SetGlobalTexture(name, texture);
    }
}
