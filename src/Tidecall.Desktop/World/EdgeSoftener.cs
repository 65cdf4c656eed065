/*
 * Smooths edges in a finished picture, in place. Soften marks the cells that the boxes of outlined
 * models cover, joins neighbouring cells of a row into quads, and draws those quads with a shader
 * that reads a copy of the picture. The marks and the quad list are reused, so they are cleared
 * for each picture.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>
/// Blurs the stairs out of a finished picture. It works only on the cells of a coarse grid that an outlined model touches:
/// water and sky are soft by themselves, and the whole picture would cost three times as much.
/// </summary>
internal sealed class EdgeSoftener(WorldResources resources) : IDisposable
{
    /// <summary>
    /// Tied to the 64 bits of a ulong, one bit for each cell of a row.
    /// </summary>
    private const int Cells = 64;

    /// <summary>For each row, a bit for each cell.</summary>
    private readonly ulong[] touched = new ulong[Cells];

    private readonly QuadList runs = new();
    /// <summary>
    /// Runs in a row have a gap between them, so 64 cells hold at most 32: 2048 quads in all.
    /// </summary>
    private readonly Geometry quads = Geometry.ForQuads(Cells * Cells / 2);

    public void Soften(in Shot shot, DrawArea picture)
    {
        Array.Clear(touched);
        foreach (ref readonly var model in CollectionsMarshal.AsSpan(shot.List.Solids))
        {
            if (model.HasOutline)
                Touch(shot.List, model);
        }

        FindRuns();
        // A shader can't reliably read the texture it draws into, hence the copy.
        var copy = resources.Target(TargetUse.Spare, picture.Width, picture.Height);
        picture.CopyTo(copy.Flat);
        picture.Bind();
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        var shader = resources.Use("soften");
        shader.SetTexture("source", 0, copy.Color);
        shader.Set("texel", copy.Texel);
        shader.Set("cover", shot.HasCoverage ? 1 : 0);
        quads.Fill(runs);
        quads.Draw(0, runs.Count * 6);
    }

    public void Dispose() => quads.Dispose();

    private void Touch(WorldDrawList list, in ModelDraw model)
    {
        var rows = list.RowsOf(model);
        var toClip = list.View.ViewProjection;
        for (var part = 0; part < model.Mesh.Pivots.Length; part++, rows = rows[3..])
        {
            // Each part has three rows with the translation in their last column. Transposing
            // moves it to the fourth row, where Vector4.Transform expects it.
            var matrix = Matrix4x4.Transpose(Matrix4x4.Create(rows[0], rows[1], rows[2], Vector4.UnitW)) * toClip;
            var box = model.Mesh.BoundsOf(part);
            var (min, max) = (Vector2.PositiveInfinity, Vector2.NegativeInfinity);
            for (var corner = 0; corner < 8; corner++)
            {
                // The three bits of the number choose the sides: corner 5 is (1, -1, 1).
                var side = new Vector3(corner & 1, corner >> 1 & 1, corner >> 2) * 2 - Vector3.One;
                var clip = Vector4.Transform(box.Center + side * box.Extents, matrix);
                // W is held at the near distance or more, so that corners behind the camera don't
                // flip over. Then -1 to 1 becomes 0 to 64.
                var cell = (clip.AsVector2() / MathF.Max(clip.W, list.View.Near) + Vector2.One) * (Cells / 2);
                (min, max) = (Vector2.Min(min, cell), Vector2.Max(max, cell));
            }

            if (max.X < 0 || min.X >= Cells)
                continue;

            // Columns 3.5 to 6.2 set bits 3 to 6: all ones shifted up by 3, and all ones shifted
            // down by 57.
            var bits = ulong.MaxValue << (int)MathF.Max(min.X, 0) & ulong.MaxValue >> Cells - 1 - (int)MathF.Min(max.X, Cells - 1);
            for (var row = (int)MathF.Max(min.Y, 0); row <= MathF.Min(max.Y, Cells - 1); row++)
                touched[row] |= bits;
        }
    }

    private void FindRuns()
    {
        runs.Clear();
        for (var row = 0; row < Cells; row++)
        {
            for (var left = touched[row]; left != 0;)
            {
                var start = BitOperations.TrailingZeroCount(left);
                // Bits 3 to 6 give start 3 and end 7. The quad's middle is then at 10 / 64 - 1 and
                // its half width is 4 / 64.
                var end = start + BitOperations.TrailingZeroCount(~(left >> start));
                var middle = new Vector3((start + end) / (float)Cells - 1, (row * 2 + 1f) / Cells - 1, 0);
                runs.Add(middle, Vector3.UnitX * (end - start) / Cells, Vector3.UnitY / Cells, uv: default, color: 0);
                // C# takes a shift by 64 as a shift by 0, which would keep the bits and never end
                // the loop.
                left = end == Cells ? 0 : left >> end << end;
            }
        }
    }
}
