namespace Tidecall.Engine;

/// <summary>A tween of one value.</summary>
public sealed class Tween<T> : Tween where T : struct
{
    private readonly Func<T> get;
    private readonly Action<T> set;
    private readonly Func<T, T, float, T> blend;
    private T? start;
    private T end;

    internal Tween(object? target, Func<T> get, Action<T> set, T end, float duration, Func<T, T, float, T> blend) : base(target, duration)
    {
        (this.get, this.set, this.end, this.blend) = (get, set, end, blend);
    }

    /// <summary>Turns the tween round: the value jumps to the given end now, and runs to what it was.</summary>
    public Tween<T> From()
    {
        var from = end;
        end = get();
        return From(from);
    }

    /// <summary>The value jumps to this start now.</summary>
    public Tween<T> From(T value)
    {
        start = value;
        set(value);
        return this;
    }

    /// <summary>
    /// Plays anew, from the present value and with the same ease and callbacks, whether it still runs or not. What changes
    /// its aim often keeps one tween and so leaves no garbage.
    /// </summary>
    public Tween<T> Restart(T newEnd, float duration)
    {
        Rewind(duration);
        (start, end) = (null, newEnd);
        return this;
    }

    /// <summary>Gives a running tween other ends; its elapsed time stays.</summary>
    public void ChangeEnds(T newStart, T newEnd) => (start, end) = (newStart, newEnd);

    private protected override void Apply(float progress, bool withCallbacks)
    {
        start ??= get();
        set(progress == 1 ? end : blend(start.Value, end, progress));
    }
}
