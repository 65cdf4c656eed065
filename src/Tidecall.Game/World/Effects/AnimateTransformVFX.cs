/*
 * One running time feeds both effects, each wrapped to its own duration. The turn adds to the
 * object's present rotation, while the pulse overwrites the scale on every frame.
 */
namespace Tidecall.Game.World;

/// <summary>Turns its object about z and pulses its size, each along a repeating curve.</summary>
public sealed class AnimateTransformVFX : Component
{
    private double time;

    public bool Rotate { get; init; }

    /// <summary>The speed of turning, times <see cref="RotationMultiplier"/> degrees a second.</summary>
    public Curve RotationCurve { get; init; } = Curve.Constant(1);

    public float RotationDuration { get; init; } = 1;

    public float RotationMultiplier { get; init; }

    public float RotationOffset { get; init; }

    public bool Scale { get; init; }

    public Curve ScaleCurve { get; init; } = Curve.Constant(1);

    public float ScaleMultiplier { get; init; } = 1;

    public float ScaleDuration { get; init; } = 1;

    protected override void OnUpdate()
    {
        time += Clock.DeltaTime;
        if (Rotate)
        {
            // The offset counts in cycles: at time 1, with a duration of 2 and an offset of 0.25,
            // the curve is read at 0.75.
            var speed = RotationMultiplier * RotationCurve.Evaluate(Fraction(time / RotationDuration + RotationOffset));
            Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * Rotations.Euler(0, 0, speed * Clock.DeltaTime));
        }

        if (Scale)
            Object.LocalScale = new Vector3(ScaleMultiplier * ScaleCurve.Evaluate(Fraction(time / ScaleDuration)));
    }

    /// <summary>
    /// Floor, unlike a cut towards zero, also wraps negative cycles upwards: -0.25 gives 0.75.
    /// </summary>
    private static float Fraction(double cycles) => (float)(cycles - Math.Floor(cycles));
}
