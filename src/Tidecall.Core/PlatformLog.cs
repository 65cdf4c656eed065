namespace Tidecall.Core;

public enum LogKind { Error, Assert, Warning, Log, Exception }

public sealed record LogLine(LogKind Kind, string Text, string StackTrace, object? Context)
{
    public bool IsProblem => Kind is LogKind.Error or LogKind.Assert or LogKind.Exception;

    public override string ToString() => StackTrace.Length == 0 ? $"[{Kind}] {Text}" : $"[{Kind}] {Text}\n{StackTrace}";
}

/// <summary>The log beneath every logger. Any thread may write to it.</summary>
public static class PlatformLog
{
    /// <summary>Where lines go. The engine's host puts itself here and hands them on on the main thread.</summary>
    public static Action<LogLine> Output { get; set; } = Console.WriteLine;

    public static void Write(LogKind kind, string text, object? context = null) => Output(new LogLine(kind, text, "", context));

    public static void Info(string text, object? context = null) => Write(LogKind.Log, text, context);

    public static void Warning(string text, object? context = null) => Write(LogKind.Warning, text, context);

    public static void Error(string text, object? context = null) => Write(LogKind.Error, text, context);

    public static void Exception(Exception failure, object? context = null)
    {
        var stack = failure.InnerException is null ? failure.StackTrace : $"{failure.StackTrace}\nCaused by {failure.InnerException}";
        Output(new LogLine(LogKind.Exception, $"{failure.GetType().Name}: {failure.Message}", stack ?? "", context));
    }
}
