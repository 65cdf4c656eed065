namespace Tidecall.Battle;

/// <summary>Runs a start, an execute and an end phase. Each takes at least one tick, also when it is missing.</summary>
public class GenericStatus : Status
{
    protected enum Phase { Start, Execute, End }

    [ExposedObject("onStart")] public ActionContainer? StartActions { get; set; }
    [ExposedObject("onExecute")] public ActionContainer? ExecuteActions { get; set; }
    [ExposedObject("onEnd")] public ActionContainer? EndActions { get; set; }
    [ExposedObject] public IMergeStrategy? MergeStrategy { get; init; }

    protected Phase CurrentPhase { get; private set; }

    private ActionContainer? CurrentActions => CurrentPhase switch
    {
        Phase.Start => StartActions,
        Phase.Execute => ExecuteActions,
        _ => EndActions,
    };

    public override bool OnMerge(Status newStatus) => MergeStrategy?.OnMerge(this, newStatus, Context, Owner!) ?? false;

    public override void Tick(double dt)
    {
        if (CurrentActions is { } actions)
        {
            var succeeded = (actions.Started || actions.TryExecute(ID)) && actions.TryTick(dt, ID);
            if (!succeeded && CurrentPhase != Phase.End)
            {
                // The end phase still runs, so that what the status has changed so far is undone.
                Cancel();
                return;
            }

            if (!actions.Finished)
                return;
        }

        GoToNextAction();
    }

    internal override void Release()
    {
        if (Owner is not null)
        {
            StartActions?.Release();
            ExecuteActions?.Release();
            EndActions?.Release();
        }

        StartActions = ExecuteActions = EndActions = null;
        base.Release();
    }

    protected override void OnStart()
    {
        StartActions = OwnCopyOf(StartActions);
        ExecuteActions = OwnCopyOf(ExecuteActions);
        EndActions = OwnCopyOf(EndActions);
    }

    protected override void OnCancel()
    {
        if (CurrentPhase == Phase.End)
            return;

        CurrentActions?.Interrupt();
        CurrentPhase = Phase.End;
    }

    protected virtual void GoToNextAction()
    {
        if (CurrentPhase == Phase.End)
            IsFinished = true;
        else
            CurrentPhase++;
    }

    // Until it starts, a status shares the phases of its template.
    private ActionContainer? OwnCopyOf(ActionContainer? phase)
    {
        var copy = (ActionContainer?)phase?.Copy(Context.Pool);
        copy?.Init(Context, ParameterSet);
        return copy;
    }
}
