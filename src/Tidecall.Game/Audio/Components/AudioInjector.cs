namespace Tidecall.Game.Audio;

/// <summary>Hands the audio settings, and a place for the sources, to the loader scope.</summary>
public sealed class AudioInjector : Component
{
    public AudioSettings AudioSettings { get; init; } = null!;

    public SceneObject AudioSourceRoot { get; init; } = null!;
}
