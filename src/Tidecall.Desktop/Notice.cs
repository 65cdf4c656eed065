using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>What the program says in plain words.</summary>
internal static partial class Notice
{
    /// <summary>The dialog programs of Linux desktops. Each takes the text as its last argument.</summary>
    private static readonly string[][] Dialogs = [["zenity", "--error", "--no-markup", "--text"], ["kdialog", "--error"], ["xmessage", "-center"]];

    /// <summary>Tells the player why the game ends. Whoever started it with a double click sees no terminal, so a box says it.</summary>
    public static void Show(string sentence)
    {
        const uint ErrorIcon = 0x10;
        Terminal.Write(sentence, isProblem: true);
        if (OperatingSystem.IsWindows())
            MessageBoxW(0, sentence, "Tidecall", ErrorIcon);
        else if (OperatingSystem.IsLinux() && Console.IsErrorRedirected)
            Array.Exists(Dialogs, dialog => Opens(dialog, sentence));
    }

    private static bool Opens(string[] dialog, string sentence)
    {
        try
        {
            using var box = Process.Start(dialog[0], [.. dialog[1..], sentence]);
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);
}
