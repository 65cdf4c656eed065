namespace Tidecall.Engine;

/// <summary>The way from one virtual camera to another. No curve is linear; no duration, or no start, is the end at once.</summary>
public class CameraBlend
{
    private readonly VirtualCamera? from;
    private readonly CameraState? frozen;

    public CameraBlend(VirtualCamera? from, VirtualCamera to, Curve? curve, float duration, float time = 0)
    {
        (To, Curve, Duration, TimeInBlend) = (to, curve, duration, time);

        // A camera that is itself the outcome of a blend may be about to play this one, and can't then ask itself.
        if (from is { CutsIn: true })
            frozen = from.State;
        else
            this.from = from;
    }

    public CameraBlend(CameraState from, VirtualCamera to, Curve? curve, float duration) : this(null, to, curve, duration) => frozen = from;

    public VirtualCamera To { get; }

    public Curve? Curve { get; }

    public float Duration { get; }

    public float TimeInBlend { get; private set; }

    public bool IsComplete => TimeInBlend >= Duration;

    public string Description => $"{To.Object.Name} {Progress:P0} from {from?.Object.Name ?? "the last pose"}";

    public virtual CameraState State => CameraState.Blend(Start, To.State, ShareBy(Curve));

    protected CameraState Start => from.Exists() ? from.State : frozen ?? To.State;

    private float Progress => Duration > 0 ? TimeInBlend / Duration : 1;

    public void Tick(float deltaTime) => TimeInBlend = MathF.Min(TimeInBlend + deltaTime, Duration);

    protected float ShareBy(Curve? curve) => Duration > 0 && curve is { Keys.Length: > 0 } ? curve.Evaluate(Progress) : Progress;
}
