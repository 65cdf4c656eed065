namespace Tidecall.Bench;

/// <summary>
/// How much is done for a figure. With TIDECALL_TRIAL set it is next to nothing: the figures are worthless then, but they show that
/// every measurement still runs to its end.
/// </summary>
public static class Workload
{
    private static readonly bool IsTrial = Environment.GetEnvironmentVariable("TIDECALL_TRIAL") is not null;

    public static int Of(int times) => IsTrial ? 1 : times;

    /// <summary>Whether this frame is drawn, where one in so many is.</summary>
    public static bool IsDrawn(int oneIn) => Clock.Frame % (IsTrial ? Math.Max(oneIn, 8) : oneIn) == 0;
}
