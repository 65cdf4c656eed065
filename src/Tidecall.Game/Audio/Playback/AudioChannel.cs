/*
 * Gives each clip of a track a pooled node and lists the track until the last of these nodes is
 * released. Play binds the level and calls Start, which takes the nodes and sets them going.
 * Stopping works on the nodes alone: their release event leads to OnNodeReleased, which returns
 * the node to the pool and ends the track once none is left.
 */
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

    private Action<AudioNode> ReleaseHandler => field ??= OnNodeReleased;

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
        var playing = new PlayingTrack(track, new AudioNode?[track.Clips.Count]);
        for (var i = 0; i < playing.Nodes.Length; i++)
            playing.Nodes[i] = pool.GetInstance();
        // Listed before the nodes play, because a node that draws no clip is released inside its
        // Play, and OnNodeReleased looks for it here.
        tracks.Add(playing);
        OnTrackPlaying?.Invoke(track);
        for (var i = 0; i < playing.Nodes.Length; i++)
        {
            playing.Nodes[i]!.OnReleasingNode += ReleaseHandler;
            playing.Nodes[i]!.Play(new AudioNodeInfo(track.Clips[i], info, level, track));
        }

        // A track without clips has no node to report its end, so it ends here.
        ReleaseIfSilent(playing);
    }

    /// <summary>
    /// A new list, since stopping a node changes the arrays and the track list during the caller's
    /// walk.
    /// </summary>
    private List<AudioNode> ActiveNodes() => [.. tracks.SelectMany(playing => playing.Nodes).OfType<AudioNode>()];

    private void StopWhere(Predicate<AudioNodeInfo> condition) =>
        ActiveNodes().FindAll(node => condition(node.AudioInfo)).ForEach(node => node.Stop());

    private void OnNodeReleased(AudioNode node)
    {
        // Start adds the handler at each use; a node that kept it would report its next end twice.
        node.OnReleasingNode -= ReleaseHandler;
        pool.ReleaseInstance(node);
        foreach (var playing in tracks)
        {
            if (Array.IndexOf(playing.Nodes, node) is not (>= 0 and var place))
                continue;

            playing.Nodes[place] = null;
            ReleaseIfSilent(playing);
            // The track may just have left the list, and going on with the loop would then throw.
            return;
        }
    }

    private void ReleaseIfSilent(PlayingTrack playing)
    {
        // The node array is compared by reference, so two plays of one track stay apart, and
        // Remove succeeds once for each.
        if (Array.TrueForAll(playing.Nodes, node => node is null) && tracks.Remove(playing))
            OnTrackReleasing?.Invoke(playing.Track);
    }

    /// <param name="Nodes">One for each clip; null once that has ended.</param>
    private readonly record struct PlayingTrack(AudioTrack Track, AudioNode?[] Nodes);
}
