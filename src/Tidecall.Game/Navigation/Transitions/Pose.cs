namespace Tidecall.Game.Navigation;

/// <summary>How a container stands during a transition. The displacement is in its own widths and heights.</summary>
public readonly record struct Pose(float Alpha, Vector2 Displacement, float Rotation, float Scale)
{
    public static Pose Rest => new(1, Vector2.Zero, 0, 1);

    /// <summary>Where a built-in transition starts from; null for the types that move nothing.</summary>
    internal static Pose? StartOf(TransitionType type, bool isOverlay) => type switch
    {
        TransitionType.Fade => Away(0, 0, alpha: 0),
        TransitionType.FadeFromRight => Away(0.3f, 0, alpha: 0),
        TransitionType.FadeFromLeft => Away(-0.3f, 0, alpha: 0),
        TransitionType.FadeFromTop => Away(0, 0.15f, alpha: 0),
        TransitionType.FadeFromBottom => Away(0, -0.15f, alpha: 0),
        TransitionType.SlideFromRight => Away(1, 0, alpha: 1),
        TransitionType.SlideFromLeft => Away(-1, 0, alpha: 1),
        TransitionType.SlideFromTop => Away(0, 1, alpha: 1),
        TransitionType.SlideFromBottom => Away(0, -1, alpha: 1),
        TransitionType.FadeZoom => Rest with { Alpha = 0, Scale = isOverlay ? 0.85f : 0.55f },
        TransitionType.InverseFadeZoom => Rest with { Alpha = 0, Scale = isOverlay ? 1.15f : 1.4f },
        _ => null,
    };

    internal Pose TowardsRest(float share) =>
        new(float.Lerp(Alpha, 1, share), Displacement * (1 - share), Rotation * (1 - share), float.Lerp(Scale, 1, share));

    private static Pose Away(float x, float y, float alpha) => new(alpha, new Vector2(x, y), 0, 1);
}
