namespace Tidecall.Engine;

/// <summary>Plays one clip at a time. It falls silent when it is switched off.</summary>
public sealed class AudioSource : Component
{
    /// <summary>Each output sample reads this many of the clip's at the most.</summary>
    private const float MaxPitch = 16;

    private Voice? voice;

    [Authored]
    public AudioClip? Clip { get; set; }

    [Authored]
    public float Volume { get; set => Tune(ref field, Math.Clamp(value, 0, 1)); } = 1;

    [Authored]
    public float Pitch { get; set => Tune(ref field, float.IsNaN(value) ? 1 : Math.Min(value, MaxPitch)); } = 1;

    [Authored]
    public bool Loop { get; set => Tune(ref field, value); }

    [Authored]
    public AudioMixerGroup? OutputGroup { get; set; }

    /// <summary>True from <see cref="Play"/> to the clip's end, also without a sound device; false while paused.</summary>
    public bool IsPlaying => voice is { IsOver: false, IsPaused: false };

    /// <summary>Starts the clip from its beginning. Without a clip, or switched off, it only stops.</summary>
    public void Play()
    {
        Stop();
        if (Clip is null || !IsActiveAndEnabled)
            return;

        // A tune that follows another leaves no garbage.
        if (voice is { IsFree: true })
            voice.Begin(Clip);
        else
            voice = new Voice(Clip);
        (voice.Volume, voice.Pitch, voice.Loops) = (Volume, Pitch, Loop);
        AudioSystem.Current.Output.Play(voice);
    }

    public void Stop() => voice?.Stop();

    public void Pause() => voice?.IsPaused = true;

    public void Resume() => voice?.IsPaused = false;

    protected override void OnDisabled() => Stop();

    private void Tune<T>(ref T field, T value)
    {
        field = value;
        if (voice is not null)
            (voice.Volume, voice.Pitch, voice.Loops) = (Volume, Pitch, Loop);
    }
}
