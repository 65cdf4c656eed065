/*
 * Shows a whole number, with separators, in the label given at creation, and keeps it so that
 * Model returns what Populate last received.
 */
using Tidecall.Game.UI;

namespace Tidecall.Testbed;

internal sealed class NumberCell : OptimizedScrollRectElement<int>
{
    private int number;

    public Label Label { get; init; } = null!;

    public override int Model => number;

    public override Task Populate(int model)
    {
        Label.SetNumber(number = model, "N0");
        return Task.CompletedTask;
    }

    public override void OnCreation(int model) { }

    public override void Reset() { }
}
