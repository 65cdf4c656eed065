/*
 * Compares frames drawn by the game's own painter with the same quads sent vertex by vertex
 * through raylib. It does so first with nothing on screen, which shows the fixed cost of a frame,
 * and then with the sample HUD. Frame steps the host, whose drawing phase paints and presents,
 * while Bare replays a list collected beforehand and so does no layout.
 */
using Raylib_cs;
using Tidecall.Desktop;
using Tidecall.Testbed;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <summary>A whole frame of a full HUD in the window, against the same quads, ready made, through raylib's own batch and shader.</summary>
public sealed class HudBenchmark : IBenchmark
{
    public string Name => "hud";

    public void Run()
    {
        using var window = new BenchWindow();
        using var host = new TestHost();
        using var painter = window.Serve();
        host.On(Phase.Drawing, () => window.Present(painter.Paint()));

        Measure.Compare("empty frame at 720 x 1280, against bare raylib", 20, Frame, () => Bare(new UiDrawList(), painter.Textures));

        host.Add(new UiRect { new Canvas(), HudSampleScene.Build() });
        // One frame must pass before collecting, so that the HUD is laid out and the painter's
        // count of draws refers to it.
        Frame();
        var list = new UiDrawList();
        list.Collect();
        var what = $"HUD of {list.Vertices.Length / 4} quads in {painter.Interface.DrawCalls} draws, against bare raylib";
        Measure.Compare(what, 20, Frame, () => Bare(list, painter.Textures));

        void Frame()
        {
            window.Poll();
            host.Frames();
        }
    }

    private static void Bare(UiDrawList list, TextureStore textures)
    {
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.DarkBlue);
        // Turning y over below reverses the winding of the quads, and culling could then drop
        // them.
        Rlgl.DisableBackfaceCulling();
        var height = Raylib.GetRenderHeight();
        foreach (var batch in list.Batches)
        {
            // Start and Count are in vertices, four to a quad.
            for (var start = batch.Start; start < batch.Start + batch.Count; start += 4)
            {
                // The first vertex decides for its whole quad: an Edge above 0 takes the glyph
                // texture, anything else the picture. The batch must have the one chosen.
                Rlgl.SetTexture(textures.Get((list.Vertices[start].Edge > 0 ? batch.Glyphs : batch.Picture)!).Id);
                Rlgl.Begin(DrawMode.Quads);
                // White leaves the texture's colours as they are; the list's own vertex colours
                // are not used.
                Rlgl.Color4ub(255, 255, 255, 255);
                foreach (var vertex in list.Vertices.Slice(start, 4))
                {
                    Rlgl.TexCoord2f(vertex.Uv.X, vertex.Uv.Y);
                    // The list measures y upwards from the bottom, raylib downwards from the top:
                    // at a height of 1280, 100 becomes 1180.
                    Rlgl.Vertex2f(vertex.Position.X, height - vertex.Position.Y);
                }

                Rlgl.End();
            }
        }

        Raylib.EndDrawing();
    }
}
