/*
 * Rewrites the collected quads as one vertex list and a list of draws that point into it. Make
 * finds the last covering quad, walks the batches from there, passes pictures on and parks runs of
 * letters in waiting, which are flushed when a picture overlaps them and again at the end. All
 * output goes through Add, which joins neighbouring draws of equal state. The results last until
 * the next Make, which reuses the same lists. Four vertices make a quad, so starts and counts are
 * multiples of four.
 */
using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>One draw call.</summary>
internal readonly record struct UiDraw(UiFeatures Features, Texture? Texture, UiClip Clip, bool IsOpaque, int Start, int Count);

/// <summary>
/// Turns a draw list into few and cheap draws. What lies under a quad that covers the whole window is dropped, and letters
/// wait until a picture would overlap them, so that pictures and texts don't take turns.
/// </summary>
internal sealed class UiPlan(TextureStore textures)
{
    /// <summary>In pixels. From here on, saving the blending is worth a draw call, and a picture is worth its finest level.</summary>
    private const float LargeArea = 200 * 200;

    private readonly List<UiVertex> vertices = new(UiDrawList.UsualVertices);
    private readonly List<UiDraw> draws = new(UiDrawList.UsualBatches);
    /// <summary>
    /// Starts and counts in here refer to the source list, not to vertices, so all entries must be
    /// flushed with that same source before Make returns.
    /// </summary>
    private readonly List<Letters> waiting = new(UiDrawList.UsualBatches);

    /// <summary>
    /// A view of the list's own storage, not a copy: UiChanges.Find writes the old positions of
    /// barely moved quads back through it, and the upload then takes those. Don't keep the span
    /// across a Make, which may move the list to a larger array.
    /// </summary>
    public Span<UiVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public ReadOnlySpan<UiDraw> Draws => CollectionsMarshal.AsSpan(draws);

    /// <summary>Nothing behind the interface can be seen.</summary>
    public bool CoversWindow { get; private set; }

    public void Make(UiDrawList list, Vector2 window)
    {
        vertices.Clear();
        draws.Clear();
        var cover = FindCover(list, window);
        CoversWindow = cover >= 0;
        var source = list.Vertices;
        foreach (var batch in list.Batches)
        {
            var end = batch.Start + batch.Count;
            // Quads before the cover are skipped, the cover itself is kept. With a cover at 40, a
            // batch from 0 to 24 does nothing and one from 24 to 60 begins at 40. Without a cover,
            // -1 loses against the batch's own start.
            for (var start = Math.Max(batch.Start, cover); start < end;)
            {
                var isGlyph = source[start].Edge > 0;
                var count = 4;
                while (isGlyph && start + count < end && source[start + count].Edge > 0 && Continues(source, start + count))
                    count += 4;

                var box = Box.Around(source.Slice(start, count));
                if (isGlyph)
                    waiting.Add(new Letters(batch.Glyphs!, batch.Clip, box, start, count));
                else
                    AddPicture(source, start, batch, box);
                start += count;
            }
        }

        AddWaitingLetters(source);
    }

    /// <summary>Letters that lie far apart get boxes of their own, or the box would cover the pictures between them.</summary>
    private static bool Continues(ReadOnlySpan<UiVertex> source, int quad) =>
        Box.Around(source.Slice(quad, 4)).Overlaps(Box.Around(source.Slice(quad - 4, 4)));

    /// <summary>The first vertex of the last opaque quad over the whole window, or -1.</summary>
    private int FindCover(UiDrawList list, Vector2 window)
    {
        // Backwards, so that the first hit is the topmost cover and the most quads are dropped.
        for (var i = list.Batches.Length - 1; i >= 0; i--)
        {
            var batch = list.Batches[i];
            if (!new Box(batch.Clip.Bounds.Min, batch.Clip.Bounds.Max).Covers(window))
                continue;

            for (var start = batch.Start + batch.Count - 4; start >= batch.Start; start -= 4)
            {
                var quad = list.Vertices.Slice(start, 4);
                // A turned quad can have a bounding box over the whole window while its corners
                // leave gaps, so all four edges must run along the axes.
                var isUpright = quad[0].Position.X == quad[1].Position.X && quad[1].Position.Y == quad[2].Position.Y
                    && quad[2].Position.X == quad[3].Position.X && quad[3].Position.Y == quad[0].Position.Y;
                if (isUpright && Box.Around(quad).Covers(window) && IsOpaque(quad, batch))
                    return start;
            }
        }

        return -1;
    }

    /// <summary>
    /// The combined colours keep a top byte of 255 only if all four alphas are 255; a single 254
    /// spoils it. A rounded clip rules the quad out too, because its corners are blended.
    /// </summary>
    private bool IsOpaque(ReadOnlySpan<UiVertex> quad, in UiBatch batch) =>
        quad[0] is { Edge: 0, Additive: 0 } && (quad[0].Color & quad[1].Color & quad[2].Color & quad[3].Color) >> 24 == 255
        && batch.Clip.Radius == 0 && (batch.Picture is null || textures.Get(batch.Picture).IsOpaque);

    private void AddPicture(ReadOnlySpan<UiVertex> source, int start, in UiBatch batch, Box box)
    {
        // Letters from earlier in the list must end up under this picture. Where nothing overlaps,
        // the order can't be seen, so the picture goes first and the letters go on gathering.
        if (IsOverLetters(box))
            AddWaitingLetters(source);

        var quad = source.Slice(start, 4);
        // Only what the clip leaves visible counts here, so a huge picture that is scrolled almost
        // out of sight doesn't ask for a level.
        if (batch.Picture is not null && box.Within(batch.Clip.Bounds).Area > LargeArea)
            textures.ShowAt(ScaleOf(quad, batch.Picture), batch.Picture);
        var features = batch.Picture is null ? UiFeatures.None : UiFeatures.Picture;
        Add(quad, features, batch.Picture, batch.Clip, box.Area > LargeArea && IsOpaque(quad, batch));
        if (batch.Picture is not RenderTexture || !textures.Get(batch.Picture).IsUpsideDown)
            return;

        // Turns over the four vertices that Add has just appended, so the source list stays as it
        // was. A V of 0.25 becomes 0.75.
        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)[^4..])
            vertex.Uv.Y = 1 - vertex.Uv.Y;
    }

    /// <summary>Along the side that is shown smaller, which decides about the picture's level.</summary>
    private static float ScaleOf(ReadOnlySpan<UiVertex> quad, Texture picture)
    {
        // The scale is in screen pixels per texel: 512 texels shown across 256 pixels give 0.5.
        var size = new Vector2(picture.Width, picture.Height);
        return MathF.Min(Along(quad[0], quad[1]), Along(quad[1], quad[2]));

        float Along(in UiVertex from, in UiVertex to) =>
            Vector2.Distance(from.Position, to.Position) / Vector2.Distance(from.Uv * size, to.Uv * size);
    }

    private bool IsOverLetters(Box box)
    {
        foreach (ref var letters in CollectionsMarshal.AsSpan(waiting))
        {
            if (letters.Box.Overlaps(box))
                return true;
        }

        return false;
    }

    private void AddWaitingLetters(ReadOnlySpan<UiVertex> source)
    {
        // All of them go, even those that the picture doesn't touch, so letters keep their order
        // among themselves.
        foreach (var letters in waiting)
            Add(source.Slice(letters.Start, letters.Count), UiFeatures.Glyphs, letters.Texture, letters.Clip, isOpaque: false);
        waiting.Clear();
    }

    private void Add(ReadOnlySpan<UiVertex> quads, UiFeatures features, Texture? texture, in UiClip clip, bool isOpaque)
    {
        features |= (quads[0].Grey + quads[^1].Grey > 0 ? UiFeatures.Grey : 0) | (clip.Radius > 0 ? UiFeatures.RoundedClip : 0);
        var draw = new UiDraw(features, texture, clip, isOpaque, vertices.Count, quads.Length);
        vertices.AddRange(quads);
        // Draws that are equal but for their range share all state, and the new range begins where
        // the last one ends, because each Add appends. Raising the count is enough: 8 vertices
        // from 0 and 4 from 8 become 12 from 0.
        if (draws.Count > 0 && draws[^1] is var last && last with { Start = draw.Start, Count = draw.Count } == draw)
            draws[^1] = last with { Count = last.Count + draw.Count };
        else
            draws.Add(draw);
    }

    private readonly record struct Letters(Texture Texture, UiClip Clip, Box Box, int Start, int Count);

    private readonly record struct Box(Vector2 Min, Vector2 Max)
    {
        public float Area => (Max.X - Min.X) * (Max.Y - Min.Y);

        public static Box Around(ReadOnlySpan<UiVertex> corners)
        {
            var (min, max) = (corners[0].Position, corners[0].Position);
            foreach (ref readonly var corner in corners)
                (min, max) = (Vector2.Min(min, corner.Position), Vector2.Max(max, corner.Position));
            return new Box(min, max);
        }

        public bool Overlaps(Box other) => Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

        /// <summary>
        /// Clamping both corners leaves a box outside the bounds without area: 300 to 400 within 0
        /// to 200 becomes 200 to 200.
        /// </summary>
        public Box Within(Rect bounds) => new(Vector2.Clamp(Min, bounds.Min, bounds.Max), Vector2.Clamp(Max, bounds.Min, bounds.Max));

        /// <summary>A pixel is covered when its middle is.</summary>
        public bool Covers(Vector2 window) => Min is { X: < 0.5f, Y: < 0.5f } && Max.X > window.X - 0.5f && Max.Y > window.Y - 0.5f;
    }
}
