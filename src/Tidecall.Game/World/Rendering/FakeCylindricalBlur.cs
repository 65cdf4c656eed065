using static Tidecall.Engine.IRenderPasses;

namespace Tidecall.Game.World;

/// <summary>Makes the picture look as if it spun on an upright drum.</summary>
public sealed class FakeCylindricalBlur : RenderFeature
{
    private const int First = 20, Second = 21, MipCount = 4;

    public FakeCylindricalBlur() => Name = "Cylindrical Blur";

    /// <summary>One that distorts, and one whose passes 3 and 4 smear.</summary>
    public Material[] CylindricalDistortionMaterial { get; init; } = [];

    public override void Execute(IRenderPasses passes)
    {
        var full = new PassTexture(passes.Width, passes.Height, PassFormat.Color, MipCount);
        passes.RequestTexture(First, full);
        passes.RequestTexture(Second, full);
        passes.Blit(CameraColor, First);
        passes.GenerateMips(First);
        passes.Blit(First, Second, CylindricalDistortionMaterial[0]);
        passes.Blit(Second, First, CylindricalDistortionMaterial[1], 3);
        passes.Blit(First, CameraColor, CylindricalDistortionMaterial[1], 4);
    }
}
