/*
 * Takes a full-size copy of the camera's picture first, so that the material reads from the copy
 * while its result replaces the picture; cameras with a target of their own are left out.
 */
using static Tidecall.Engine.IRenderPasses;

namespace Tidecall.Game.World;

/// <summary>Runs the whole picture of the window's camera through one material.</summary>
public sealed class CustomFog : RenderFeature
{
    private const int Copy = 69;

    public Material? Material { get; init; }

    public override bool IsNeeded(Camera camera) => IsActive && Material is not null && camera.Target is null;

    public override void Execute(IRenderPasses passes)
    {
        passes.RequestTexture(Copy, new PassTexture(passes.Width, passes.Height));
        passes.Blit(CameraColor, Copy);
        passes.Blit(Copy, CameraColor, Material);
    }
}
