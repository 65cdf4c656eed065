namespace Tidecall.Game.UI;

/// <summary>Lets the graphic on its object glow up and down, turn, or both, for as long as it is shown.</summary>
public sealed class Pulse : Component
{
    private Graphic? graphic;
    private float time;

    /// <summary>Seconds from the lowest alpha to the highest and back.</summary>
    public float Period { get; init; } = 0.8f;

    public float LowAlpha { get; init; } = 0.5f;

    public float HighAlpha { get; init; } = 1;

    /// <summary>Clockwise.</summary>
    public float DegreesPerSecond { get; init; }

    protected override void OnEnabled() => (graphic, time) = (Object.Get<Graphic>(), 0);

    protected override void OnUpdate()
    {
        time = (time + Clock.UnscaledDeltaTime) % Period;
        if (LowAlpha != HighAlpha)
            graphic?.Alpha = float.Lerp(LowAlpha, HighAlpha, (1 - MathF.Cos(time / Period * MathF.Tau)) / 2);
        if (DegreesPerSecond != 0)
            Object.LocalEuler -= new Vector3(0, 0, DegreesPerSecond * Clock.UnscaledDeltaTime);
    }
}
