namespace Tidecall.Game.Audio;

/// <summary>Moves a controller's volume in a straight line. Its owner advances it.</summary>
public sealed class VolumeFader(IVolumeController volumeController) : IUpdatable
{
    private readonly Timer fadeTimer = new();
    private float startVolume, endVolume;
    private Action? endCallback, finish;

    public IVolumeController VolumeController => volumeController;

    public bool IsRunning => fadeTimer.IsRunning;

    public bool IsPaused => fadeTimer.IsPaused;

    /// <summary>A fade that takes no time ends inside this call.</summary>
    public void StartFading(float fadeTime, float startVolume, float endVolume, Action? callback = null)
    {
        (this.startVolume, this.endVolume, endCallback) = (startVolume, endVolume, callback);
        volumeController.Volume = startVolume;
        fadeTimer.Start(fadeTime, finish ??= Finish);
        if (fadeTime <= 0)
            Finish();
    }

    /// <summary>Takes the curve's length and its two ends, but not its shape.</summary>
    public void StartFading(Curve curve, Action? callback = null) =>
        StartFading(curve.Duration, curve.Evaluate(0), curve.Evaluate(curve.Duration), callback);

    public void OnUpdate(float deltaTime)
    {
        fadeTimer.Update(deltaTime);
        if (IsRunning)
            volumeController.Volume = float.Lerp(startVolume, endVolume, Math.Clamp(fadeTimer.TimeNormalized, 0, 1));
    }

    /// <summary>Leaves the volume where it is and never calls back.</summary>
    public void Stop() => fadeTimer.Reset();

    public void Pause(bool paused) => fadeTimer.Pause(paused);

    private void Finish()
    {
        fadeTimer.IsRunning = false;
        volumeController.Volume = endVolume;
        endCallback?.Invoke();
    }
}
