/*
 * Plays tweens and callbacks as entries on one time line, as a tween that has its own delay, loops
 * and ease. The base class turns elapsed time into progress, which Apply and EndPass turn into a
 * place between 0 and Duration. MoveTo then shows the entries between the last place, kept in
 * shown, and the new one.
 */
namespace Tidecall.Engine;

/// <summary>Tweens, pauses and callbacks on one line of time, which is linear unless it is given an ease.</summary>
public sealed class Sequence : Tween
{
    private readonly List<Entry> entries = [];
    private readonly List<(float Start, float End)> unscaledPauses = [];
    private float lastStart;
    private float shown = float.NegativeInfinity;

    internal Sequence(object? target) : base(target, 0) => SetEase(Ease.Linear);

    private protected override bool IsInUnscaledPause
    {
        get
        {
            // Until the first pass begins, shown is minus infinity, which would miss a pause that
            // starts at 0.
            var time = HasBegun ? shown : Elapsed - Delay;
            foreach (var (start, end) in unscaledPauses)
            {
                if (time >= start && time < end) return true;
            }
            return false;
        }
    }

    /// <summary>Plays the tween after everything added so far.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Plays the tween together with the one added last.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    public Sequence Insert(float time, Tween tween)
    {
        if (float.IsInfinity(tween.FullDuration)) throw new ArgumentException("An endless tween can't be part of a sequence.");

        // The runner now skips the tween, and Entry.Show moves it. Its end is fixed below, so set
        // its delay and loops before adding it.
        tween.IsNested = true;
        lastStart = time;
        return Add(new Entry(time, time + tween.FullDuration, tween, null));
    }

    public Sequence AppendCallback(Action callback) => Add(new Entry(Duration, Duration, null, callback));

    public Sequence AppendInterval(float seconds, bool ignoreTimeScale = false)
    {
        lastStart = Duration;
        Duration += seconds;
        if (ignoreTimeScale) unscaledPauses.Add((lastStart, Duration));
        return this;
    }

    private protected override void Apply(float progress, bool withCallbacks) =>
        MoveTo(Math.Clamp(progress, 0, 1) * Duration, withCallbacks);

    private protected override void EndPass(bool wasBackwards, bool restart, bool withCallbacks)
    {
        MoveTo(wasBackwards ? 0 : Duration, withCallbacks);
        // Puts active tweens back to their starts and lets callbacks at 0 fire again in the next
        // pass.
        if (restart) MoveTo(float.NegativeInfinity, withCallbacks: false);
    }

    private Sequence Add(Entry entry)
    {
        // Equal starts keep the order of adding.
        entries.Insert(entries.FindLastIndex(other => other.Start <= entry.Start) + 1, entry);
        Duration = MathF.Max(Duration, entry.End);
        return this;
    }

    private void MoveTo(float time, bool withCallbacks)
    {
        var before = shown;
        shown = time;
        if (time < before)
        {
            // Latest first, so where two tweens set one value, the earlier one's start remains.
            for (var i = entries.Count - 1; i >= 0; i--)
            {
                if (entries[i].Start <= before && entries[i].End > time) entries[i].Show(time, withCallbacks: false);
            }
            return;
        }

        for (var i = 0; i < entries.Count && IsActive; i++)
        {
            // Going from 0.9 to 1.2 still brings a tween from 0 to 1 to its end. A callback at 1
            // fires now, but not in the next step, because its end is no longer after 1.2.
            if (entries[i].Start <= time && entries[i].End > before) entries[i].Show(time, withCallbacks);
        }
    }

    private readonly record struct Entry(float Start, float End, Tween? Tween, Action? Callback)
    {
        public void Show(float time, bool withCallbacks)
        {
            // Rounding could leave time - Start just short of the end, so the full duration is
            // passed.
            if (Tween is { IsActive: true }) Tween.Show(time >= End ? Tween.FullDuration : MathF.Max(0, time - Start), withCallbacks);
            if (withCallbacks) Callback?.Invoke();
        }
    }
}
