/*
 * Walks through a list of events by an index that starts at -1 and reaches the number of steps at
 * the end. Enable activates the current step; when its conditions are met, the chain awaits it if
 * it can be awaited, and GoToStep then detaches it, raises OnStepFinished and activates the next.
 * While the chain is disabled, a move changes the index but starts nothing.
 */
namespace Tidecall.Game.Conditions;

/// <summary>Events in a row, of which one is active. The next begins when the active one has run to its end.</summary>
public class ConditionalEventChain(IReadOnlyList<IConditionalEvent> steps, string? id = null)
{
    private static long idCounter;

    private readonly LatestRun waitForStep = new();

    public event Action? OnChange;

    public event Action<IConditionalEvent>? OnStepFinished;

    public event Action<IConditionalEvent>? OnStepStarted;

    public string Id { get; } = id ?? $"#{idCounter++}";

    public bool Enabled { get; private set; }

    public IReadOnlyList<IConditionalEvent> Steps => steps;

    public int ActiveStepIndex { get; private set; } = -1;

    public IConditionalEvent? ActiveStep => steps.ElementAtOrDefault(ActiveStepIndex);

    public bool IsStarted => ActiveStepIndex >= 0;

    public bool IsFinished => ActiveStepIndex >= steps.Count;

    /// <summary>Begins with the first step, or resumes at the one that was active.</summary>
    public void Enable()
    {
        Disable();
        Enabled = true;
        // Turns -1 into 0 and leaves a later index alone; an empty chain is thereby finished at
        // once, as 0 >= 0.
        ActiveStepIndex = Math.Max(ActiveStepIndex, 0);
        Activate();
    }

    public void Disable()
    {
        Enabled = false;
        Deactivate();
    }

    public void SetActiveStep(int stepIndex) => GoToStep(stepIndex, dispatchPreviousFinished: false);

    public void GoToStep(int stepIndex, bool dispatchPreviousFinished)
    {
        // Must come before the index changes, since it detaches whatever ActiveStep points to.
        Deactivate();
        var previous = ActiveStep;
        ActiveStepIndex = stepIndex;
        if (previous is not null && dispatchPreviousFinished)
            OnStepFinished?.Invoke(previous);
        Activate();
        OnChange?.Invoke();
    }

    public override string ToString()
    {
        var status = IsFinished ? "Finished" : IsStarted ? "Started" : "Not started";
        var state = Enabled ? "Enabled" : "Disabled";
        return $"{nameof(ConditionalEventChain)}[{Id}]({ActiveStepIndex + 1}:{steps.Count} | {status} | {state})";
    }

    private void Activate()
    {
        if (!Enabled || ActiveStep is not { } step)
            return;
        // A listener of OnStepFinished may already have activated this step; detaching first keeps
        // the handler from being added twice.
        Deactivate();
        step.ConditionsMetEvent += HandleConditionsMet;
        OnStepStarted?.Invoke(step);
        // A listener may have stopped the chain or moved it on.
        if (Enabled && ActiveStep == step)
            step.Enable();
    }

    private void Deactivate()
    {
        waitForStep.Cancel();
        if (ActiveStep is not { } step)
            return;
        step.ConditionsMetEvent -= HandleConditionsMet;
        step.Disable();
    }

    private void HandleConditionsMet()
    {
        // While a step is being awaited, further firings are ignored, so they can not start a
        // second move.
        if (Enabled && !waitForStep.IsActive)
            FinishStep().Forget();
    }

    private async Task FinishStep()
    {
        var token = waitForStep.Start().Token;
        if (ActiveStep is IAwaitable step)
            await step.Await(token);
        // With three steps, leaving index 2 gives 3: ActiveStep is null and IsFinished is true.
        GoToStep(ActiveStepIndex + 1, dispatchPreviousFinished: true);
    }
}
