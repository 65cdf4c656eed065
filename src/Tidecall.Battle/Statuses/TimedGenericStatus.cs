namespace Tidecall.Battle;

/// <summary>Repeats its execute phase for a duration, or until it is cancelled when that is 0 or less.</summary>
public sealed class TimedGenericStatus : GenericStatus
{
    private double timer;

    [InputValue] public double Duration { get; set; }

    public override void Tick(double dt)
    {
        base.Tick(dt);
        if (CurrentPhase == Phase.Execute && Duration > 0)
            timer -= dt;
    }

    protected override void OnStart()
    {
        base.OnStart();
        timer = Duration;
    }

    protected override void GoToNextAction()
    {
        var repeats = CurrentPhase == Phase.Execute && (timer > 0 || Duration <= 0);
        if (!repeats)
            base.GoToNextAction();
        else if (ExecuteActions?.TryExecute(ID) == false)
            Cancel();
    }
}
