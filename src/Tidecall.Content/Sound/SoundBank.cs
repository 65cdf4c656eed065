using System.Collections.Concurrent;
using Tidecall.Content.App;
using Tidecall.Game.Audio;

namespace Tidecall.Content.Sound;

/// <summary>The audio settings of the loader scene: four channels, and the tracks that the game plays by name.</summary>
public sealed class SoundBank : IContentFinisher
{
    /// <summary>The tracks that the game's code names. One that no module has added is silent.</summary>
    private static readonly (string Name, AudioChannelKey Channel)[] Named =
    [
        ("ftue-music", AudioChannelKey.Music),
        ("navigation-music", AudioChannelKey.Music),
        ("boss-music", AudioChannelKey.Music),
        ("quick-battle-jingle", AudioChannelKey.VFX),
        ("coin-anim-sound", AudioChannelKey.VFX),
        ("boss-button", AudioChannelKey.UI),
        ("normal-click", AudioChannelKey.UI),
        ("ui-click-confirm", AudioChannelKey.UI),
    ];

    private static readonly ConcurrentDictionary<string, AudioTrack> Tracks = new();

    /// <summary>Puts a track into the bank. Any module may call it, on any thread.</summary>
    public static AudioTrack Add(AudioTrack track) =>
        Tracks.TryAdd(track.Name, track) ? track : throw new InvalidOperationException($"Two tracks are called '{track.Name}'.");

    public void Finish(ContentWriter content)
    {
        foreach (var (name, channel) in Named)
            Tracks.TryAdd(name, new AudioTrack { Name = name, Channel = channel });

        var mixer = new AudioMixer { Name = "Main" };
        var settings = content.Settings(new AudioSettings
        {
            MainMixer = mixer,
            ChannelInfos = [.. Enum.GetValues<AudioChannelKey>().Select(key => Channel(mixer, key))],
            BankSounds = [.. Tracks.Values.OrderBy(track => track.Name, StringComparer.Ordinal)],
        });
        var sources = new SceneObject("Sources");
        content.Scene(
            AppScenes.Names.Loader,
            new SceneObject("Audio") { new AudioInjector { AudioSettings = settings, AudioSourceRoot = sources }, sources });
    }

    private static AudioSettings.AudioChannelInfo Channel(AudioMixer mixer, AudioChannelKey key) => new()
    {
        ChannelKey = key,
        MixerGroup = mixer.AddGroup($"Master/{key}"),
        IsSingleTrack = key is AudioChannelKey.Music or AudioChannelKey.Ambient,
    };
}
