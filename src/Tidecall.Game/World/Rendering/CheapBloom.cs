/*
 * Execute writes the three settings into the material and then runs a chain of blits: the camera's
 * picture to Half, Half to Quarter, and Quarter back to Half. That last texture is published as
 * "_Bloom" before the final pass draws over the camera's picture. Execute relies on IsNeeded to
 * rule out a missing material.
 */
using static Tidecall.Engine.IRenderPasses;

namespace Tidecall.Game.World;

/// <summary>Bloom by brightness: picked at half the size, blurred at a quarter, added back.</summary>
public sealed class CheapBloom : RenderFeature
{
    private const int Half = 58, Quarter = 56;

    public float BloomIntensity { get; init; }

    public float BlurAmount { get; init; }

    public float Threshold { get; init; }

    /// <summary>With the passes 0 extract, 1 blur and 2 combine.</summary>
    public Material? Material { get; init; }

    public override bool IsNeeded(Camera camera) => IsActive && Material is not null;

    public override void Execute(IRenderPasses passes)
    {
        passes.RequestTexture(Half, new PassTexture(passes.Width / 2, passes.Height / 2, PassFormat.FloatColor));
        passes.RequestTexture(Quarter, new PassTexture(passes.Width / 4, passes.Height / 4, PassFormat.FloatColor));
        var values = Material!.Values;
        values.SetFloat("_GaussAmount", BlurAmount);
        values.SetFloat("_Intensity", BloomIntensity);
        values.SetFloat("_Threshold", Threshold);

        passes.Blit(CameraColor, Half, Material, 0);
        passes.Blit(Half, Quarter, Material, 1);
        // Half can be overwritten here, since the blur has already read the extract from it.
        passes.Blit(Quarter, Half);
        passes.SetGlobalTexture("_Bloom", Half);
        passes.Blit(CameraColor, CameraColor, Material, 2);
    }
}
