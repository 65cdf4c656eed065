using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tidecall.Testbed;

/// <summary>An X server that nobody sees.</summary>
public sealed partial class VirtualScreen : IDisposable
{
    private readonly Process server;

    public VirtualScreen(string extraArguments = "")
    {
        try
        {
            // Should this process crash, the server ends by itself a while after its last client.
            var start = new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 1080x1920x24 -nolisten tcp -terminate 900 {extraArguments}");
            start.RedirectStandardOutput = start.RedirectStandardError = true;
            server = Process.Start(start)!;
        }
        catch (Win32Exception)
        {
            throw new StartFailure("There is no display, and Xvfb, which could stand in for one, isn't installed.");
        }

        Display = ":" + (server.StandardOutput.ReadLine() ?? throw new StartFailure("The virtual screen didn't start."));
    }

    public string Display { get; }

    /// <summary>Where this process has no display, makes one for it.</summary>
    public static VirtualScreen? IfNeeded()
    {
        if (!OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            return null;

        var screen = new VirtualScreen();
        screen.ReceiveWindows();
        return screen;
    }

    /// <summary>From now on this process opens its windows here.</summary>
    public void ReceiveWindows() => SetNativeVariable("DISPLAY", Display, 1);

    /// <summary>Asked to end, rather than killed, it takes its socket and lock with it.</summary>
    public void Dispose()
    {
        const int Terminate = 15;
        if (!server.HasExited)
            Signal(server.Id, Terminate);
        server.WaitForExit();
        server.Dispose();
    }

    /// <summary>Native libraries don't see what <see cref="Environment.SetEnvironmentVariable(string, string)"/> sets.</summary>
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetNativeVariable(string name, string value, int overwrite);

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int Signal(int process, int signal);
}
