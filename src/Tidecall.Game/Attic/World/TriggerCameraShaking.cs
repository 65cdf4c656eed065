/*
 * `StartCameraShaking` starts a routine that writes `Amplitude` once a frame until the duration
 * has passed.
 */
using System.Collections;

namespace Tidecall.Game.Attic;

/// <summary>Runs an amplitude along a curve, for whatever applies it to a camera.</summary>
public sealed class TriggerCameraShaking : Component
{
    public float ShakingDuration { get; init; }

    public Curve AmplitudeCurve { get; init; } = new();

    [Authored]
    public float Amplitude { get; set; }

    public void StartCameraShaking() => StartRoutine(Shake());

    private IEnumerator Shake()
    {
        for (var elapsed = 0f; elapsed <= ShakingDuration;)
        {
            elapsed += Clock.DeltaTime;
            // The last step overshoots the duration and is capped at 1, so `Amplitude` ends on,
            // and keeps, the curve's final value.
            Amplitude = AmplitudeCurve.Evaluate(ShakingDuration > 0 ? MathF.Min(elapsed / ShakingDuration, 1) : 1);
            yield return null;
        }
    }
}
