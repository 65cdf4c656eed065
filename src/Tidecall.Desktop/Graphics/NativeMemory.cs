using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

internal static partial class NativeMemory
{
    /// <summary>Linux's C library keeps what is freed. After a hundred pictures were decoded, that is far more than it will need.</summary>
    public static void ReturnUnused()
    {
        if (!OperatingSystem.IsLinux())
            return;

        try
        {
            Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries return it by themselves.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
