/*
 * Paint must run before Draw for the same picture. It gathers the marks in one small target, then
 * draws the grid into a second one, which reads those marks and takes the sea's colours. Draw uses
 * the same grid at full size and reads the painted colours. UseGrid gives both the same heading,
 * width and waves, so that the small paint lines up with the final surface.
 */
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Draws the sea in three steps: its marks and its colour at a third of the size, then the waving grid at full size.</summary>
internal sealed class SeaPainter(WorldResources resources) : IDisposable
{
    /// <summary>
    /// The grid has 21 by 53 points, 1113 in all, well within 16-bit indices.
    /// </summary>
    private const int Columns = 20, Rows = 52, Shrink = 3;

    /// <summary>Half the width of a picture, at a distance of 1, that the grid fills without being widened.</summary>
    private const float GridSpread = 0.36f;

    /// <summary>
    /// Used where the material sets no colour of its own.
    /// </summary>
    private static readonly Vector4 deep = Core.Color.Hex(0x0C6FC4).ToVector4(), mid = Core.Color.Hex(0x17A3E0).ToVector4();
    private static readonly Vector4 shallow = Core.Color.Hex(0x4FF0DC).ToVector4(), foam = Core.Color.Hex(0xF6FFFD).ToVector4();

    private readonly Geometry grid = MakeGrid(), quads = Geometry.ForQuads(QuadList.MaxQuads);
    private readonly uint pattern = SeaPattern.Load();
    /// <summary>
    /// Handed from Paint to Draw. The texture belongs to the shared resources, so Dispose leaves it
    /// alone.
    /// </summary>
    private uint painted;

    public void Paint(in Shot shot, Engine.Material sea)
    {
        var marks = resources.Target(TargetUse.SeaMarks, shot.Width / Shrink, shot.Height / Shrink);
        var paint = resources.Target(TargetUse.SeaPaint, marks.Width, marks.Height);
        painted = paint.Color;

        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        // With MAX, overlapping marks keep the stronger value instead of adding up. The factors
        // are set before the custom mode, which applies them.
        Rlgl.SetBlendFactors(Rlgl.ONE, Rlgl.ONE, Rlgl.MAX);
        Rlgl.SetBlendMode(BlendMode.Custom);
        marks.Flat.Clear(Core.Color.Clear);
        shot.Prepare(resources.Use("sea-marks"));
        quads.Fill(shot.List.Marks);
        quads.Draw(0, shot.List.Marks.Count * 6);

        // From here on the paint replaces what it covers. The marks are complete by now, so they
        // can be read as a texture.
        Rlgl.DisableColorBlend();
        paint.Flat.Clear(shot.List.Atmosphere.Haze.WithAlpha(0));
        var shader = UseGrid(shot, "sea-paint");
        shader.Set("deep", sea.Values.GetVector(Shaders.Deep, deep).AsVector3());
        shader.Set("mid", sea.Values.GetVector(Shaders.Mid, mid).AsVector3());
        shader.Set("shallow", sea.Values.GetVector(Shaders.Shallow, shallow).AsVector3());
        shader.Set("sheen", sea.Values.GetColor(Shaders.Sheen, shot.List.Atmosphere.Haze).ToVector3());
        shader.Set("texel", marks.Texel);
        shader.SetTexture("marks", 1, marks.Color);
        grid.Draw();
    }

    public void Draw(in Shot shot, Engine.Material sea)
    {
        var shader = UseGrid(shot, "sea");
        // The shader takes foam colour and glitter in one vector, with glitter in W.
        shader.Set("foamColor", sea.Values.GetVector(Shaders.Foam, foam) with { W = sea.Values.GetFloat(Shaders.Glitter, 0.65f) });
        shader.SetTexture("paint", 1, painted);
        grid.Draw();
    }

    public void Dispose()
    {
        grid.Dispose();
        quads.Dispose();
        Rlgl.UnloadTexture(pattern);
    }

    /// <summary>Rows get wider and longer with distance, so that their triangles stay about equal on the screen.</summary>
    private static Geometry MakeGrid()
    {
        var points = new List<Vector3>();
        var indices = new List<int>();
        for (var row = 0; row <= Rows; row++)
        {
            var t = row / (float)Rows;
            // Distances grow slowly at first and then with the cube: 2 at the first row, 69.5
            // halfway and 362 at the last.
            var z = 2 + 60 * t + 300 * t * t * t;
            for (var column = 0; column <= Columns; column++)
            {
                // The same column of the next row lies 21 points on, so the first cell joins
                // points 0, 1, 22 and 0, 22, 21. The last row and column start no cell. Inserting
                // at the front puts far cells before near ones in the drawing order.
                var (near, far) = (points.Count, points.Count + Columns + 1);
                points.Add(new Vector3((column / (float)Columns - 0.5f) * (24 + z * 0.92f), 0, z));
                if (row < Rows && column < Columns)
                    indices.InsertRange(0, [near, near + 1, far + 1, near, far + 1, far]);
            }
        }

        return Geometry.Of([.. points], [.. indices.Select(index => (ushort)index)]);
    }

    private WorldShader UseGrid(in Shot shot, string name)
    {
        var view = shot.List.View;
        var shader = shot.Prepare(resources.Use(name));
        // The camera's right turned by a quarter in the level plane: (1, 0, 0) gives (0, 1).
        // Unlike the forward vector, it keeps its length when the camera tilts down.
        var heading = Vector2.Normalize(new Vector2(-view.Right.Z, view.Right.X));
        // The third value widens the grid for broad views: a spread of 0.72 doubles it, and at
        // 0.36 or less it stays 1.
        shader.Set("heading", new Vector3(heading, MathF.Max(1, view.Spread.X / GridSpread)));
        shader.Set("waves[0]", SeaWaves.Sines);
        shader.SetTexture("pattern", 0, pattern);
        return shader;
    }
}
