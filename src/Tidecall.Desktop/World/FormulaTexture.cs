using Raylib_cs;

namespace Tidecall.Desktop;

internal static unsafe class FormulaTexture
{
    /// <summary>A square texture with mip levels; the formula gets the middle of each texel, from 0 to 1.</summary>
    public static uint Load(int size, bool repeats, Func<Vector2, Core.Color> formula)
    {
        var texels = new uint[size * size];
        Parallel.For(0, size, y =>
        {
            for (var x = 0; x < size; x++)
                texels[y * size + x] = formula(new Vector2(x + 0.5f, y + 0.5f) / size).Pack();
        });

        uint texture;
        var levels = 1;
        fixed (uint* first = texels)
            texture = Rlgl.LoadTexture(first, size, size, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.GenTextureMipmaps(texture, size, size, PixelFormat.UncompressedR8G8B8A8, &levels);
        TextureStore.SetSampling(texture, Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST, repeats);
        return texture;
    }

    /// <summary>Eases from 0 at one value to 1 at the other, whichever is larger.</summary>
    public static float Step(float from, float to, float value)
    {
        var t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
