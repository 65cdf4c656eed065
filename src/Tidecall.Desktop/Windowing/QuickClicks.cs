using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>
/// Raylib tells only how the mouse button stands after a frame, so a click that begins and ends within one is lost: common
/// with touchpads and slow frames. On X11 this listens to the button's events on a connection of its own and finds those clicks.
/// </summary>
internal sealed unsafe partial class QuickClicks : IDisposable
{
    private const string X11 = "libX11.so.6", XInput = "libXi.so.6";
    private const int GenericEvent = 35, RawButtonPress = 15, RawButtonRelease = 16, AllMasterDevices = 1, PrimaryButton = 1;

    private readonly nint display;
    private int completed;
    private bool isPressUnseen;

    private QuickClicks(nint display) => this.display = display;

    /// <summary>Null where there is no X server with the input extension.</summary>
    public static QuickClicks? Listen()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad(XInput, out _) || XOpenDisplay(0) is not (not 0 and var display))
            return null;

        var (major, minor, bits) = (2, 2, 1 << RawButtonPress | 1 << RawButtonRelease);
        var mask = new EventMask(AllMasterDevices, sizeof(int), (nint)(&bits));
        if (XIQueryVersion(display, &major, &minor) == 0)
            XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
        XFlush(display);
        return new QuickClicks(display);
    }

    /// <summary>Call right before raylib polls, so that it has seen at least as much.</summary>
    public void ReadEvents()
    {
        var cookie = default(EventCookie);
        while (XPending(display) > 0)
        {
            XNextEvent(display, &cookie);
            if (cookie.Type != GenericEvent || XGetEventData(display, &cookie) == 0)
                continue;

            if (cookie.Data->Button == PrimaryButton)
            {
                completed += cookie.EventType == RawButtonRelease && isPressUnseen ? 1 : 0;
                isPressUnseen = cookie.EventType == RawButtonPress;
            }

            XFreeEventData(display, &cookie);
        }
    }

    /// <summary>How many whole clicks since the last call raylib has missed.</summary>
    public int TakeMissed(bool raylibSawTheButton)
    {
        var missed = raylibSawTheButton ? 0 : completed;
        isPressUnseen &= !raylibSawTheButton;
        completed = 0;
        return missed;
    }

    public void Dispose() => XCloseDisplay(display);

    [LibraryImport(X11)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(X11)]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport(X11)]
    private static partial nuint XDefaultRootWindow(nint display);

    [LibraryImport(X11)]
    private static partial int XFlush(nint display);

    [LibraryImport(X11)]
    private static partial int XPending(nint display);

    [LibraryImport(X11)]
    private static partial int XNextEvent(nint display, EventCookie* next);

    [LibraryImport(X11)]
    private static partial int XGetEventData(nint display, EventCookie* cookie);

    [LibraryImport(X11)]
    private static partial void XFreeEventData(nint display, EventCookie* cookie);

    [LibraryImport(XInput)]
    private static partial int XIQueryVersion(nint display, int* major, int* minor);

    [LibraryImport(XInput)]
    private static partial int XISelectEvents(nint display, nuint window, EventMask* masks, int count);

    private readonly record struct EventMask(int Device, int Length, nint Bits);

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct EventCookie
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(36)] public int EventType;
        [FieldOffset(48)] public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawEvent
    {
        [FieldOffset(56)] public int Button;
    }
}
