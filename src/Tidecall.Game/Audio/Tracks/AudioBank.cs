/*
 * Keeps tracks in a dictionary by name; a lookup of an unknown name gives null or false, and its
 * removal does nothing.
 */
using System.Diagnostics.CodeAnalysis;

namespace Tidecall.Game.Audio;

/// <summary>The tracks that can be played by name.</summary>
public interface IAudioBank
{
    bool TryGet(string key, [NotNullWhen(true)] out AudioTrack? track);

    AudioTrack? Get(string key);

    /// <exception cref="ArgumentException">A name is taken.</exception>
    void Add(params IEnumerable<AudioTrack> tracks);

    void Remove(params IEnumerable<AudioTrack> tracks);
}

public sealed class AudioBank(params IEnumerable<AudioTrack> firstTracks) : IAudioBank
{
    /// <summary>
    /// Throws an ArgumentException when two of the first tracks share a name.
    /// </summary>
    private readonly Dictionary<string, AudioTrack> byName = firstTracks.ToDictionary(track => track.Name);

    public bool TryGet(string key, [NotNullWhen(true)] out AudioTrack? track) => byName.TryGetValue(key, out track);

    public AudioTrack? Get(string key) => byName.GetValueOrDefault(key);

    public void Add(params IEnumerable<AudioTrack> tracks)
    {
        // Tracks that come before one whose name is taken stay added when this throws.
        foreach (var track in tracks)
            byName.Add(track.Name, track);
    }

    public void Remove(params IEnumerable<AudioTrack> tracks)
    {
        // Goes by the name alone, so a different track object with that name is removed too.
        foreach (var track in tracks)
            byName.Remove(track.Name);
    }
}
