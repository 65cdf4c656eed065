/*
 * Keeps at most one track current and goes to the next as the flags of the channel's
 * TransitionData tell. Play stores the request in waiting and cuts or fades the current track;
 * PlayWaiting then starts the request under a new wrapper level, which the faders move. OnUpdate
 * drives the faders, and a fade-out that ends stops its own track and starts what still waits.
 */
using static Tidecall.Game.Audio.TransitionData;

namespace Tidecall.Game.Audio;

/// <summary>Keeps one track current, and fades from it to the next.</summary>
public sealed class SingleTrackChannel : AudioChannel, IUpdatable, IDisposable
{
    private readonly AudioContext context;
    private readonly List<VolumeFader> fadeOuts = [];
    private VolumeFader? fadeIn;
    private IVolumeController? currentTrack;
    private (AudioTrack Track, VolumeGroupController? Group)? waiting;

    public SingleTrackChannel(
        AudioSettings.AudioChannelInfo info, IVolumeController volumeController, IPool<AudioNode> pool, AudioContext context)
        : base(info, volumeController, pool)
    {
        this.context = context;
        context.UpdateManager.Register(this, UpdateType.LateFrame);
    }

    public override void Play(AudioTrack track, VolumeGroupController? volumeGroup = null)
    {
        // Stop also empties waiting, so it has to come before the request is stored.
        if (currentTrack is not null && !Uses(TransitionMode.FadeCurrent))
            Stop();

        // Of several requests during one fade-out, the last is played.
        waiting = (track, volumeGroup);
        if (currentTrack is not null)
            FadeOutCurrent(currentTrack);
        // A fade-out of no length has already started the track from its callback; waiting is then
        // null and PlayWaiting does nothing.
        if (fadeOuts.Count == 0 || !Uses(TransitionMode.WaitForEndOfFade))
            PlayWaiting();
    }

    public override void Stop()
    {
        (waiting, currentTrack, fadeIn) = (null, null, null);
        // Dropped faders do not call back, so no fade that was under way starts a track after the
        // stop.
        fadeOuts.Clear();
        base.Stop();
    }

    public void OnUpdate(float deltaTime)
    {
        // A fade that ends removes itself, and what follows may clear the list, so the index is
        // capped. With i = 2 and an emptied list, Min(2, 0) - 1 = -1 ends the loop.
        for (var i = fadeOuts.Count - 1; i >= 0; i = Math.Min(i, fadeOuts.Count) - 1)
            fadeOuts[i].OnUpdate(deltaTime);
        fadeIn?.OnUpdate(deltaTime);
    }

    public void Dispose() => context.UpdateManager.Unregister(this);

    private bool Uses(TransitionMode mode) => Info.TransitionData.Transition.HasFlag(mode);

    private void FadeOutCurrent(IVolumeController level)
    {
        (currentTrack, fadeIn) = (null, null);
        var fader = new VolumeFader(level);
        // Added before the fade starts, because a fade of no length runs the callback, and its
        // removal, inside StartFading.
        fadeOuts.Add(fader);
        fader.StartFading(Info.TransitionData.FadeOutCurve, () =>
        {
            fadeOuts.Remove(fader);
            Stop(level);
            PlayWaiting();
        });
    }

    private void PlayWaiting()
    {
        if (waiting is not var (track, group))
            return;

        waiting = null;
        // A new wrapper for each play lets Stop(level) find the nodes of just this play, even when
        // the same track follows itself.
        currentTrack = new VolumeControllerWrapper(Bind(group));
        if (Uses(TransitionMode.FadeNext))
        {
            fadeIn = new VolumeFader(currentTrack);
            fadeIn.StartFading(Info.TransitionData.FadeInCurve);
        }

        Start(track, currentTrack);
    }
}
