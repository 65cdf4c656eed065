using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>
/// Remembers what the last picture showed, so that only the part that has changed is drawn again. A software renderer takes most of a
/// core for a page that stands still.
/// </summary>
internal sealed class UiChanges(TextureStore textures)
{
    /// <summary>In pixels. A quad that has moved by less stays where it was.</summary>
    private const float Unseen = 0.25f;

    private readonly List<UiVertex> vertices = new(UiDrawList.UsualVertices);
    private readonly List<UiDraw> draws = new(UiDrawList.UsualBatches);
    private readonly List<GpuTexture> pictures = new(UiDrawList.UsualBatches);
    private Vector2 min, max;

    /// <summary>The next picture is drawn whole.</summary>
    public void Forget() => draws.Clear();

    /// <summary>Compares what is to be drawn with the last picture, and remembers it.</summary>
    public Rect Find(ReadOnlySpan<UiDraw> newDraws, Span<UiVertex> newVertices, Rect window)
    {
        (min, max) = (window.Max, window.Min);
        var isAlike = newVertices.Length == vertices.Count && newDraws.SequenceEqual(CollectionsMarshal.AsSpan(draws));
        if (isAlike)
        {
            for (var i = 0; i < newDraws.Length; i++)
                Compare(newDraws[i], pictures[i], newVertices);
        }

        vertices.Clear();
        draws.Clear();
        pictures.Clear();
        vertices.AddRange(newVertices);
        draws.AddRange(newDraws);
        foreach (var draw in newDraws)
            pictures.Add(PictureOf(draw));
        return isAlike ? Rect.Between(min - Vector2.One, max + Vector2.One) : window;
    }

    private static bool LooksAlike(ReadOnlySpan<UiVertex> old, ReadOnlySpan<UiVertex> quad)
    {
        for (var corner = 0; corner < 4; corner++)
        {
            var moved = old[corner];
            moved.Position = quad[corner].Position;
            if (Vector2.DistanceSquared(old[corner].Position, moved.Position) > Unseen * Unseen
                || !MemoryMarshal.AsBytes(new ReadOnlySpan<UiVertex>(in moved)).SequenceEqual(MemoryMarshal.AsBytes(quad.Slice(corner, 1))))
                return false;
        }

        return true;
    }

    private void Compare(in UiDraw draw, GpuTexture oldPicture, Span<UiVertex> newVertices)
    {
        var picture = PictureOf(draw);
        var isRedrawn = picture != oldPicture || picture.IsUpsideDown;
        for (var start = draw.Start; start < draw.Start + draw.Count; start += 4)
        {
            var old = CollectionsMarshal.AsSpan(vertices).Slice(start, 4);
            var quad = newVertices.Slice(start, 4);
            if (!isRedrawn && LooksAlike(old, quad))
            {
                old.CopyTo(quad);
                continue;
            }

            for (var corner = 0; corner < 4; corner++)
            {
                min = Vector2.Min(min, Vector2.Min(old[corner].Position, quad[corner].Position));
                max = Vector2.Max(max, Vector2.Max(old[corner].Position, quad[corner].Position));
            }
        }
    }

    private GpuTexture PictureOf(in UiDraw draw) => draw.Texture is null ? default : textures.Get(draw.Texture);
}
