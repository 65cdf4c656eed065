namespace Tidecall.Battle;

/// <summary>
/// The counter is set only after the first pass has begun, as on the server: a fresh loop whose body finishes at once runs
/// a single pass, and the full number from its second run on.
/// </summary>
public sealed class For : BaseLoopable
{
    private int loopsCounter;

    [InputValue] public int Loops { get; set; } = 5;

    protected override void ExecuteInternal()
    {
        base.ExecuteInternal();
        loopsCounter = Loops;
    }

    protected override void OnLoopCompleted() => CanLoop = --loopsCounter > 0;
}

public sealed class ForEach : BaseLoopable
{
    private int position;

    [InputValue] public IReadOnlyList<object?>? Data { get; set; }
    [OutputValue] public object? Item { get; set; }

    protected override void ExecuteInternal()
    {
        position = 0;
        OnLoopCompleted();
        if (CanLoop)
            base.ExecuteInternal();
        else
            Finished = true;
    }

    protected override void OnLoopCompleted()
    {
        CanLoop = position < Data?.Count;
        if (!CanLoop)
            return;

        Item = Data![position++];
        if (Item is not null)
            EvaluateOutputs(ParameterSet);
    }
}

/// <summary>Raises the flag that makes a loop end its pass, and waits to be interrupted.</summary>
public sealed class SkipIterationIf : ActionBase
{
    [InputValue] public bool Condition { get; set; }

    protected override void ExecuteInternal()
    {
        if (Condition)
            ParameterSet.Set(BuiltInParameters.SkipIteration, true);
        else
            Finished = true;
    }
}
