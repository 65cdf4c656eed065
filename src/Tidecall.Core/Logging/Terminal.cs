using System.Collections.Concurrent;

namespace Tidecall.Core;

/// <summary>Takes what the program says to people: a console, or the file that a desktop keeps its text in.</summary>
public static class Terminal
{
    private const int MostWaiting = 1000;

    private static readonly TimeSpan LastWords = TimeSpan.FromSeconds(1);
    private static readonly BlockingCollection<(string Text, bool IsProblem)> Lines = new(MostWaiting);
    private static int unsaid;

    static Terminal()
    {
        new Thread(SayAll) { IsBackground = true, Name = nameof(Terminal) }.Start();
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Finish();
        AppDomain.CurrentDomain.UnhandledException += static (_, _) => Finish();
    }

    /// <summary>
    /// Never fails and never waits: a terminal may be closed or stopped, a disk full, and whoever started the program may read nothing
    /// of what it says. What is too much for them is left out.
    /// </summary>
    public static void Write(string text, bool isProblem = false)
    {
        Interlocked.Increment(ref unsaid);
        if (!Lines.TryAdd((text, isProblem)))
            Interlocked.Decrement(ref unsaid);
    }

    public static void Write(LogLine line) => Write(line.ToString(), line.IsProblem);

    private static void SayAll()
    {
        foreach (var (text, isProblem) in Lines.GetConsumingEnumerable())
        {
            Say(text, isProblem);
            Interlocked.Decrement(ref unsaid);
        }
    }

    private static void Say(string text, bool isProblem)
    {
        try
        {
            // Lines may quote what a server sent, and a terminal obeys escape codes.
            var harmless = string.Concat(text.Where(letter => !char.IsControl(letter) || letter is '\n' or '\t'));
            (isProblem ? Console.Error : Console.Out).WriteLine(harmless);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
        }
    }

    private static void Finish() => SpinWait.SpinUntil(() => Volatile.Read(ref unsaid) == 0, LastWords);
}
