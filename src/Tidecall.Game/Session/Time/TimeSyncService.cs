using System.Globalization;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>The server's clock: a local clock plus an offset that is measured again and again and glides to each new value.</summary>
public sealed class TimeSyncService(Logger logger) : ITimeProvider, IDisposable
{
    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(10), PauseBetweenDoubts = TimeSpan.FromSeconds(30);

    private readonly TaskCompletionSource readiness = new();
    private readonly LatestRun lifetime = new(), measuring = new();
    private Tuning tuning = null!;
    private RequestTimeSync request = null!;
    private TimeSpan?[] offsets = [];
    private DateTime nextSequenceStartTime, nextDoubtTime;
    private TimeSpan? calculatedTimeOffset;
    private TimeSpan deviceLeadAtLastRun;
    private TimeLerpAnchor? glide;
    private bool disposed;

    /// <summary>Yields null when the request failed.</summary>
    public delegate Task<SyncRequestResult?> RequestTimeSync(ITimeProvider baseTimeProvider, CancellationToken token);

    public event Action? OnSyncHappened;

    public ITimeProvider BaseTimeProvider { get; set; } = new SystemTimeProvider();

    /// <summary>Completes with the first offset.</summary>
    public Task EnsureReady => readiness.Task;

    private TimeSpan DeviceLead => Clock.UtcNow - BaseTimeProvider.GetTime();

    private bool HasClockJumped => (DeviceLead - deviceLeadAtLastRun).Duration() >= ITimeProvider.Jump;

    /// <summary>Every login calls this: the measuring starts anew, and the offset in force stays until it has a result.</summary>
    public void Init(ITimeProvider baseTimeProvider, Tuning tuning, RequestTimeSync request, CancellationToken token)
    {
        if (disposed)
        {
            logger.LogRelease(LogLevel.Assert, "TimeSyncService is disposed");
            return;
        }

        Stop();
        (BaseTimeProvider, this.tuning, this.request) = (baseTimeProvider, tuning, request);
        offsets = new TimeSpan?[Math.Max(1, tuning.Sequence.Length)];
        nextSequenceStartTime = nextDoubtTime = DateTime.MinValue;
        lifetime.Start(Wait.EveryFrame(CalculateTimeOffsetIfNeeded, token));
    }

    public DateTime GetTime()
    {
        var now = BaseTimeProvider.GetTime();
        if (calculatedTimeOffset is not { } offset)
        {
            Assert.Fail("TimeSyncService is not ready");
            return now;
        }

        return now + (glide is { } anchor && now < anchor.EndBaseTime ? anchor.OffsetAt(now) : offset);
    }

    /// <summary>Measures at once, in place of a run that is under way, and applies the result without a glide.</summary>
    public void ForceRequestTimeSync()
    {
        if (lifetime.IsActive)
            CalculateTimeOffset(lerp: false).Forget();
    }

    /// <summary>
    /// The time can't be right. Measures at once and from scratch, but leaves a run that is under way its time. Whoever doubts again has to wait:
    /// the game server and the host of the time may differ for good.
    /// </summary>
    public void Doubt()
    {
        var now = BaseTimeProvider.GetTime();
        if (now >= nextDoubtTime)
            (nextSequenceStartTime, nextDoubtTime) = (DateTime.MinValue, now + PauseBetweenDoubts);
    }

    public void Dispose()
    {
        disposed = true;
        Stop();
    }

    private static TimeSpan Mean(IEnumerable<TimeSpan> values) => TimeUtils.FromSeconds(values.Average(value => value.TotalSeconds));

    private static TimeSpan MeanWithoutOutliers(TimeSpan[] values, float? cutOff)
    {
        var mean = Mean(values);
        if (cutOff is not { } fraction)
            return mean;

        var deviation = TimeUtils.FromSeconds(Math.Sqrt(values.Average(value => Math.Pow((value - mean).TotalSeconds, 2))));
        var kept = Array.FindAll(values, value => Math.Abs((value - mean).TotalSeconds) <= deviation.TotalSeconds * fraction);
        return kept.Length > 0 ? Mean(kept) : mean;
    }

    private void Stop()
    {
        lifetime.Cancel();
        measuring.Cancel();
    }

    private void CalculateTimeOffsetIfNeeded()
    {
        if (!measuring.IsActive && (HasClockJumped || BaseTimeProvider.GetTime() >= nextSequenceStartTime))
            CalculateTimeOffset(lerp: true).Forget();
    }

    private async Task CalculateTimeOffset(bool lerp)
    {
        using var run = measuring.Start(lifetime.Token);
        var isDoubtful = nextSequenceStartTime == DateTime.MinValue;
        nextSequenceStartTime = BaseTimeProvider.GetTime() + tuning.SequencePeriod;
        if (isDoubtful || HasClockJumped)
            Array.Clear(offsets);
        deviceLeadAtLastRun = DeviceLead;
        await RequestOffsetSequence(run.Token);
        Apply(CalculateMeanOffset(), lerp);
    }

    /// <summary>A failed request leaves its slot with what an earlier sequence measured there.</summary>
    private async Task RequestOffsetSequence(CancellationToken token)
    {
        var answers = new List<SyncRequestResult>();
        for (var i = 0; i < offsets.Length; i++)
        {
            var answer = await request(BaseTimeProvider, token);
            token.ThrowIfCancellationRequested();
            if (answer is not null)
            {
                answers.Add(answer);
                offsets[i] = answer.ServerTime - answer.RequestTime - (tuning.CompensateLatency ? TimeSpan.Zero : answer.HalfRoundTrip);
            }

            var next = BaseTimeProvider.GetTime() + tuning.Sequence.Period;
            await Wait.While(() => BaseTimeProvider.GetTime() <= next, token);
        }

        if (answers.Count == 0 && tuning.SequencePeriod > RetryDelay)
            nextSequenceStartTime = BaseTimeProvider.GetTime() + RetryDelay;
        logger.LogRelease(LogLevel.Log, "Time sync: " + string.Join(",", answers));
    }

    private TimeSpan CalculateMeanOffset()
    {
        var measured = offsets.OfType<TimeSpan>().Order().ToArray();
        if (measured.Length > 0)
        {
            // No latency explains a jump between two answers: one of them is wrong.
            var middle = measured[measured.Length / 2];
            var credible = Array.FindAll(measured, offset => (offset - middle).Duration() < ITimeProvider.Jump);
            return MeanWithoutOutliers(credible, tuning.Sequence.CutOffStandardDeviationFraction);
        }

        logger.LogRelease(LogLevel.Warning, "Time sync: no request was answered, the clock is not synchronised");
        return calculatedTimeOffset ?? TimeSpan.Zero;
    }

    private void Apply(TimeSpan offset, bool lerp)
    {
        glide = null;
        if (calculatedTimeOffset is { } previous && (offset - previous).Duration() < ITimeProvider.Jump)
        {
            var (now, weight) = (BaseTimeProvider.GetTime(), tuning.NewOffsetWeight);
            offset = TimeUtils.FromSeconds(offset.TotalSeconds * weight + previous.TotalSeconds * (1 - weight));
            if (lerp)
                glide = new TimeLerpAnchor(now, now + tuning.LerpDuration, previous, offset);
        }

        calculatedTimeOffset = offset;
        OnSyncHappened?.Invoke();
        readiness.TrySetResult();
    }

    /// <summary>The request and response times are read from the base clock.</summary>
    public sealed record SyncRequestResult(DateTime RequestTime, DateTime ServerTime, DateTime ResponseTime)
    {
        public TimeSpan HalfRoundTrip => TimeUtils.Divide(ResponseTime - RequestTime, 2);

        public override string ToString() => $"\n{Print("req", RequestTime)}, {Print("s", ServerTime)}, {Print("res", ResponseTime)}";

        private string Print(string alias, DateTime time) => string.Create(
            CultureInfo.InvariantCulture, $"{alias}={time:MM/dd/yyyy HH:mm:ss:fff} ({(time - RequestTime).TotalMilliseconds:0})");
    }

    /// <param name="Period">The pause between a response and the next request.</param>
    /// <param name="CutOffStandardDeviationFraction">Offsets farther than this from the mean are left out.</param>
    public sealed record SequenceSettings(int Length, TimeSpan Period, float? CutOffStandardDeviationFraction);

    /// <param name="SequencePeriod">From the start of one sequence to the start of the next.</param>
    /// <param name="NewOffsetWeight">The share of a new measurement against the offset in force.</param>
    public sealed record Tuning(
        SequenceSettings Sequence, TimeSpan SequencePeriod, TimeSpan LerpDuration, float NewOffsetWeight, bool CompensateLatency);

    private readonly record struct TimeLerpAnchor(DateTime StartBaseTime, DateTime EndBaseTime, TimeSpan StartOffset, TimeSpan EndOffset)
    {
        public TimeSpan OffsetAt(DateTime time) =>
            StartOffset + TimeUtils.Multiply(EndOffset - StartOffset, (time - StartBaseTime) / (EndBaseTime - StartBaseTime));
    }
}
