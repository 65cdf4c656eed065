namespace Tidecall.Game.Attic;

internal static class RampTexture
{
    /// <summary>A texture with one row for each ramp, the first at the bottom; column x holds the ramp at x / width.</summary>
    public static Texture Bake(int width, params Func<float, Color>[] ramps)
    {
        var texels = Enumerable.Reverse(ramps).SelectMany(ramp => Enumerable.Range(0, width).Select(x => ramp(x / (float)width)));
        var pixels = texels.SelectMany(texel => BitConverter.GetBytes(texel.Pack()));
        return new Texture { Width = width, Height = ramps.Length, Pixels = [.. pixels] };
    }
}
