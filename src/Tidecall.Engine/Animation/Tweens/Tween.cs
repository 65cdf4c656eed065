using System.Runtime.CompilerServices;

namespace Tidecall.Engine;

/// <summary>A change over time. It plays from the moment it is made, and ends silently when its target is destroyed.</summary>
public abstract partial class Tween
{
    public const int Endless = -1;

    private Ease ease = Ease.Unset;
    private Curve? easeCurve;
    private float delay;
    private int loops = 1;
    private bool backAndForth;
    private bool ignoresTimeScale;
    private int shownLoop;
    private Action? updated;
    private Action? stepCompleted;
    private Action? completed;
    private Action? ended;

    private protected Tween(object? target, float duration)
    {
        Target = target;
        Duration = MathF.Max(0, duration);
        TweenRunner.Current.Add(this);
    }

    public object? Target { get; private set; }

    public string? Id { get; private set; }

    /// <summary>Neither completed nor killed.</summary>
    public bool IsActive { get; private set; } = true;

    /// <summary>The length of one pass, without the delay.</summary>
    public float Duration { get; private protected set; }

    /// <summary>The time played, the delay included.</summary>
    public double Elapsed { get; private set; }

    internal float FullDuration => loops == Endless ? float.PositiveInfinity : delay + Duration * loops;

    /// <summary>A sequence has taken this tween over and tells it the time.</summary>
    internal bool IsNested { get; set; }

    private protected float Delay => delay;

    public Tween SetEase(Ease kind)
    {
        (ease, easeCurve) = (kind, null);
        return this;
    }

    /// <summary>Eases by a curve, which is stretched to the tween's duration. No curve means linear.</summary>
    public Tween SetEase(Curve? curve)
    {
        (ease, easeCurve) = (Ease.Linear, curve is { Keys.Length: > 0 } ? curve : null);
        return this;
    }

    public Tween SetDelay(float seconds)
    {
        delay = MathF.Max(0, seconds);
        return this;
    }

    /// <summary>Plays so many passes, or <see cref="Endless"/>ly; every second one backwards if wished.</summary>
    public Tween SetLoops(int count, bool backAndForth = false)
    {
        loops = count < 0 ? Endless : Math.Max(1, count);
        this.backAndForth = backAndForth;
        return this;
    }

    public Tween SetId(string id)
    {
        Id = id;
        return this;
    }

    /// <summary>Names what the tween belongs to: it ends with that, and <see cref="KillAllOf"/> finds it.</summary>
    public Tween SetTarget(object target)
    {
        Target = target;
        return this;
    }

    public Tween IgnoreTimeScale()
    {
        ignoresTimeScale = true;
        return this;
    }

    /// <summary>Called after every change of the value.</summary>
    public Tween OnUpdate(Action callback)
    {
        updated += callback;
        return this;
    }

    /// <summary>Called at the end of every pass.</summary>
    public Tween OnStepComplete(Action callback)
    {
        stepCompleted += callback;
        return this;
    }

    /// <summary>Called when the tween has played to its end; never for a killed one.</summary>
    public Tween OnComplete(Action callback)
    {
        completed += callback;
        return this;
    }

    /// <summary>Stops where it is, without completing.</summary>
    public void Kill()
    {
        if (!IsActive) return;
        End()?.Invoke();
    }

    /// <summary>Jumps to the end. An endless tween has none, and stops where it is.</summary>
    public void Complete(bool withCallbacks = true)
    {
        if (loops == Endless) Kill();
        else Play(FullDuration, withCallbacks);
    }

    /// <summary>Jumps to a time after the delay, without the callbacks on the way, and plays on from there.</summary>
    public void GoTo(float time)
    {
        if (IsActive) Show(delay + time, withCallbacks: false);
    }

    /// <summary>Ends when the tween does, for whatever reason. Cancelling kills a tween that still runs and cancels the wait.</summary>
    public Task ToTaskSafe(CancellationToken token = default)
    {
        if (!IsActive) return Task.CompletedTask;

        var source = new TaskCompletionSource();
        var registration = token.Register(Kill);
        if (!IsActive) return Task.FromCanceled(token);

        ended += () =>
        {
            registration.Unregister();
            if (token.IsCancellationRequested) source.TrySetCanceled(token);
            else source.TrySetResult();
        };
        return source.Task;
    }

    public TaskAwaiter GetAwaiter() => ToTaskSafe().GetAwaiter();

    /// <summary>Ends the present play as <see cref="Kill"/> does, and begins another.</summary>
    private protected void Rewind(float duration)
    {
        Kill();
        (IsActive, HasBegun, Elapsed, shownLoop, Duration) = (true, false, 0, 0, MathF.Max(0, duration));
        TweenRunner.Current.Requeue(this);
    }

    internal void Advance(float scaledStep, float unscaledStep) =>
        Play(Elapsed + (ignoresTimeScale || IsInUnscaledPause ? unscaledStep : scaledStep), withCallbacks: true);

    /// <summary>Sets the value for a time, and says whether that is the end.</summary>
    internal bool Show(double time, bool withCallbacks)
    {
        if (Target is IDestroyable { IsDestroyed: true })
        {
            Kill();
            return false;
        }

        var isOver = time >= FullDuration;
        Elapsed = isOver ? FullDuration : time;
        if (time < delay && !HasBegun) return false;

        HasBegun = true;
        var passes = isOver ? loops : Duration > 0 ? Math.Max(0, Elapsed - delay) / Duration : 0;
        var loop = isOver ? loops - 1 : (int)passes;
        var finishedPasses = (isOver ? loops : loop) - shownLoop;
        if (loop > shownLoop) EndPass(wasBackwards: backAndForth && loop % 2 == 0, restart: !backAndForth, withCallbacks);
        shownLoop = loop;

        var progress = (float)(passes - loop);
        Apply(Eased(backAndForth && loop % 2 == 1 ? 1 - progress : progress), withCallbacks);
        if (!withCallbacks || !IsActive) return isOver;

        updated?.Invoke();
        for (var i = 0; i < finishedPasses; i++) stepCompleted?.Invoke();
        if (isOver && IsNested) completed?.Invoke();
        return isOver;
    }

    private protected bool HasBegun { get; private set; }

    private protected virtual bool IsInUnscaledPause => false;

    /// <summary>Progress runs from 0 to 1, and beyond where the ease overshoots.</summary>
    private protected abstract void Apply(float progress, bool withCallbacks);

    private protected virtual void EndPass(bool wasBackwards, bool restart, bool withCallbacks)
    {
    }

    private float Eased(float t) => easeCurve?.Evaluate(t * easeCurve.Duration) ?? ease.Evaluate(t);

    private void Play(double time, bool withCallbacks)
    {
        // A callback on the way may kill it or start it anew.
        if (!IsActive || !Show(time, withCallbacks) || !IsActive || !HasBegun) return;

        var tellWaiters = End();
        try
        {
            if (withCallbacks) completed?.Invoke();
        }
        finally
        {
            tellWaiters?.Invoke();
        }
    }

    /// <summary>Returns those who wait for this play; a later one has its own.</summary>
    private Action? End()
    {
        var waiters = ended;
        (IsActive, ended) = (false, null);
        return waiters;
    }
}
