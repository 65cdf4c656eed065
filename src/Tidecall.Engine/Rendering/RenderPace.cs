namespace Tidecall.Engine;

/// <param name="SoftensEdges">Blurs along edges, the cheap stand-in for a larger scale.</param>
public readonly record struct RenderQuality(float Scale, bool HasBloom, bool SoftensEdges = false);

/// <summary>
/// Keeps the frame rate by giving up picture quality step by step. A window that waits for the display hides how much time is
/// to spare, so a better step is simply tried after a calm while. The while doubles each time the try fails, up to a minute,
/// and is short again once a try holds.
/// </summary>
public sealed class RenderPace
{
    private const float Tolerance = 1.15f, Smoothing = 0.03f, LongestFrame = 2.5f;
    private const int FirstPatience = 120, LongestPatience = 3600, SoftwareStep = 2;

    private static readonly RenderQuality[] SeaLadder =
    [
        new(2, true), new(1.5f, true), new(1, true, SoftensEdges: true), new(1, false, SoftensEdges: true),
        new(1, false), new(0.85f, false), new(0.75f, false), new(0.6f, false), new(0.5f, false),
    ];

    private static readonly RenderQuality[] CloseUpLadder = [new(2, true), new(1.5f, true), new(1, false, SoftensEdges: true)];

    private readonly RenderQuality[] ladder;
    private int stepsDown, calmFrames, patience = FirstPatience;
    private float load = 1;
    private bool isTrying;

    private RenderPace(RenderQuality[] ladder, int stepsDown = 0) => (this.ladder, this.stepsDown) = (ladder, stepsDown);

    public static RenderQuality Finest => SeaLadder[0];

    public RenderQuality Quality => ladder[stepsDown];

    /// <summary>Only a graphics card draws a whole window at more than its size, or starts with bloom.</summary>
    public static RenderPace ForTheSea(bool hasGraphicsCard) =>
        hasGraphicsCard ? new(SeaLadder) : new(SeaLadder[SoftwareStep..], stepsDown: 1);

    /// <summary>
    /// The figures on pages are few and large: they start smooth on any renderer, and never get coarser than 1. A software renderer
    /// would stall over making a target of twice their size.
    /// </summary>
    public static RenderPace ForCloseUps(bool hasGraphicsCard) => new(hasGraphicsCard ? CloseUpLadder : CloseUpLadder[1..]);

    /// <summary>Takes the time since the last frame and the time that a frame should take.</summary>
    public void Frame(float seconds, float wanted)
    {
        load += (MathF.Min(seconds / wanted, LongestFrame) - load) * Smoothing;
        if (load > Tolerance)
        {
            calmFrames = 0;
            if (stepsDown == ladder.Length - 1)
                return;

            patience = isTrying ? Math.Min(patience * 2, LongestPatience) : patience;
            Move(1);
            return;
        }

        if (++calmFrames > FirstPatience && isTrying)
            (isTrying, patience) = (false, FirstPatience);
        if (calmFrames > patience && stepsDown > 0)
            Move(-1);
    }

    private void Move(int steps) => (stepsDown, calmFrames, load, isTrying) = (stepsDown + steps, 0, 1, steps < 0);
}
