namespace Tidecall.Game.Audio;

/// <summary>One link in the chain of levels between a playing clip and the player's settings.</summary>
public interface IVolumeController
{
    /// <summary>1 is full level.</summary>
    float Volume { get; set; }

    bool Muted { get; set; }

    /// <summary>The level that results from this link and all below it.</summary>
    float Output { get; }
}

public sealed class VolumeController(float volume = 1) : IVolumeController
{
    public float Volume { get; set; } = volume;

    public bool Muted { get; set; }

    public float Output => Muted ? 0 : Volume;
}

/// <summary>A level that is kept elsewhere. Without a setter, a write does nothing.</summary>
public sealed class VolumeControllerAdapter(
    Func<float> volumeGetter, Func<bool> muteGetter, Action<float>? volumeSetter = null, Action<bool>? muteSetter = null)
    : IVolumeController
{
    public float Volume
    {
        get => volumeGetter();
        set => volumeSetter?.Invoke(value);
    }

    public bool Muted
    {
        get => muteGetter();
        set => muteSetter?.Invoke(value);
    }

    public float Output => Muted ? 0 : Volume;
}

/// <summary>A level of its own over another. With nothing below it, it is silent.</summary>
public sealed class VolumeControllerWrapper(IVolumeController? nestedController, float volume = 1) : IVolumeController
{
    public IVolumeController? NestedController { get; set; } = nestedController;

    public float Volume { get; set; } = volume;

    public bool Muted { get; set; }

    public float Output => Muted || NestedController is null ? 0 : Volume * NestedController.Output;
}

/// <summary>The shared level of a volume group, applied to one channel.</summary>
public sealed class VolumeGroupController(IVolumeController groupController) : IVolumeController
{
    public IVolumeController? NestedController { get; set; }

    public float Volume
    {
        get => groupController.Volume;
        set => groupController.Volume = value;
    }

    public bool Muted
    {
        get => groupController.Muted;
        set => groupController.Muted = value;
    }

    public float Output => groupController.Output * (NestedController?.Output ?? 0);
}
