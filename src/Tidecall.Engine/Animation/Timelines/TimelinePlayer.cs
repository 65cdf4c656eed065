namespace Tidecall.Engine;

/// <summary>Plays a timeline on its object tree. At the end it stops by itself and leaves everything as the last moment has it.</summary>
public sealed class TimelinePlayer : Component
{
    private readonly Dictionary<string, SceneObject> boundTracks = [];
    private Timeline timeline = null!;
    private ClipMixer? mixer;
    private SceneObject?[]? controlled;
    private float time;
    private float firedUntil = -1;
    private bool isNew;

    // Events and cues may stop the player or move its time: whoever sees this change stops.
    private int jumps;

    public event Action<TimelinePlayer>? Stopped;

    public Timeline Timeline { get => timeline; init => timeline = value; }

    public bool PlayOnEnable { get; init; }

    /// <summary>Switches its own object off when it has played to the end.</summary>
    public bool DeactivatesAtEnd { get; init; }

    public bool IgnoresTimeScale { get; init; }

    /// <summary>Also while it waits to be shown.</summary>
    public bool IsPlaying { get; private set; }

    public float Duration => Timeline.Clip.Length;

    /// <summary>Setting it skips the events in between.</summary>
    public float Time
    {
        get => time;
        set
        {
            time = Math.Clamp(value, 0, Duration);
            firedUntil = time == 0 ? -1 : time;
            jumps++;
        }
    }

    private ClipMixer Mixer => mixer ??= new ClipMixer(Object);

    /// <summary>Plays from the present time, or from the start after it has ended. A hidden player starts when it is shown.</summary>
    public void Play()
    {
        if (time >= Duration) Time = 0;
        (IsPlaying, isNew) = (true, isNew || !IsPlaying || time == 0);
        Mixer.BeginFade(Timeline.Clip, 0);
        if (IsActiveAndEnabled) Evaluate();
    }

    /// <summary>Stops and rewinds.</summary>
    public void Stop()
    {
        Time = 0;
        End();
    }

    /// <summary>Shows the present time now, without events.</summary>
    public void Evaluate()
    {
        Mixer.Sample(Timeline.Clip, time);
        Mixer.Write(0);
        for (var i = 0; i < Timeline.Controls.Length; i++) Control(i, IsControlledNow(i));
    }

    /// <summary>Forgets the last run, as a reused effect must.</summary>
    public void Rebuild()
    {
        ReleaseControlled();
        Time = 0;
    }

    /// <summary>Takes another timeline, at its start.</summary>
    public void Load(Timeline other)
    {
        Rebuild();
        (timeline, controlled) = (other, null);
    }

    /// <summary>Makes the spans of a control track play this object.</summary>
    public void Bind(string track, SceneObject target)
    {
        ReleaseControlled();
        boundTracks[track] = target;
    }

    protected override void OnEnabled()
    {
        Playback.Current.Timelines.Add(this);
        if (PlayOnEnable || IsPlaying) Play();
    }

    protected override void OnDisabled()
    {
        Playback.Current.Timelines.Remove(this);
        if (IsPlaying) Stop();
    }

    internal void Animate()
    {
        if (!IsPlaying) return;

        var jump = jumps;
        var reached = time + (isNew ? 0 : IgnoresTimeScale ? Clock.UnscaledDeltaTime : Clock.DeltaTime);
        isNew = false;
        time = MathF.Min(reached, Duration);
        Evaluate();
        if (jump == jumps) Fire();
        if (jump != jumps || reached < Duration) return;

        if (Timeline.Clip.IsLooping && Duration > 0)
        {
            (time, firedUntil) = (reached % Duration, -1);
            return;
        }

        End();
        if (DeactivatesAtEnd && !IsPlaying && !IsDestroyed) Object.Active = false;
    }

    private void Fire()
    {
        var (from, to, jump) = (firedUntil, time, jumps);
        firedUntil = to;
        foreach (var cue in Timeline.Cues)
        {
            if (cue.Time > from && cue.Time <= to && jump == jumps) cue.Behaviour.OnPlay(this);
        }
        foreach (var call in Timeline.Clip.Events)
        {
            if (call.Time > from && call.Time <= to && jump == jumps) Mixer.Fire(call);
        }
    }

    private void End()
    {
        if (!IsPlaying) return;

        IsPlaying = false;
        ReleaseControlled();
        Stopped?.Invoke(this);
    }

    private bool IsControlledNow(int span) => IsPlaying && time >= Timeline.Controls[span].Start && time < Timeline.Controls[span].End;

    private void ReleaseControlled()
    {
        for (var i = 0; i < controlled?.Length; i++) Control(i, false);
    }

    private void Control(int index, bool on)
    {
        controlled ??= new SceneObject?[Timeline.Controls.Length];
        if (on == (controlled[index] is not null)) return;

        var span = Timeline.Controls[index];
        var target = controlled[index] ?? boundTracks.GetValueOrDefault(span.Track);
        if (target is null && span.Path.Length > 0) target = ClipPath.Find(Object, span.Path);
        controlled[index] = on ? target : null;
        if (!target.Exists()) return;

        target.Active = on;
        if (on) target.Get<TimelinePlayer>()?.Play();
    }
}
