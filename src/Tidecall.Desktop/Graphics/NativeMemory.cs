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

    /// <summary>
    /// Before anything large is made. Linux's C library otherwise keeps a heap for each thread, and puts ever larger pictures among the
    /// small things, from where they can't be returned.
    /// </summary>
    public static void UseFewHeaps()
    {
        const int LargestOnHeap = -3, MostHeaps = -8;
        if (!OperatingSystem.IsLinux())
            return;

        try
        {
            Set(LargestOnHeap, 256 * 1024);
            Set(MostHeaps, 2);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have no such settings.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
