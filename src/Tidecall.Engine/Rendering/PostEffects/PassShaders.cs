namespace Tidecall.Engine;

/// <summary>The shaders that the material of a <see cref="RenderFeature"/> can name.</summary>
public static class PassShaders
{
    /// <summary>Pass 0 keeps what is brighter than "_Threshold", 1 blurs by "_GaussAmount", 2 adds "_Bloom" times "_Intensity".</summary>
    public const string Bloom = "Bloom";

    /// <summary>The camera's depth, from 0 at the lens to 1 at the far plane.</summary>
    public const string Depth = "Depth";

    /// <summary>Mixes "_OpaqueTexture" into what "_DepthTexture2" puts farther away than "_Focus" metres.</summary>
    public const string Soften = "Soften";

    /// <summary>Wraps the picture round an upright cylinder by "_Amount".</summary>
    public const string Cylinder = "Cylinder";

    /// <summary>Passes 3 and 4 smear sideways by "_Amount", coarsely and then finely; the others copy.</summary>
    public const string Smear = "Smear";

    /// <summary>Mist of "_Color" from "_Start" to "_End" metres, which thins over the land of "_TerrainDepth".</summary>
    public const string Fog = "Fog";

    /// <summary>Blurs along the rays from "_BlurCenter".</summary>
    public const string RadialBlur = "RadialBlur";

    /// <summary>
    /// Mixes its source into "_OriginalTex" by "_Intensity", "_BlurIntensity" and "_DistortionIntensity" around "_BlurCenter".
    /// </summary>
    public const string RadialCombine = "RadialCombine";

    /// <summary>For models: their height above the water, 1 from "_Range" metres on.</summary>
    public const string ModelHeight = "ModelHeight";

    /// <summary>For models: how many metres of surface one pixel covers, as the mip level of a texture with 64 texels a metre.</summary>
    public const string ModelMipLevel = "ModelMipLevel";
}
