/*
 * Runs the state machine of a single layer. Advance moves the time, tells the behaviours, fires
 * the clip's events and then takes at most one transition; Sample later hands the clip's pose to
 * the shared mixer. Every change of state goes through Enter, which raises the entry count so that
 * a running Advance or FireEvents notices it. The layer needs at least one state, since State
 * indexes the array unchecked.
 */
namespace Tidecall.Engine;

/// <summary>One layer of one animator: the state that plays, and the one that is giving way to it.</summary>
internal sealed class LayerPlayer(Animator animator, AnimatorLayer layer, ParameterValues parameters, ClipMixer mixer)
{
    private readonly int[] shortHashes = Array.ConvertAll(layer.States, state => Animator.Hash(state.Name));
    private readonly int[] fullHashes = Array.ConvertAll(layer.States, state => Animator.Hash($"{layer.Name}.{state.Name}"));
    private int playing;
    /// <summary>
    /// Normalised: 1 is one full play, and it keeps growing over the loops.
    /// </summary>
    private double time;
    /// <summary>
    /// Events up to and including this time are done. It starts at -1 so that one at time 0 still
    /// fires.
    /// </summary>
    private double eventsFiredUntil = -1;
    /// <summary>
    /// A snapshot taken in Enter, so its time stands still during the fade.
    /// </summary>
    private AnimatorStateInfo leaving;
    private float fadeLeft;
    private bool isNew = true;
    private bool isAnnounced;

    // Events and behaviours may play another state or switch the animator off: whoever sees this change stops.
    private int entries;

    public bool IsInTransition => fadeLeft > 0;

    public AnimatorStateInfo Current => IsInTransition ? leaving : Playing;

    public AnimatorStateInfo Next => IsInTransition ? Playing : default;

    private AnimatorState State => layer.States[playing];

    private AnimatorStateInfo Playing => new(shortHashes[playing], fullHashes[playing], State.Length, State.IsLooping, (float)time);

    /// <summary>The state with this short name or full path, or -1.</summary>
    public int IndexOf(int hash) => Math.Max(Array.IndexOf(shortHashes, hash), Array.IndexOf(fullHashes, hash));

    public void Reset()
    {
        Enter(0, 0, 0);
        isNew = true;
    }

    /// <summary>The state shows exactly this time in the present frame, so that it can be set anew in every frame.</summary>
    public void Play(int state, float normalizedTime)
    {
        // Setting the same state to 0.4 and then 0.5 tells the behaviours once; going back to 0
        // counts as a new entry.
        var staysAnnounced = isAnnounced && state == playing && normalizedTime > 0;
        Enter(state, normalizedTime, 0);
        (isNew, isAnnounced) = (true, staysAnnounced);
    }

    public void Advance(float step)
    {
        var entry = entries;
        // Half a second at speed 1 in a clip of two seconds adds 0.25.
        if (!isNew) time += step * State.Speed / State.Length;
        isNew = false;
        fadeLeft = MathF.Max(0, fadeLeft - step);
        Announce();
        // Events come before transitions, or those due in this step would be lost when the state
        // is left.
        if (entry == entries) FireEvents();
        if (entry == entries && TakeTransition()) Announce();
    }

    public void Sample()
    {
        var share = State.TimeParameter is { } held ? parameters[held] : time;
        if (State.CycleOffsetParameter is { } offset) share += parameters[offset];
        // A loop wraps 2.3 to 0.3. A held time is clamped instead, so that 1 shows the end and not
        // the start.
        share = State.IsLooping && State.TimeParameter is null ? share - Math.Floor(share) : Math.Clamp(share, 0, 1);
        mixer.Sample(State.Clip, (float)share * State.Length);
    }

    private void Enter(int state, float normalizedTime, float fade)
    {
        // This and the first BeginFade must precede the switch, because Playing and State follow
        // the playing index; the second call then gets the new clip.
        leaving = Playing;
        mixer.BeginFade(State.Clip, fade);
        (playing, time, fadeLeft, isAnnounced) = (state, normalizedTime, fade, false);
        mixer.BeginFade(State.Clip, fade);
        eventsFiredUntil = normalizedTime == 0 ? -1 : normalizedTime;
        entries++;
    }

    private void Announce()
    {
        if (isAnnounced) return;

        // Set before the calls: a behaviour that plays another state clears it again, and that
        // must last.
        isAnnounced = true;
        foreach (var behaviour in State.Behaviours) behaviour.OnStateEntered(animator);
    }

    private void FireEvents()
    {
        var (from, to, entry) = (eventsFiredUntil, time, entries);
        // Stored before firing, since an event that plays a state sets its own value through
        // Enter.
        eventsFiredUntil = to;
        if (State.Clip is not { Events.Length: > 0 } clip) return;

        // From 0.9 to 2.2 the loops 0 to 2 are searched; an event a quarter into the clip is due
        // at 0.25, 1.25 and 2.25, and only 1.25 fires.
        var (firstLoop, lastLoop) = clip.IsLooping ? (Math.Max(0, (int)from), (int)to) : (0, 0);
        for (var loop = firstLoop; loop <= lastLoop; loop++)
        {
            foreach (var call in clip.Events)
            {
                double due = loop + (double)(call.Time / State.Length);
                if (due > from && due <= to && entry == entries) mixer.Fire(call);
            }
        }
    }

    private bool TakeTransition()
    {
        foreach (var transition in layer.Transitions)
        {
            if (transition.From is { } from && from != State.Name) continue;
            if (time < transition.ExitTime || !parameters.AllHold(transition.Conditions)) continue;

            var target = IndexOf(Animator.Hash(transition.To));
            var triggered = parameters.UseTriggers(transition.Conditions);
            // Without this, a transition from any state whose condition stays true would restart
            // its own target in every frame. A trigger may restart it, as it is used up.
            if (target < 0 || (target == playing && transition.From is null && !triggered)) continue;

            Enter(target, 0, transition.Duration);
            return true;
        }
        return false;
    }
}
