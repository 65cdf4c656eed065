namespace Tidecall.Engine;

/// <summary>A sound back end. It plays a voice until that is over.</summary>
public interface IAudioOutput
{
    void Play(Voice voice);
}

/// <summary>Where a host's sound goes: nowhere, until the window finds a device.</summary>
public sealed class AudioSystem
{
    public static AudioSystem Current => Host.Current.Get<AudioSystem>();

    public IAudioOutput Output { get => field ??= new SilentOutput(Host.Current); set; }
}

/// <summary>Lets every voice end after its length divided by its pitch.</summary>
public sealed class SilentOutput : IAudioOutput
{
    private readonly List<Voice> voices = [];

    public SilentOutput(Host host) => host.On(Phase.SceneChanges, () => Voice.SkipAll(voices, Clock.UnscaledDeltaTime));

    public IReadOnlyList<Voice> Voices => voices;

    public void Play(Voice voice) => voices.Add(voice);
}
