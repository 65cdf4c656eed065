namespace Tidecall.Engine;

/// <summary>What ties a host to the machine it runs on.</summary>
public sealed record HostOptions
{
    /// <summary>Where preferences and caches are kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>Where the built content lies.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The device's clock. Without one, the date starts at <see cref="StartTime"/> and moves with the frames.</summary>
    public TimeProvider? DeviceClock { get; init; }

    public DateTime StartTime { get; init; } = new(2030, 6, 1, 12, 0, 0, DateTimeKind.Utc);

    public IReadOnlyList<string> Arguments { get; init; } = [];
}
