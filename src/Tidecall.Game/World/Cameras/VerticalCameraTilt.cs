namespace Tidecall.Game.World;

/// <summary>Lets a swipe swing a following camera up and down; it glides to a stop and later swings back by itself.</summary>
public sealed class VerticalCameraTilt : Component
{
    public const string AxisName = "FightAxisY";

    private const float Moving = 0.01f, Still = 0.001f;

    private CameraFollow body = null!;
    private VirtualInputManager? inputManager;
    private Vector3 initialOffset;
    private float tWait, tRecenter, previousAxisValue, currentAngle;
    private bool decelerate;

    /// <summary>Degrees a frame for an axis value of 1.</summary>
    public float Sens { get; init; }

    public float Smoothing { get; init; } = 1;

    /// <summary>The lowest and the highest angle.</summary>
    public Vector2 Limit { get; init; }

    public float WaitTime { get; init; }

    public float RecenteringTime { get; init; } = 1;

    public float DecelerationTime { get; init; } = 1;

    protected override void OnStarted()
    {
        body = Object.Require<VirtualCamera>().Body
            ?? throw new InvalidOperationException($"{this} needs a camera that follows something.");
        inputManager = Scenes.Find<VirtualInputManager>();
        initialOffset = body.Offset;
    }

    protected override void OnUpdate()
    {
        tWait += Clock.DeltaTime;
        var axis = previousAxisValue = Smooth(inputManager?.GetAxis(AxisName) ?? 0);
        currentAngle = Math.Clamp(currentAngle + axis * Sens, Limit.X, Limit.Y);
        if (MathF.Abs(axis) > Still)
        {
            (tWait, tRecenter) = (0, 0);
        }
        else if (tWait > WaitTime)
        {
            tRecenter += Clock.DeltaTime;
            currentAngle = float.Lerp(currentAngle, 0, MathF.Min(tRecenter / RecenteringTime, 1));

            // At rest the offset is left to whoever else sets it.
            if (tRecenter - Clock.DeltaTime >= RecenteringTime)
                return;
        }

        body.Offset = Rotations.Euler(currentAngle, 0, 0).Turn(initialOffset);
    }

    private float Smooth(float axis)
    {
        var (isMoving, wasMoving) = (MathF.Abs(axis) > Moving, MathF.Abs(previousAxisValue) > Moving);
        if (!wasMoving && !decelerate)
            return axis;

        var smoothed = isMoving
            ? float.Lerp(previousAxisValue, axis, Math.Clamp(1 / Smoothing, 0, 1))
            : float.Lerp(previousAxisValue, 0, Math.Clamp(1 / DecelerationTime, 0, 1));
        decelerate = !isMoving && MathF.Abs(smoothed) >= Still;
        return smoothed;
    }
}
