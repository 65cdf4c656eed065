/*
 * Fills an optimized scroll view with 500 numbered rows. The wrapper gets the models and one view
 * template at the start, and each DemoView writes the index of the model it is given in Populate.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

public sealed class OptimizedScrollViewDemo : OptimizedScrollViewWrapper<DemoModel, DemoView>
{
    private const int TotalNumberOfElements = 500;

    public DemoView ViewTemplate { get; init; } = null!;

    protected override void OnStarted() =>
        SetupScrollView([.. Enumerable.Range(0, TotalNumberOfElements).Select(index => new DemoModel(index))], ViewTemplate).Forget();
}

public sealed record DemoModel(int Index);

public sealed class DemoView : OptimizedScrollRectElement<DemoModel>
{
    private DemoModel shown = null!;

    public Label IndexText { get; init; } = null!;

    /// <summary>
    /// Null until the first Populate.
    /// </summary>
    public override DemoModel Model => shown;

    public override Task Populate(DemoModel model)
    {
        shown = model;
        IndexText.SetNumber(model.Index);
        return Task.CompletedTask;
    }

    public override void OnCreation(DemoModel model)
    {
    }

    public override void Reset()
    {
    }
}
