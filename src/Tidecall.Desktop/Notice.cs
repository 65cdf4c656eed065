using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>What the program says in plain words.</summary>
internal static partial class Notice
{
    /// <summary>Takes the dialog program that a Linux desktop has. It outlives the game, so it must not hold the game's output open.</summary>
    private const string Box = """
        exec > /dev/null 2>&1
        command -v zenity && exec zenity --error --no-markup --text "$0"
        command -v kdialog && exec kdialog --error "$0"
        exec xmessage -center "$0"
        """;

    /// <summary>Tells the player why the game ends. Whoever started it with a double click sees no terminal, so a box says it.</summary>
    public static void Show(string sentence)
    {
        const uint ErrorIcon = 0x10;
        Terminal.Write(sentence, isProblem: true);
        if (OperatingSystem.IsWindows())
            MessageBoxW(0, sentence, "Tidecall", ErrorIcon);
        else if (OperatingSystem.IsLinux() && Console.IsErrorRedirected)
            Process.Start("/bin/sh", ["-c", Box, sentence]).Dispose();
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);
}
