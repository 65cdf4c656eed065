/*
 * Declares the Xlib calls that Vigil and X11Clipboard share, each on a display that it opens and
 * closes itself.
 */
using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>A connection to the X server beside raylib's.</summary>
internal static unsafe partial class X11
{
    public const string Library = "libX11.so.6";

    [LibraryImport(Library)]
    public static partial nint XOpenDisplay(nint name);

    [LibraryImport(Library)]
    public static partial int XCloseDisplay(nint display);

    [LibraryImport(Library)]
    public static partial nuint XDefaultRootWindow(nint display);

    /// <summary>
    /// Xlib buffers requests, so one that no later read follows needs this to reach the server.
    /// </summary>
    [LibraryImport(Library)]
    public static partial int XFlush(nint display);

    /// <summary>
    /// Check this before XNextEvent, which blocks on an empty queue.
    /// </summary>
    [LibraryImport(Library)]
    public static partial int XPending(nint display);

    /// <param name="next">Has room for 24 longs.</param>
    [LibraryImport(Library)]
    public static partial int XNextEvent(nint display, void* next);
}
