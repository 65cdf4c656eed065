namespace Tidecall.Engine;

/// <summary>Names the groups that sources play into. Groups and snapshots are labels: they don't change what is heard.</summary>
public sealed class AudioMixer : Asset
{
    public List<AudioMixerGroup> Groups { get; init; } = [];

    public List<AudioMixerSnapshot> Snapshots { get; init; } = [];

    public AudioMixerSnapshot? CurrentSnapshot { get; private set; }

    /// <summary>Adds a group under a path such as "Master/Music".</summary>
    public AudioMixerGroup AddGroup(string path)
    {
        Groups.Add(new AudioMixerGroup { Name = path[(path.LastIndexOf('/') + 1)..], Path = path, Mixer = this });
        return Groups[^1];
    }

    public AudioMixerGroup[] FindMatchingGroups(string subPath) => [.. Groups.Where(group => group.Path.Contains(subPath))];

    public AudioMixerSnapshot? FindSnapshot(string name) => Snapshots.Find(snapshot => snapshot.Name == name);

    public void TransitionToSnapshots(AudioMixerSnapshot[] snapshots, float[] weights, float seconds) =>
        CurrentSnapshot = snapshots[Array.IndexOf(weights, weights.Max())];
}

public sealed class AudioMixerGroup : Asset
{
    public string Path { get; init; } = "";

    public AudioMixer Mixer { get; init; } = null!;
}

public sealed class AudioMixerSnapshot : Asset;
