/*
 * Measures engine work that needs no window, each piece beside the least code that does a similar
 * job. IdleScene, ListLayout and Hud each set up a host of their own, so that the objects of one
 * do not slow the next. The setting up happens before the timing, and the actions reuse the same
 * objects from call to call.
 */
using Tidecall.Testbed;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <summary>The engine without a window: an idle frame, layout, text and template copies.</summary>
public sealed class EngineBenchmark : IBenchmark
{
    public string Name => "engine";

    public void Run()
    {
        IdleScene();
        ListLayout();
        Hud();
    }

    private static void IdleScene()
    {
        const int Count = 2000;
        using var host = new TestHost();
        var counters = Enumerable.Range(0, Count).Select(_ => host.Add(new SceneObject()).Add(new Counter())).ToArray();
        // The delegates are made beforehand, so the baseline is one delegate call per object and
        // allocates nothing. OnUpdate leads to the same Tick, so the difference is what the engine
        // adds.
        var calls = Array.ConvertAll(counters, counter => (Action)counter.Tick);
        Measure.Compare($"idle frame of {Count} updating objects, against calling each from an array", 300, () => host.Frames(), () =>
        {
            foreach (var call in calls)
                call();
        });
    }

    private static void ListLayout()
    {
        const int Rows = 100, Cells = 5;
        using var host = new TestHost();
        var rows = Enumerable.Range(0, Rows).Select(_ => Row());
        var list = new UiRect { new StackLayout { Direction = Axis.Vertical, Stretches = true }, rows };
        host.Add(new UiRect { new Canvas(), list });
        // Everything below the list, 100 rows and 500 cells, without the list itself. The cast
        // requires them all to be UiRects.
        var rects = list.Tree().Skip(1).Cast<UiRect>().ToArray();
        var width = 900;
        Measure.Compare($"layout of {Rows} rows of {Cells}, against setting each size by hand", 50, () =>
        {
            // Flips one bit, so the width swings between 900 and 964. It differs from the last
            // call's, and the layout cannot pass for unchanged. Both actions share the variable.
            list.SetSize(Axis.Horizontal, width ^= 64);
            Layout.Rebuild(list);
        }, () =>
        {
            width ^= 64;
            foreach (var rect in rects)
                rect.SetSize(Axis.Horizontal, width);
        });

        static UiRect Row() => new()
        {
            new StackLayout { Spacing = 8 },
            Enumerable.Range(0, Cells).Select(_ => new UiRect { new LayoutElement { FlexibleWidth = 1, PreferredHeight = 60 } }),
        };
    }

    private static void Hud()
    {
        using var host = new TestHost();
        var template = HudSampleScene.Build();
        Measure.Compare($"copy of a HUD of {template.Tree().Count()} objects, against building it in code", 50,
            () => template.Clone(), () => HudSampleScene.Build());

        // The template stays outside the scene, so the one HUD the host updates is this copy, and
        // the label found next belongs to it.
        template.Copy(host.Add(new UiRect { new Canvas() }));
        var label = Scenes.Find<Label>()!;
        var number = 0;
        // The number grows with every call, so the text is new each time. Apart from SetNumber the
        // two actions are the same, and their difference is the price of a changed label.
        Measure.Compare("HUD frame with a changing number, against an idle one", 300, () =>
        {
            label.SetNumber(number++, "N0");
            host.Frames();
        }, () => host.Frames());
    }

    private sealed class Counter : Component
    {
        public int Ticks { get; private set; }

        public void Tick() => Ticks++;

        protected override void OnUpdate() => Tick();
    }
}
