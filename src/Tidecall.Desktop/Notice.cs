using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>What the program says in plain words.</summary>
internal static partial class Notice
{
    /// <summary>Tells the player why the game ends. On Windows it has no console, so a box says it.</summary>
    public static void Show(string sentence)
    {
        const uint ErrorIcon = 0x10;
        Print(Console.Error, sentence);
        if (OperatingSystem.IsWindows())
            MessageBoxW(0, sentence, "Tidecall", ErrorIcon);
    }

    /// <summary>Lines may quote what a server sent, and a terminal obeys escape codes.</summary>
    public static void Print(TextWriter terminal, string text) =>
        terminal.WriteLine(string.Concat(text.Where(letter => !char.IsControl(letter) || letter is '\n' or '\t')));

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);
}
