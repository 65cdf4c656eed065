namespace Tidecall.Game.Attic;

/// <summary>Replaces the camera's picture by the models of some layers, drawn with one material into a single channel.</summary>
public sealed class MipmapDebugRendererFeature : RenderFeature
{
    private const int Target = 53;

    public Material? Material { get; init; }

    public int LayerMask { get; init; }

    public override bool IsNeeded(Camera camera) => IsActive && Material is not null;

    public override void Execute(IRenderPasses passes)
    {
        passes.RequestTexture(Target, new PassTexture(passes.Width, passes.Height, PassFormat.Float));
        passes.DrawModels(Target, LayerMask, lastQueue: int.MaxValue, Material!);
        passes.Blit(Target, IRenderPasses.CameraColor);
    }
}
