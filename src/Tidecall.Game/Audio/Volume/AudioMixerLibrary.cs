namespace Tidecall.Game.Audio;

/// <summary>The mixers in use by name. Of several with one name the first stands for all.</summary>
public sealed class AudioMixerLibrary
{
    private readonly Dictionary<string, (AudioMixer Mixer, int Count)> mixers = [];

    /// <summary>True when the name is new.</summary>
    public bool Add(AudioMixer mixer)
    {
        var (first, count) = mixers.GetValueOrDefault(mixer.Name, (mixer, 0));
        mixers[mixer.Name] = (first, count + 1);
        return count == 0;
    }

    /// <summary>True when the last addition of the name was taken back.</summary>
    public bool Remove(AudioMixer mixer)
    {
        if (!mixers.Remove(mixer.Name, out var entry))
            return false;
        if (entry.Count > 1)
            mixers[mixer.Name] = (entry.Mixer, entry.Count - 1);
        return entry.Count == 1;
    }

    public AudioMixer? FindMixer(string name) => mixers.GetValueOrDefault(name).Mixer;
}
