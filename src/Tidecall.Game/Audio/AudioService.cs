/*
 * Requests are resolved to a channel, through the track's own key or a key given directly, and
 * handed on to it. A failed lookup is logged and yields null, which callers skip. Volume groups
 * are kept by name and channel, and mixers are found by name for snapshot transitions. The
 * constructor fills the channel table, and nothing changes it afterwards.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.Audio;

/// <summary>Plays tracks on their channels. What it can't find it logs; it never fails.</summary>
public sealed class AudioService : IDisposable
{
    private readonly Dictionary<AudioChannelKey, AudioChannel> channels = [];
    private readonly AudioMixerLibrary mixerLibrary = new();
    private readonly VolumeGroupBank volumeGroupBank = new();
    private readonly IPool<AudioNode> pool;
    private readonly AudioContext context;

    public AudioService(
        AudioMixer mainMixer, IAudioBank audioBank, IPool<AudioNode> pool, AudioContext context, IEnumerable<AudioChannel> mainChannels)
    {
        (MainMixer, Bank, this.pool, this.context) = (mainMixer, audioBank, pool, context);
        mixerLibrary.Add(mainMixer);
        foreach (var channel in mainChannels)
        {
            // If two channels share a key, the later one takes its place.
            channels[channel.Info.ChannelKey] = channel;
            // A channel without a mixer of its own counts as using the main one, so the library
            // may be handed the same mixer several times.
            mixerLibrary.Add(channel.Info.MixerGroup?.Mixer ?? mainMixer);
        }
    }

    public AudioMixer MainMixer { get; }

    public IAudioBank Bank { get; }

    public void Play(AudioTrack? track, string? groupName = null)
    {
        // `ChannelOf` returns null for a null track, which is why `track!` holds here. An empty
        // group name means playing without a group.
        if (ChannelOf(track, "play") is { } channel)
            channel.Play(track!, string.IsNullOrEmpty(groupName) ? null : volumeGroupBank.GetOrCreate(groupName, track!.Channel));
    }

    public void Play(string trackName, string? groupName = null)
    {
        // An unknown name is an error when playing but only a warning when stopping.
        if (FindTrack(trackName, LogLevel.Error) is { } track)
            Play(track, groupName);
    }

    public void Play(SoundIdReference sound) => Play(sound.Value);

    /// <summary>
    /// The answer is false for a null track or an unknown channel, and both cases are logged.
    /// </summary>
    public bool IsPlaying(AudioTrack? track) => ChannelOf(track, "check")?.IsPlaying(track!) ?? false;

    public void Stop(string trackName)
    {
        if (FindTrack(trackName, LogLevel.Warning) is { } track)
            Stop(track);
    }

    public void Stop(AudioTrack? track) => ChannelOf(track, "stop")?.Stop(track!);

    public void Stop(AudioChannelKey channelKey) => FindChannel(channelKey)?.Stop();

    /// <summary>Leaves the single-track channels playing.</summary>
    public void StopGroup(string? groupName)
    {
        if (string.IsNullOrEmpty(groupName))
        {
            context.Log(LogLevel.Warning, "Cannot find a Volume Group with null or empty name!");
            return;
        }

        foreach (var (key, channel) in channels)
        {
            // A group has a separate controller for each channel, so all channels are asked, and
            // those without one for this group are passed over.
            if (volumeGroupBank.Get(groupName, key) is { } controller)
                channel.Stop(controller);
        }
    }

    public void StopAll() => ForAllChannels(channel => channel.Stop());

    public void Pause(AudioChannelKey channelKey, bool paused) => FindChannel(channelKey)?.Pause(paused);

    public void PauseAll(bool paused) => ForAllChannels(channel => channel.Pause(paused));

    public void FadeOut(AudioChannelKey channelKey, float time) => FindChannel(channelKey)?.FadeOut(time);

    public void FadeOutAll(float time) => ForAllChannels(channel => channel.FadeOut(time));

    public IVolumeController? GetChannelVolumeController(AudioChannelKey channelKey) => FindChannel(channelKey)?.VolumeController;

    /// <summary>
    /// Unlike `StopGroup`, this answers an empty name with null and logs nothing.
    /// </summary>
    public IVolumeController? GetVolumeGroupController(string? groupName) =>
        string.IsNullOrEmpty(groupName) ? null : volumeGroupBank.GetSharedVolumeController(groupName);

    public void PerformTransition(string mixerName, string snapshotName, float duration) =>
        PerformTransition(mixerLibrary.FindMixer(mixerName), snapshotName, duration);

    public void PerformTransition(AudioMixer? mixer, string snapshotName, float duration)
    {
        // If `FindMixer` yields null, the overload by name ends up here too, and the snapshot is
        // sought in the main mixer.
        mixer ??= MainMixer;
        if (mixer.FindSnapshot(snapshotName) is { } snapshot)
            mixer.TransitionToSnapshots([snapshot], [1], duration);
        else
            context.Log(LogLevel.Warning, $"Cannot Find Snapshot: {snapshotName} in mixer {mixer.Name}");
    }

    public void Dispose()
    {
        // Playback stops while channels and pool are still alive, and the pool goes last. Both
        // were passed in but are disposed here, so whoever supplied them must not go on using
        // them.
        StopAll();
        ForAllChannels(channel => (channel as IDisposable)?.Dispose());
        (pool as IDisposable)?.Dispose();
    }

    private void ForAllChannels(Action<AudioChannel> action)
    {
        // This walks the live table, so an action must not add or remove channels.
        foreach (var channel in channels.Values)
            action(channel);
    }

    private AudioTrack? FindTrack(string trackName, LogLevel level)
    {
        if (!Bank.TryGet(trackName, out var track))
            context.Log(level, $"Could not find track: {trackName}");
        return track;
    }

    private AudioChannel? ChannelOf(AudioTrack? track, string purpose)
    {
        if (track is not null)
            return FindChannel(track.Channel);
        // `purpose` is a verb that completes the message, as in "Requested to stop a null track!".
        context.Log(LogLevel.Warning, $"Requested to {purpose} a null track!");
        return null;
    }

    private AudioChannel? FindChannel(AudioChannelKey channelKey)
    {
        if (!channels.TryGetValue(channelKey, out var channel))
            context.Log(LogLevel.Warning, $"Could not find channel: {channelKey}");
        return channel;
    }
}
