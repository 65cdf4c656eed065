namespace Tidecall.Engine;

/// <summary>How a change is spread over its time. Graph data stores these numbers.</summary>
public enum Ease
{
    /// <summary>The game's one default: <see cref="OutQuad"/>.</summary>
    Unset,
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    private const float Overshoot = 1.70158f;

    /// <summary>The share of the change that is done after the share t of its time: exactly 0 and 1 at the ends.</summary>
    public static float Evaluate(this Ease ease, float t)
    {
        if (t <= 0) return 0;
        if (t >= 1) return 1;
        if (ease == Ease.Linear) return t;
        if (ease is < Ease.InSine or > Ease.InOutBounce) ease = Ease.OutQuad;

        // Each family is three numbers in a row, and its "out" and "in-out" are mirror images of its "in".
        var member = (ease - Ease.InSine) % 3;
        var family = ease - member;
        return member switch
        {
            0 => In(family, t, 1),
            1 => 1 - In(family, 1 - t, 1),
            _ => t < 0.5f ? In(family, 2 * t, 1.525f) / 2 : 1 - In(family, 2 - 2 * t, 1.525f) / 2,
        };
    }

    private static float In(Ease family, float t, float swing) => family switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => MathF.Pow(2, 10 * (t - 1)),
        Ease.InCirc => 1 - MathF.Sqrt(1 - t * t),
        Ease.InElastic => MathF.Pow(2, 10 * (t - 1)) * MathF.Cos((t - 1) * MathF.Tau / (0.3f * swing)),
        Ease.InBack => t * t * ((Overshoot * swing + 1) * t - Overshoot * swing),
        _ => 1 - Bounce(1 - t),
    };

    private static float Bounce(float t)
    {
        var (middle, height) = (t * 2.75f) switch
        {
            < 1 => (0f, 0f),
            < 2 => (1.5f, 0.75f),
            < 2.5f => (2.25f, 0.9375f),
            _ => (2.625f, 0.984375f),
        };
        var fall = t * 2.75f - middle;
        return fall * fall + height;
    }
}
