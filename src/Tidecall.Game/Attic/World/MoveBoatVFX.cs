/*
 * `Play` rewinds `T`, restarts the timeline, leaves a new ring and makes sure `Move` is running.
 * `Move` does not advance `T` itself; it follows the curves until `T` reaches `PushLength`.
 */
using System.Collections;

namespace Tidecall.Game.Attic;

/// <summary>Pushes its object along two curves and leaves a ring on the water. The push's timeline drives <see cref="T"/>.</summary>
public sealed class MoveBoatVFX : Component
{
    private const float PushLength = 2;

    private Routine? movement;

    public TimelinePlayer PushVFX { get; init; } = null!;

    public float Smoothing { get; init; } = 1;

    /// <summary>The way ahead.</summary>
    public Curve XPos { get; init; } = new();

    public Curve YPos { get; init; } = new();

    [Authored]
    public float T { get; set; }

    public SceneObject WaterCircleVFX { get; init; } = null!;

    public Vector3 WaterCircleOffset { get; init; }

    public Vector3 WaterCircleSize { get; init; } = Vector3.One;

    public void Play()
    {
        T = 0;
        PushVFX.Stop();
        PushVFX.Play();
        WaterCircleVFX.Copy(beforeWaking: ring =>
            (ring.Position, ring.Rotation, ring.LocalScale) = (Object.Position + WaterCircleOffset, Object.Rotation, WaterCircleSize));
        // A running routine picks up the rewound `T` by itself; a second one would ease the object
        // twice a frame.
        if (movement is not { IsRunning: true })
            movement = StartRoutine(Move());
    }

    private IEnumerator Move()
    {
        while (T < PushLength)
        {
            // This is the part of the remaining way covered this frame: 0.02 for a frame of 0.02 s
            // at a smoothing of 1. Zero smoothing jumps straight to the curve.
            var share = Smoothing > 0 ? MathF.Min(Clock.DeltaTime / Smoothing, 1) : 1;
            Object.LocalPosition = Vector3.Lerp(Object.LocalPosition, new Vector3(0, YPos.Evaluate(T), XPos.Evaluate(T)), share);
            yield return null;
        }
    }
}
