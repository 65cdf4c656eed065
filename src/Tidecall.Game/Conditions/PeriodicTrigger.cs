/*
 * Counts firings against a limit and takes one of two ways: a per-frame check against the chosen
 * clock, or, for a finite count without an interval, a loop inside Enable. DelayTrigger and
 * InstantTrigger are the single-shot cases.
 */
namespace Tidecall.Game.Conditions;

/// <summary>
/// Fires at an interval, so many times; a negative count has no end. Without an interval, a finite run passes inside the call.
/// </summary>
public class PeriodicTrigger(float interval, long maxRepeats, TimeBase delayType) : IConditionalTrigger
{
    private readonly LatestRun run = new();
    private long repeats;
    private (double Time, int Frame) last;

    public event Action? ConditionTriggeredEvent;

    private bool HasRepeatsLeft => maxRepeats < 0 || repeats < maxRepeats;

    public virtual void Enable()
    {
        repeats = 0;
        if (run.IsActive || !HasRepeatsLeft)
            return;

        if (interval > 0 || maxRepeats < 0)
        {
            last = (Clock.Seconds(delayType), Clock.Frame);
            run.Start(Wait.EveryFrame(FireIfDue));
            // An endless trigger without an interval fires at once; the frame check in FireIfDue
            // then puts the next firing in a later frame.
            if (!(interval > 0))
                Fire();
            return;
        }

        using (run.Start())
        {
            while (HasRepeatsLeft)
                Fire();
        }
    }

    public virtual void Disable() => run.Cancel();

    private void FireIfDue()
    {
        if (Clock.Frame == last.Frame || Clock.Seconds(delayType) - last.Time < interval)
            return;

        // Measured from now, so lateness is not made up: with interval 1, a firing at 1.3 is
        // followed at 2.3 or later.
        last = (Clock.Seconds(delayType), Clock.Frame);
        try
        {
            Fire();
        }
        finally
        {
            // Runs also if a listener throws, so a used-up trigger still stops.
            if (!HasRepeatsLeft)
                run.Cancel();
        }
    }

    private void Fire()
    {
        repeats++;
        ConditionTriggeredEvent?.Invoke();
    }
}

public sealed class DelayTrigger(float interval, TimeBase delayType) : PeriodicTrigger(interval, 1, delayType);

/// <summary>Fires once, inside <see cref="PeriodicTrigger.Enable"/>.</summary>
public sealed class InstantTrigger() : PeriodicTrigger(0, 1, TimeBase.Real);
