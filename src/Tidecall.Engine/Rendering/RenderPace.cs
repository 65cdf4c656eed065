namespace Tidecall.Engine;

public readonly record struct RenderQuality(float Scale, bool HasBloom);

/// <summary>
/// Keeps the frame rate by giving up picture quality step by step. A window that waits for the display hides how much time is
/// to spare, so a better step is simply tried after a calm while, and the while doubles each time the try fails.
/// </summary>
public sealed class RenderPace(bool hasGraphicsCard)
{
    private const float Tolerance = 1.15f, Smoothing = 0.03f, LongestFrame = 2.5f;
    private const int FirstPatience = 300, LongestPatience = 36000, PlainStep = 2;

    private static readonly RenderQuality[] ladder =
    [
        new(2, true), new(1.5f, true), new(1, true),
        new(1, false), new(0.85f, false), new(0.75f, false), new(0.6f, false), new(0.5f, false),
    ];

    private readonly int best = hasGraphicsCard ? 0 : PlainStep;
    private int stepsDown, calmFrames, patience = FirstPatience;
    private float load = 1;
    private bool isTrying;

    public static RenderQuality Finest => ladder[0];

    public RenderQuality Quality => ladder[best + stepsDown];

    /// <summary>Takes the time since the last frame and the time that a frame should take.</summary>
    public void Frame(float seconds, float wanted)
    {
        load += (MathF.Min(seconds / wanted, LongestFrame) - load) * Smoothing;
        if (load > Tolerance && best + stepsDown < ladder.Length - 1)
        {
            patience = isTrying ? Math.Min(patience * 2, LongestPatience) : patience;
            Move(1);
        }
        else if (load > Tolerance)
            calmFrames = 0;
        else if (++calmFrames > patience && stepsDown > 0)
            Move(-1);
        else if (calmFrames > FirstPatience)
            isTrying = false;
    }

    private void Move(int steps) => (stepsDown, calmFrames, load, isTrying) = (stepsDown + steps, 0, 1, steps < 0);
}
