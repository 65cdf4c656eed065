namespace Tidecall.Game.World;

/// <summary>The settings of a <see cref="Volume"/> that asks for the radial blur. The three strengths count from 0 to 1.</summary>
public sealed class FakeMotionBlurComponent : IData
{
    public float Intensity { get; init => field = Math.Clamp(value, 0, 1); }

    public float DistortionIntensity { get; init => field = Math.Clamp(value, 0, 1); }

    public float BlurIntensity { get; init => field = Math.Clamp(value, 0, 1); }

    /// <summary>From (0, 0) at the picture's lower left to (1, 1).</summary>
    public Vector2 RadialBlurCenter { get; init; } = new(0.5f, 0.5f);
}
