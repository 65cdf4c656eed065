/*
 * Asks the operating system to keep the screen lit, and keeps the way to take that back as an
 * action. Begin picks the means by platform and wraps the resulting action in a task, which on
 * Linux is still running when Begin returns. Dispose waits for that task without blocking and then
 * runs the action, so a request that is still under way gets undone too.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using static Tidecall.Desktop.X11;

namespace Tidecall.Desktop;

/// <summary>While it lasts, the screen doesn't go dark over a fleet that fights by itself. It ends with the program at the latest.</summary>
internal sealed partial class Vigil : IDisposable
{
    private const string DBus = "libdbus-1.so.3", XScreenSaver = "libXss.so.1";

    /// <summary>
    /// Yields the action that undoes the request, or Nothing where none was made, so End can call
    /// it without a null check.
    /// </summary>
    private readonly Task<Action> begun;

    private Vigil(Task<Action> begun) => this.begun = begun;

    public static Vigil Begin()
    {
        if (OperatingSystem.IsWindows())
            return new Vigil(Task.FromResult(KeepWindowsAwake()));
        if (OperatingSystem.IsMacOS())
            return new Vigil(Task.FromResult(KeepMacAwake()));

        // A desktop that doesn't answer would hold up the game.
        return new Vigil(Task.Run(() => OperatingSystem.IsLinux() ? AskX() + AskDesktop() : Nothing));
    }

    public void Dispose() => End().Forget();

    /// <summary>
    /// On Windows the task is complete from the start, so the action runs on the thread that calls
    /// Dispose. That has to be Begin's thread, because Windows keeps the execution state per
    /// thread.
    /// </summary>
    private async Task End() => (await begun)();

    private static void Nothing()
    {
    }

    private static Action KeepWindowsAwake()
    {
        const uint Lasting = 0x80000000, System = 1, Screen = 2;
        SetThreadExecutionState(Lasting | System | Screen);
        // Lasting alone clears the two other flags; without Lasting, the first call would only
        // have reset the idle timers once.
        return () => SetThreadExecutionState(Lasting);
    }

    private static Action KeepMacAwake()
    {
        // With -w the helper watches this process and quits when it ends, so a crash leaves no
        // helper behind.
        var helper = Process.Start("caffeinate", ["-d", "-i", "-w", $"{Environment.ProcessId}"]);
        return () =>
        {
            helper.Kill();
            helper.Dispose();
        };
    }

    /// <summary>Desktops keep a wish for as long as the connection stands that it came over.</summary>
    private static Action AskDesktop()
    {
        const int SessionBus = 0;
        const string Service = "org.freedesktop.ScreenSaver";
        if (Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is null || !NativeLibrary.TryLoad(DBus, out _))
            return Nothing;

        // A private connection may be closed here, whereas a shared one belongs to libdbus and
        // must not be.
        var bus = dbus_bus_get_private(SessionBus, 0);
        if (bus == 0)
            return Nothing;

        // By default libdbus ends the whole process when a bus connection obtained this way is
        // lost.
        dbus_connection_set_exit_on_disconnect(bus, 0);
        var wish = dbus_message_new_method_call(Service, "/org/freedesktop/ScreenSaver", Service, "Inhibit");
        // Inhibit takes the program's name first and the reason second, so the order of these two
        // calls matters.
        Append(wish, "Tidecall");
        Append(wish, "The fleet is at sea");
        dbus_connection_send(bus, wish, 0);
        // Sending only queues the message. No loop serves this connection, so the flush is what
        // gets it out.
        dbus_connection_flush(bus);
        dbus_message_unref(wish);
        return () =>
        {
            dbus_connection_close(bus);
            dbus_connection_unref(bus);
        };
    }

    private static unsafe void Append(nint message, string text)
    {
        // Room for libdbus's iterator, which the caller provides and which takes 72 bytes on a
        // 64-bit system.
        const int SizeOfPlace = 128;
        var place = stackalloc byte[SizeOfPlace];
        var letters = Marshal.StringToCoTaskMemUTF8(text);
        dbus_message_iter_init_append(message, place);
        // For a string libdbus wants the address of the pointer, not the pointer itself. It copies
        // the text, which can therefore be freed at once.
        dbus_message_iter_append_basic(place, 's', &letters);
        Marshal.FreeCoTaskMem(letters);
    }

    /// <summary>Where there is no desktop, only a window manager, the X server darkens the screen by itself.</summary>
    private static Action AskX()
    {
        if (!NativeLibrary.TryLoad(XScreenSaver, out _) || XOpenDisplay(0) is not (not 0 and var display))
            return Nothing;

        XScreenSaverSuspend(display, 1);
        XFlush(display);
        // The server lifts the suspension when the connection that asked for it closes.
        return () => XCloseDisplay(display);
    }

    [LibraryImport("kernel32")]
    private static partial uint SetThreadExecutionState(uint state);

    [LibraryImport(DBus)]
    private static partial nint dbus_bus_get_private(int kind, nint error);

    [LibraryImport(DBus)]
    private static partial void dbus_connection_set_exit_on_disconnect(nint connection, uint exits);

    [LibraryImport(DBus, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint dbus_message_new_method_call(string service, string path, string contract, string method);

    [LibraryImport(DBus)]
    private static unsafe partial void dbus_message_iter_init_append(nint message, byte* place);

    [LibraryImport(DBus)]
    private static unsafe partial uint dbus_message_iter_append_basic(byte* place, int type, nint* value);

    [LibraryImport(DBus)]
    private static partial uint dbus_connection_send(nint connection, nint message, nint serial);

    [LibraryImport(DBus)]
    private static partial void dbus_connection_flush(nint connection);

    [LibraryImport(DBus)]
    private static partial void dbus_message_unref(nint message);

    [LibraryImport(DBus)]
    private static partial void dbus_connection_close(nint connection);

    [LibraryImport(DBus)]
    private static partial void dbus_connection_unref(nint connection);

    [LibraryImport(XScreenSaver)]
    private static partial void XScreenSaverSuspend(nint display, int isSuspended);
}
