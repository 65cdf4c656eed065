/*
 * Measures frame rates from a history of frame times on the real clock and writes them, with
 * memory use, as coloured values into two labels. OnUpdate records each frame, but ShowRates and
 * ShowMemory run only once UpdatePeriod has passed. Both build their line in the shared text
 * buffer through Append, so each clears the buffer first. ShowRates also trims the history to what
 * its longest window needs.
 */
using System.Globalization;
using System.Text;

namespace Tidecall.Game.DevTools;

public readonly record struct ValueToColor(float Threshold, Color Color);

/// <summary>A rate over at least <see cref="TicksCount"/> frames and at least <see cref="Duration"/> seconds.</summary>
public sealed class FpsMeterEntry : IData
{
    public int TicksCount { get; init; }

    public float Duration { get; init; }

    public ValueToColor[] Colors { get; init; } = [new(5, Color.Hex(0xFF5353)), new(30, Color.Hex(0xE7A34B)), new(55, Color.Hex(0x6DFF76))];
}

public sealed class RamMeterEntry : IData
{
    public string MetricName { get; init; } = "";

    public ValueToColor[] Colors { get; init; } = [new(0, Color.White)];
}

/// <summary>Frame rates over several windows in one label, and megabytes in use in another.</summary>
public sealed class FpsMeter : Component
{
    private const string TotalMemory = "Total Used Memory", ManagedMemory = "GC Used Memory";
    private const long BytesInMegabyte = 1 << 20;

    // Oldest first.
    private readonly List<FrameInfo> frames = [];
    private readonly StringBuilder text = new();
    private double nextUpdateTime = -1;

    public FpsMeterEntry[] FpsMetrics { get; init; } =
        [new() { Duration = 1 }, new() { TicksCount = 120 }, new() { TicksCount = 30 }, new() { TicksCount = 5 }];

    public RamMeterEntry[] RamMetrics { get; init; } =
    [
        new() { MetricName = TotalMemory },
        new() { MetricName = ManagedMemory },
        new() { MetricName = "Video Used Memory" },
        new() { MetricName = "Texture Memory" },
    ];

    public string FpsFormat { get; init; } = "00";

    public string RamFormat { get; init; } = "00";

    public string ValuesDivider { get; init; } = "|";

    public float UpdatePeriod { get; init; } = 0.2f;

    public Label FpsText { get; init; } = null!;

    public Label RamText { get; init; } = null!;

    protected override void OnUpdate()
    {
        // The engine's steps are capped; only the real clock tells how long a stalled frame took.
        var now = Clock.Seconds(TimeBase.Real);
        // A frame starts where the one before ended, so the history has no gaps; only the first
        // takes its start from the engine's delta.
        frames.Add(new FrameInfo(frames.Count > 0 ? frames[^1].EndTime : now - Clock.UnscaledDeltaTime, now));
        if (now <= nextUpdateTime)
            return;

        ShowRates(now);
        ShowMemory();
        nextUpdateTime = now + UpdatePeriod;
    }

    private static long? BytesOf(string counter) => counter switch
    {
        TotalMemory => Device.Current.BytesInUse,
        ManagedMemory => Device.Current.ManagedBytesInUse,
        _ => null,
    };

    private void ShowRates(double now)
    {
        text.Clear();
        var most = 0;
        foreach (var entry in FpsMetrics)
        {
            var count = 0;
            // Walks back from the newest frame until both minimums are met or the history runs
            // out. With Duration 1 and steady frames of 20 ms that takes about 50 frames over 1 s,
            // giving 50.
            while (count < frames.Count && (count < entry.TicksCount || frames[^(count + 1)].EndTime > now - entry.Duration))
                count++;
            var span = count > 0 ? now - frames[^count].StartTime : 0;
            Append(span > 0 ? count / span : 0, FpsFormat, entry.Colors);
            most = Math.Max(most, count);
        }

        // One frame beyond the longest window stays, so even without FpsMetrics the next frame
        // finds an EndTime to start from.
        frames.RemoveRange(0, Math.Max(frames.Count - most - 1, 0));
        FpsText.Text = text.ToString();
    }

    private void ShowMemory()
    {
        text.Clear();
        // The division is between whole numbers and drops the fraction; a counter unknown to
        // BytesOf stays null and shows as "-".
        foreach (var entry in RamMetrics)
            Append(BytesOf(entry.MetricName) / BytesInMegabyte, RamFormat, entry.Colors);
        RamText.Text = text.ToString();
    }

    private void Append(double? value, string format, ValueToColor[] colors)
    {
        ValueToColor? reached = null;
        foreach (var step in colors)
        {
            // Takes the highest Threshold not above the value, so colors may come in any order.
            // With the default FPS colours, 42 gives the step at 30, and 3 reaches none and gets
            // no tag.
            if (step.Threshold <= (value ?? 0) && !(reached?.Threshold >= step.Threshold))
                reached = step;
        }

        text.Append(text.Length > 0 ? ValuesDivider : "").Append(reached?.Color.ColorToColorTag());
        text.Append(value?.ToString(format, CultureInfo.InvariantCulture) ?? "-").Append(reached is null ? "" : "</color>");
    }

    private readonly record struct FrameInfo(double StartTime, double EndTime);
}
