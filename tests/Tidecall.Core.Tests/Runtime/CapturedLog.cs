namespace Tidecall.Core.Tests;

/// <summary>Collects the platform log for the length of a test.</summary>
internal sealed class CapturedLog : IDisposable
{
    private readonly Action<LogLine> previous = PlatformLog.Output;

    public CapturedLog() => PlatformLog.Output = line => Lines.Add($"{line.Kind} {line.Text}");

    public List<string> Lines { get; } = [];

    public void Dispose() => PlatformLog.Output = previous;
}
