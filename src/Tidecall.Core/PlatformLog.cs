using System.Diagnostics;

namespace Tidecall.Core;

public enum LogKind { Error, Assert, Warning, Log, Exception }

/// <summary>What a line tells of where it was written: nothing, the methods, or also files and lines.</summary>
public enum StackTraceMode { None, ScriptOnly, Full }

/// <param name="Cause">The failure that the line tells of.</param>
public sealed record LogLine(LogKind Kind, string Text, string StackTrace, object? Context, Exception? Cause = null)
{
    public bool IsProblem => Kind is LogKind.Error or LogKind.Assert or LogKind.Exception;

    public override string ToString() => StackTrace.Length == 0 ? $"[{Kind}] {Text}" : $"[{Kind}] {Text}\n{StackTrace}";
}

/// <summary>The log beneath every logger. Any thread may write to it.</summary>
public static class PlatformLog
{
    private static readonly StackTraceMode[] Modes = new StackTraceMode[Enum.GetValues<LogKind>().Length];

    /// <summary>Where lines go. The engine's host puts itself here and hands them on on the main thread.</summary>
    public static Action<LogLine> Output { get; set; } = Terminal.Write;

    public static void SetStackTraceMode(LogKind kind, StackTraceMode mode) => Modes[(int)kind] = mode;

    public static void Write(LogKind kind, string text, object? context = null, Exception? cause = null)
    {
        var mode = Modes[(int)kind];
        var stack = mode == StackTraceMode.None ? "" : new StackTrace(1, fNeedFileInfo: mode == StackTraceMode.Full).ToString();
        Output(new LogLine(kind, text, stack, context, cause));
    }

    public static void Info(string text, object? context = null) => Write(LogKind.Log, text, context);

    public static void Warning(string text, object? context = null) => Write(LogKind.Warning, text, context);

    public static void Error(string text, object? context = null, Exception? cause = null) => Write(LogKind.Error, text, context, cause);

    public static void Exception(Exception failure, object? context = null)
    {
        var stack = failure.InnerException is null ? failure.StackTrace : $"{failure.StackTrace}\nCaused by {failure.InnerException}";
        Output(new LogLine(LogKind.Exception, $"{failure.GetType().Name}: {failure.Message}", stack ?? "", context, failure));
    }
}
