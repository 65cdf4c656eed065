/*
 * Execute requests a float texture, draws into it the models that the layer mask and the queue
 * limit let through, and only then makes it known to shaders.
 */
namespace Tidecall.Game.World;

/// <summary>Draws the opaque models of some layers with one material and publishes that as "_TerrainDepth".</summary>
public sealed class TerrainDepthRendererFeature : RenderFeature
{
    private const int Target = 53;

    public Downsample Downsampling { get; init; } = Downsample.Half;

    public Material? Material { get; init; }

    public int LayerMask { get; init; }

    public override bool IsNeeded(Camera camera) => IsActive && Material is not null;

    public override void Execute(IRenderPasses passes)
    {
        // The enum's number is the divisor: at Half, 1920 by 1080 becomes 960 by 540.
        passes.RequestTexture(
            Target, new PassTexture(passes.Width / (int)Downsampling, passes.Height / (int)Downsampling, PassFormat.Float));
        passes.DrawModels(Target, LayerMask, Material.LastOpaqueQueue, Material!);
        passes.SetGlobalTexture("_TerrainDepth", Target);
    }
}
