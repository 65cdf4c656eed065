/*
 * Blends the settings of the scene's volumes into three strengths and a centre, and uses them to
 * blur the camera's picture. IsNeeded and Execute each work out the blend afresh, so no result is
 * kept between them. Execute hands the values to both materials, shrinks the picture step by step,
 * blurs the smallest copy and draws it back through Material.
 */
using static Tidecall.Engine.IRenderPasses;

namespace Tidecall.Game.World;

/// <summary>A radial blur at an eighth of the size, as strong as the scene's volumes say.</summary>
public sealed class FakeMotionBlurRendererFeature : RenderFeature
{
    private const int Half = 60, Quarter = 61, Eighth = 62, Original = 63, Blurred = 64;

    public FakeMotionBlurRendererFeature() => RenderPassEvent = RenderPassEvent.BeforePostProcessing;

    /// <summary>Combines the blurred picture with the sharp one.</summary>
    public Material Material { get; init; } = null!;

    public Material MaterialBlur { get; init; } = null!;

    public override bool NeedsRehearsal => true;

    /// <summary>
    /// Only the first strength decides: at an intensity of 0 the other two have no effect.
    /// </summary>
    public override bool IsNeeded(Camera camera) => IsActive && BlendVolumes().Strengths.X > 0;

    public override void Execute(IRenderPasses passes)
    {
        var (strengths, center) = BlendVolumes();
        Material.Values.SetFloat("_Intensity", strengths.X);
        Material.Values.SetFloat("_DistortionIntensity", strengths.Y);
        Material.Values.SetFloat("_BlurIntensity", strengths.Z);
        Material.Values.SetVector("_BlurCenter", center.AsVector4());
        MaterialBlur.Values.SetVector("_BlurCenter", center.AsVector4());

        Shrink(passes, CameraColor, Original, 1);
        passes.SetGlobalTexture("_OriginalTex", Original);
        Shrink(passes, CameraColor, Half, 2);
        Shrink(passes, Half, Quarter, 4);
        Shrink(passes, Quarter, Eighth, 8);
        // Source and target are both an eighth of the size, so this step only blurs: 1920 by 1080
        // is handled as 240 by 135.
        Shrink(passes, Eighth, Blurred, 8, MaterialBlur);
        passes.Blit(Blurred, CameraColor, Material);
    }

    private static void Shrink(IRenderPasses passes, int source, int target, int divisor, Material? material = null)
    {
        passes.RequestTexture(target, new PassTexture(passes.Width / divisor, passes.Height / divisor));
        passes.Blit(source, target, material);
    }

    private static (Vector3 Strengths, Vector2 Center) BlendVolumes()
    {
        var (strengths, center) = (Vector3.Zero, new Vector2(0.5f));
        foreach (var volume in RenderWorld.Current.Volumes)
        {
            if (volume.Settings is not FakeMotionBlurComponent blur)
                continue;

            var weight = Math.Clamp(volume.Weight, 0, 1);
            // Each volume pulls the result so far towards its own values, so their order counts.
            // An intensity of 0.8 at weight 0.5 gives 0.4, and a following 0.2 at weight 1
            // replaces that with 0.2.
            strengths = Vector3.Lerp(strengths, new Vector3(blur.Intensity, blur.DistortionIntensity, blur.BlurIntensity), weight);
            center = Vector2.Lerp(center, blur.RadialBlurCenter, weight);
        }

        return (strengths, center);
    }
}
