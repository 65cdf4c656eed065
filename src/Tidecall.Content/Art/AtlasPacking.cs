using SkiaSharp;

namespace Tidecall.Content;

/// <summary>Places rectangles in a texture of a given width, highest first, each as near the top as it fits.</summary>
internal sealed class AtlasPacking
{
    /// <param name="grid">Cells begin on multiples of this, so that small mipmaps don't mix neighbours.</param>
    public AtlasPacking(SKSizeI[] sizes, int width, int padding, int grid)
    {
        Padding = padding;
        Places = new SKRectI[sizes.Length];
        var skyline = new int[width / grid];
        foreach (var (index, size) in sizes.Index().OrderByDescending(entry => entry.Item.Height))
        {
            var columns = Cells(size.Width);
            var left = Enumerable.Range(0, skyline.Length - columns + 1).MinBy(column => Top(column, columns));
            var top = Top(left, columns);
            Array.Fill(skyline, top + Cells(size.Height), left, columns);
            Places[index] = SKRectI.Create(left * grid + padding, top * grid + padding, size.Width, size.Height);
        }

        Size = new SKSizeI(width, skyline.Max() * grid);

        int Cells(int length) => (length + 2 * padding + grid - 1) / grid;

        int Top(int column, int columns) => skyline[column..(column + columns)].Max();
    }

    public SKSizeI Size { get; }

    public int Padding { get; }

    public SKRectI[] Places { get; }
}
