namespace Tidecall.Game.Attic;

/// <summary>An authoring aid that keeps what was drawn into a render texture as a plain picture.</summary>
public sealed class RenderMaterialToTexture : Component
{
    private const int Side = 512, BytesPerPixel = 4;

    public string Name { get; init; } = "";

    public Material? Material { get; init; }

    /// <summary>
    /// A square of 512 pixels with the source in its lower left corner. Without a window nothing was drawn, and it is empty.
    /// </summary>
    public Texture ToTexture2D(RenderTexture source)
    {
        var pixels = new byte[Side * Side * BytesPerPixel];
        var drawn = RenderWorld.Current.ReadPixels?.Invoke(source);
        for (var row = 1; drawn is not null && row <= Math.Min(Side, source.Height); row++)
        {
            var line = drawn.AsSpan((source.Height - row) * source.Width * BytesPerPixel, Math.Min(Side, source.Width) * BytesPerPixel);
            line.CopyTo(pixels.AsSpan((Side - row) * Side * BytesPerPixel));
        }

        return new Texture { Width = Side, Height = Side, Pixels = pixels };
    }
}
