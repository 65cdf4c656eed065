namespace Tidecall.Game.Audio;

/// <summary>Plays any number of tracks at once, under one level.</summary>
public class AudioChannel(AudioSettings.AudioChannelInfo info, IVolumeController volumeController, IPool<AudioNode> pool)
{
    private readonly List<PlayingTrack> tracks = [];

    public event Action<AudioTrack>? OnTrackPlaying;

    /// <summary>The last clip of a track has ended or was stopped.</summary>
    public event Action<AudioTrack>? OnTrackReleasing;

    public AudioSettings.AudioChannelInfo Info => info;

    public IVolumeController VolumeController => volumeController;

    public virtual void Play(AudioTrack track, VolumeGroupController? volumeGroup = null) => Start(track, Bind(volumeGroup));

    public bool IsPlaying(AudioTrack track) => tracks.Exists(playing => playing.Track.Name == track.Name);

    public void Pause(bool paused) => ActiveNodes().ForEach(node => node.Pause(paused));

    public void FadeOut(float time) => ActiveNodes().ForEach(node => node.FadeOut(time));

    public virtual void Stop() => StopWhere(_ => true);

    public void Stop(AudioTrack track) => StopWhere(playing => playing.Track.Name == track.Name);

    /// <summary>Stops what was started directly under this controller.</summary>
    public void Stop(IVolumeController controller) => StopWhere(playing => playing.VolumeController == controller);

    protected IVolumeController Bind(VolumeGroupController? volumeGroup)
    {
        volumeGroup?.NestedController = volumeController;
        return volumeGroup ?? volumeController;
    }

    protected void Start(AudioTrack track, IVolumeController level)
    {
        // All nodes are taken before any plays, so that one which ends at once can't end the track.
        var nodes = track.Clips.ConvertAll(_ => pool.GetInstance());
        var playing = new PlayingTrack(track, [.. nodes]);
        tracks.Add(playing);
        OnTrackPlaying?.Invoke(track);
        foreach (var (node, clip) in nodes.Zip(track.Clips))
        {
            node.OnReleasingNode += OnNodeReleased;
            node.Play(new AudioNodeInfo(clip, info, level, track));
        }

        ReleaseIfSilent(playing);
    }

    private List<AudioNode> ActiveNodes() => [.. tracks.SelectMany(playing => playing.Nodes)];

    private void StopWhere(Predicate<AudioNodeInfo> condition) =>
        ActiveNodes().FindAll(node => condition(node.AudioInfo)).ForEach(node => node.Stop());

    private void OnNodeReleased(AudioNode node)
    {
        node.OnReleasingNode -= OnNodeReleased;
        pool.ReleaseInstance(node);
        var playing = tracks.First(playing => playing.Nodes.Contains(node));
        playing.Nodes.Remove(node);
        ReleaseIfSilent(playing);
    }

    private void ReleaseIfSilent(PlayingTrack playing)
    {
        if (playing.Nodes.Count == 0 && tracks.Remove(playing))
            OnTrackReleasing?.Invoke(playing.Track);
    }

    private sealed record PlayingTrack(AudioTrack Track, List<AudioNode> Nodes);
}
