/*
 * Measures a voyage in two states, sailing and then fighting, and in between counts what long
 * sailing allocates. Report times stepping and drawing together and apart, through the local
 * functions Frame and Draw, and then takes processor time for three qualities. All of it shares
 * one host, window and painter, so each measurement goes on from where the last one left the
 * voyage.
 */
using Tidecall.Content.Tables;
using Tidecall.Proto;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <summary>Whole frames of the sea in the window, against drawing the same picture again with nothing stepped.</summary>
public sealed class SeaBenchmark : IBenchmark
{
    private const int Calls = 12;

    public string Name => "sea";

    public void Run()
    {
        using var window = new BenchWindow();
        using var host = new TestHost();
        using var painter = window.Serve();

        var voyage = PracticeVoyage.Current.WithRealModels();
        voyage.CurrentRegion = PracticeVoyage.RegionOf(Sea.All[1]);
        voyage.Launch(host);
        host.Run(5);
        Report("Sailing");
        ReportGarbage();

        voyage.BeginFight(host, BattleType.Mobs);
        host.Run(3);
        Report("A fight of four against four");

        void Report(string what)
        {
            var (plain, bloom) = (new RenderQuality(1, HasBloom: false), new RenderQuality(1, HasBloom: true));
            // The order gives the indices used below: 0 is a whole plain frame, 1 drawing alone, 2
            // a frame with bloom, 3 stepping alone. The ratio of 0 to 1 is thus what stepping
            // adds.
            var costs = Measure.SideBySide(Calls, () => Frame(plain), () => Draw(plain), () => Frame(bloom), () => host.Frames());
            var list = new WorldDrawList();
            list.Fill(RenderWorld.Current, Camera.Main!, 9 / 16f);
            // Three indices make a triangle. Outline indices are taken off for models that have no
            // outline.
            var triangles = list.Solids.Sum(model => model.Mesh.Indices.Length - (model.HasOutline ? 0 : model.Mesh.OutlineIndexCount)) / 3;
            Console.WriteLine($"{what} at 720 x 1280, {list.Solids.Count} models of {triangles} triangles, {list.Effects.Count} particles: "
                + $"{costs[0]}; drawing alone {costs[1]}; ratio {costs[0].Seconds / costs[1].Seconds:0.00}; "
                + $"with bloom {costs[2]}; stepping alone {costs[3]}");

            var soft = plain with { SoftensEdges = true };
            var work = ProcessorTime.SideBySide(Calls, () => Frame(plain), () => Frame(soft), () => Frame(bloom));
            Console.WriteLine($"  processor time, all cores: {work[0]:0.0} ms; softened {work[1]:0.0} ms; with bloom {work[2]:0.0} ms");
        }

        // Long enough for every tile to come round. Each frame is stepped; two a second are drawn.
        void ReportGarbage()
        {
            // Two minutes of 60 seconds with two halves each, 240 in all; every pass steps 30
            // frames, so 7200 altogether.
            const int HalfSeconds = 2 * 2 * 60;
            var small = new RenderQuality(0.25f, HasBloom: true);
            // Drawn once before the count begins, so that what the first picture of this quality
            // allocates stays out of it.
            Draw(small);
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var left = Workload.Of(HalfSeconds); left > 0; left--)
            {
                host.Frames(30);
                Draw(small);
            }

            var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            Console.WriteLine($"Two more minutes of sailing: {bytes} B in all");
        }

        void Frame(RenderQuality quality)
        {
            host.Frames();
            Draw(quality);
        }

        void Draw(RenderQuality quality) => window.Present(painter.Paint(quality));
    }
}
