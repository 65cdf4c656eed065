/*
 * Builds and trims the chain of ever smaller levels that a texture is uploaded with. All levels
 * lie in one block without gaps, finest first, and SizesFrom alone defines their sizes, so AddTo
 * and DropFinest agree on where each begins. AddTo makes each level from the one before it with
 * Halve.
 */
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Makes a picture's smaller levels on any thread; a software driver would make them on the main one.</summary>
internal static unsafe class MipChain
{
    /// <param name="image">Four bytes a pixel, multiplied by their alpha.</param>
    public static void AddTo(ref Raylib_cs.Image image)
    {
        var sizes = SizesFrom(image.Width, image.Height);
        // A 5 x 3 picture gets levels of 15, 2 and 1 pixels, 72 bytes in all. The block may move,
        // so pointers are taken only afterwards.
        image.Data = Raylib.MemRealloc(image.Data, (uint)sizes.Sum(size => size.Width * size.Height * sizeof(uint)));
        image.Mipmaps = sizes.Count;
        var level = (uint*)image.Data;
        foreach (var (width, height) in sizes.SkipLast(1))
        {
            Halve(level, width, height, level + width * height);
            level += width * height;
        }
    }

    /// <summary>
    /// Needs at least two levels.
    /// </summary>
    public static void DropFinest(ref Raylib_cs.Image image)
    {
        var finest = image.Width * image.Height;
        (image.Width, image.Height, image.Mipmaps) = (Math.Max(1, image.Width / 2), Math.Max(1, image.Height / 2), image.Mipmaps - 1);
        var rest = (uint)SizesFrom(image.Width, image.Height).Sum(size => size.Width * size.Height * sizeof(uint));
        // Each level has at most half the pixels of the one before, so the rest is shorter than
        // the gap and the ranges don't overlap. It must move before the block shrinks, which cuts
        // off the end.
        Buffer.MemoryCopy((uint*)image.Data + finest, image.Data, rest, rest);
        image.Data = Raylib.MemRealloc(image.Data, rest);
    }

    private static List<(int Width, int Height)> SizesFrom(int width, int height)
    {
        var sizes = new List<(int Width, int Height)> { (width, height) };
        while (width * height > 1)
            sizes.Add((width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2)));
        return sizes;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Halve(uint* source, int width, int height, uint* target)
    {
        const uint EverySecond = 0x00FF00FF, Rounding = 0x00020002;
        var (halfWidth, halfHeight) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        // A side of one pixel has no neighbour, so the offset 0 reads the same pixel twice instead
        // of one outside.
        var (right, down) = (width > 1 ? 1 : 0, height > 1 ? width : 0);
        for (var y = 0; y < halfHeight; y++)
        {
            // Of an odd size the middle line is passed over, so that both edges stay in their places.
            var row = source + (2 * y + (y >= (halfHeight + 1) / 2 ? height % 2 : 0)) * width;
            for (var x = 0; x < halfWidth; x++)
            {
                // At width 5, x = 0 reads columns 0 and 1, and x = 1 reads 3 and 4.
                var at = row + 2 * x + (x >= (halfWidth + 1) / 2 ? width % 2 : 0);
                uint a = at[0], b = at[right], c = at[down], d = at[down + right];
                // Two channels are summed at once in 16 bits each; 4 * 255 + 2 = 1022 can't spill
                // over. Adding 2 rounds: 1, 2, 2, 2 give 9 >> 2 = 2.
                var low = (a & EverySecond) + (b & EverySecond) + (c & EverySecond) + (d & EverySecond) + Rounding;
                var high = (a >> 8 & EverySecond) + (b >> 8 & EverySecond) + (c >> 8 & EverySecond) + (d >> 8 & EverySecond) + Rounding;
                *target++ = low >> 2 & EverySecond | (high >> 2 & EverySecond) << 8;
            }
        }
    }
}
