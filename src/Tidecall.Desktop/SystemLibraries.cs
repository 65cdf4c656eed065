using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>
/// What the game takes from a Linux desktop. Without X11, raylib would miss a display; without OpenSSL, the runtime would end the
/// program in the middle of the game.
/// </summary>
internal static class SystemLibraries
{
    private static readonly (string Name, string[] Files)[] Needed =
        [("X11", ["libX11.so.6"]), ("OpenSSL", ["libssl.so.3", "libssl.so.1.1"])];

    public static void Check()
    {
        foreach (var (name, files) in OperatingSystem.IsLinux() ? Needed : [])
        {
            if (!Array.Exists(files, file => NativeLibrary.TryLoad(file, out _)))
                throw new StartFailure($"Tidecall needs {name}, which is not installed on this system.");
        }
    }
}
