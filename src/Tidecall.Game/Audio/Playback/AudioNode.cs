/*
 * Plays one clip description at a time on its own source. Play draws a clip, sets up the source
 * and waits out any delay before BeginPlaying; from then on OnUpdate moves the fade and the level,
 * and at the clip's end stops the node or draws the next clip after a wait. Stop clears the state
 * and raises OnReleasingNode, after which Play may be called again. The source's volume comes from
 * a chain: the fade, over the clip's drawn volume, over the controller given to Play.
 */
namespace Tidecall.Game.Audio;

/// <summary>What a node plays, where, and under which level.</summary>
public readonly record struct AudioNodeInfo(
    AudioClipData ClipData, AudioSettings.AudioChannelInfo ChannelInfo, IVolumeController VolumeController, AudioTrack Track);

/// <summary>Plays one clip description on a source, and says when it is free again.</summary>
public sealed class AudioNode : IUpdatable
{
    private readonly AudioContext context;
    private readonly VolumeControllerWrapper clipLevel = new(null);
    private readonly VolumeFader fader;

    // Counts the delay before the first clip, and the waits between loops.
    private readonly Timer waitTimer = new();
    private readonly Action beginPlaying, playNextLoop;
    private bool isInUse, isPaused;

    public AudioNode(AudioSource source, AudioContext context)
    {
        (Source, this.context, beginPlaying, playNextLoop) = (source, context, BeginPlaying, PlayNextLoop);
        // The fade has a wrapper of its own, so it leaves the clip's drawn volume alone. A fade at
        // 0.5 over a clip volume of 0.8 and a controller output of 0.5 gives 0.5 * 0.8 * 0.5 =
        // 0.2.
        fader = new VolumeFader(new VolumeControllerWrapper(clipLevel));
    }

    public event Action<AudioNode>? OnReleasingNode;

    public AudioSource Source { get; }

    public AudioNodeInfo AudioInfo { get; private set; }

    private TimelineInfo Timeline => AudioInfo.ClipData.TimelineInfo;

    /// <summary>False when there is no clip to play; the node has then been released.</summary>
    public bool Play(AudioNodeInfo audioInfo)
    {
        (AudioInfo, isInUse) = (audioInfo, true);
        if (!PrepareClip())
            return false;

        // Those that follow by themselves are to leave no garbage.
        foreach (var choice in audioInfo.ClipData.ClipInfo.RandomClips)
        {
            if (choice.Clip is not null)
                context.SourceName(audioInfo.ChannelInfo.ChannelKey, choice.Clip);
        }

        Source.OutputGroup = audioInfo.ClipData.MixerInfo.GetMixerGroup(audioInfo.ChannelInfo.MixerGroup);
        Source.Loop = Timeline.LoopMode == LoopMode.LoopClip;
        // Started before the delay, yet OnUpdate does not advance it while waitTimer runs, so the
        // fade begins with the sound.
        fader.StartFading(Timeline.FadeInTime, 0, 1);
        After(Timeline.Delay.Evaluate(), beginPlaying);
        return true;
    }

    public void Pause(bool paused)
    {
        isPaused = paused;
        if (paused)
            Source.Pause();
        else
            Source.Resume();
    }

    public void FadeOut(float time) => fader.StartFading(time, fader.VolumeController.Volume, 0, Stop);

    public void Stop()
    {
        // A second call does nothing, so one use of the node is reported as released once.
        if (!isInUse)
            return;

        (isInUse, isPaused, AudioInfo, clipLevel.NestedController) = (false, false, default, null);
        waitTimer.Reset();
        fader.Stop();
        Source.Stop();
        (Source.Clip, Source.OutputGroup) = (null, null);
        if (Source.Exists())
            Source.Object.Active = false;
        // Comes last, when the node is already cleared, because AudioChannel puts it back into the
        // pool from this event.
        OnReleasingNode?.Invoke(this);
    }

    public void OnUpdate(float deltaTime)
    {
        if (!isInUse || isPaused)
            return;

        // The source is silent during a wait, which the check below would take for the end of the
        // clip.
        if (waitTimer.IsRunning)
        {
            waitTimer.Update(deltaTime);
            return;
        }

        if (!Source.IsPlaying && Timeline.LoopMode == LoopMode.PlayOnce)
            Stop();
        else if (!Source.IsPlaying && Timeline.LoopMode == LoopMode.LoopTimeline)
            After(Timeline.WaitBeforeNextLoop.Evaluate(), playNextLoop);
        fader.OnUpdate(deltaTime);
        ApplyVolume();
    }

    private void After(float seconds, Action action)
    {
        // Without a wait the action runs inside this call, so with a delay of 0 the source starts
        // before Play returns.
        if (seconds > 0)
            waitTimer.Start(seconds, action);
        else
            action();
    }

    private bool PrepareClip()
    {
        var (data, channel) = (AudioInfo.ClipData, AudioInfo.ChannelInfo.ChannelKey);
        if (data.ClipInfo.Evaluate() is not { } clip)
        {
            context.Log(LogLevel.Error, $"Trying to play null clip from track {AudioInfo.Track.Name} in channel {channel}");
            // Empties AudioInfo and releases the node, so a caller that gets false must not go on
            // with it.
            Stop();
            return false;
        }

        Source.Object.Name = context.SourceName(channel, clip);
        Source.Object.Active = true;
        Source.Clip = clip;
        (clipLevel.NestedController, clipLevel.Volume) = (AudioInfo.VolumeController, data.VolumeInfo.Evaluate());
        Source.Pitch = data.PitchInfo.Evaluate();
        return true;
    }

    private void PlayNextLoop()
    {
        if (PrepareClip())
            BeginPlaying();
    }

    private void BeginPlaying()
    {
        // Set before the source starts, so that it does not begin at the level of its last use.
        ApplyVolume();
        Source.Play();
    }

    private void ApplyVolume() => Source.Volume = fader.VolumeController.Output;
}
