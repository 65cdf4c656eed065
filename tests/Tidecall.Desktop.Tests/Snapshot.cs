using SkiaSharp;

namespace Tidecall.Desktop.Tests;

/// <summary>A drawn frame. It is held against what Skia draws of the same thing, so no pictures need to be stored.</summary>
internal sealed class Snapshot(Surface surface)
{
    private const int VisibleDifference = 48;

    private readonly byte[] pixels = surface.ReadPixels();
    private readonly int width = surface.Width, height = surface.Height;

    /// <summary>The pixel counts from the lower left.</summary>
    public void Shows(int x, int y, uint rgb)
    {
        var found = pixels.AsSpan(((height - 1 - y) * width + x) * 4, 3);
        var difference = Difference(found, [(byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb]);
        Assert.True(difference <= 2, $"At {x}, {y} there is {Convert.ToHexString(found)} instead of {rgb:X6}.");
    }

    /// <summary>On a failure the picture, the reference and their difference are left beside the tests.</summary>
    /// <param name="tolerance">The share of what the reference draws that may differ visibly.</param>
    public void LooksLike(string name, float tolerance, Action<SKCanvas> draw)
    {
        using var reference = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(reference);
        canvas.Clear(SKColors.Black);
        draw(canvas);

        var (expected, difference) = (reference.Bytes, new byte[pixels.Length]);
        var (drawn, wrong) = (0, 0);
        for (var i = 0; i < pixels.Length; i += 4)
        {
            var amount = Difference(pixels.AsSpan(i, 3), expected.AsSpan(i, 3));
            (difference[i], difference[i + 3]) = ((byte)amount, 255);
            drawn += expected.AsSpan(i, 3).ContainsAnyExcept((byte)0) ? 1 : 0;
            wrong += amount > VisibleDifference ? 1 : 0;
        }

        if (drawn > 0 && wrong <= drawn * tolerance)
            return;

        var path = Path.Combine(AppContext.BaseDirectory, "failed-pictures", name);
        foreach (var (suffix, picture) in new[] { ("", pixels), ("-expected", expected), ("-difference", difference) })
            PngFile.Save($"{path}{suffix}.png", picture, width, height);
        Assert.Fail($"{wrong} of {drawn} pixels differ: see {path}.png and its neighbours.");
    }

    private static int Difference(ReadOnlySpan<byte> a, ReadOnlySpan<byte> b) =>
        Math.Max(Math.Abs(a[0] - b[0]), Math.Max(Math.Abs(a[1] - b[1]), Math.Abs(a[2] - b[2])));
}
