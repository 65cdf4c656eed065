namespace Tidecall.Core;

/// <summary>Takes what the program says to people: a console, or the file that a desktop keeps its text in.</summary>
public static class Terminal
{
    /// <summary>Never fails: a terminal may be closed, and a disk full.</summary>
    public static void Write(string text, bool isProblem = false)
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

    public static void Write(LogLine line) => Write(line.ToString(), line.IsProblem);
}
