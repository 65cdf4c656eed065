/*
 * Reads mouse buttons and wheel turns from an X server, and tells which letter a physical key
 * gives in the current layout. Connect opens the display and selects raw button events on the root
 * window. ReadEvents then drains the queue, passing presses, releases and turns to the base class.
 * LetterAt asks the server for the active layout on every call. Dispose closes the connection, so
 * neither method may be called after it.
 */
using System.Runtime.InteropServices;
using static Tidecall.Desktop.X11;

namespace Tidecall.Desktop;

/// <summary>Listens on a connection of its own.</summary>
internal sealed unsafe partial class X11Input : SystemInput
{
    private const string XInput = "libXi.so.6";
    private const int GenericEvent = 35, RawButtonPress = 15, RawButtonRelease = 16, AllMasterDevices = 1, PrimaryButton = 1;

    private readonly nint display;

    private X11Input(nint display) => this.display = display;

    /// <summary>Null where there is no X server with the input extension.</summary>
    public static X11Input? Connect()
    {
        // The library is probed first, since calling into an absent one would throw instead of
        // giving null.
        if (!NativeLibrary.TryLoad(XInput, out _) || XOpenDisplay(0) is not (not 0 and var display))
            return null;

        // Bit n of the mask asks for event type n: bits 15 and 16 give 0x18000, which fits the
        // four bytes announced as the mask's length.
        var (major, minor, bits) = (2, 2, 1 << RawButtonPress | 1 << RawButtonRelease);
        var mask = new EventMask(AllMasterDevices, sizeof(int), (nint)(&bits));
        if (XIQueryVersion(display, &major, &minor) == 0)
            XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
        XFlush(display);
        return new X11Input(display);
    }

    public override void ReadEvents()
    {
        const int MappingNotify = 34;
        // XNextEvent fills a whole event of any type, so the struct is as big as the library's
        // event union, though few of its fields are read.
        var cookie = default(EventCookie);
        // XNextEvent would block on an empty queue, so it is called only while something is
        // pending.
        while (XPending(display) > 0)
        {
            XNextEvent(display, &cookie);
            if (cookie.Type == MappingNotify)
                XRefreshKeyboardMapping(&cookie);
            // Zero from XGetEventData means that no data was attached, so there is nothing to
            // free. After success the loop must reach XFreeEventData.
            if (cookie.Type != GenericEvent || XGetEventData(display, &cookie) == 0)
                continue;

            // The primary button reports both press and release. Other buttons count on the press
            // alone, otherwise one notch of the wheel would turn twice.
            var isPress = cookie.EventType == RawButtonPress;
            if (cookie.Data->Button == PrimaryButton)
                NoteButton(isPress);
            else if (isPress)
                NoteTurn(TurnOf(cookie.Data->Button));

            XFreeEventData(display, &cookie);
        }
    }

    public override void Dispose() => XCloseDisplay(display);

    protected override char LetterAt(int scanCode)
    {
        const int CoreKeyboard = 0x100, FirstKeyCode = 8;
        var state = default(KeyboardState);
        XkbGetState(display, CoreKeyboard, &state);
        // X key codes lie 8 above the scan codes: 16 becomes 24. Level 0 is the letter without
        // Shift.
        return (char)XkbKeycodeToKeysym(display, (byte)(scanCode + FirstKeyCode), state.Group, 0);
    }

    /// <summary>Each notch of the wheel is a press of a button: up, down, left, right.</summary>
    private static Vector2 TurnOf(int button) => button switch
    {
        4 => Vector2.UnitY,
        5 => -Vector2.UnitY,
        6 => Vector2.UnitX,
        7 => -Vector2.UnitX,
        _ => Vector2.Zero,
    };

    [LibraryImport(Library)]
    private static partial int XGetEventData(nint display, EventCookie* cookie);

    [LibraryImport(Library)]
    private static partial void XFreeEventData(nint display, EventCookie* cookie);

    [LibraryImport(Library)]
    private static partial int XRefreshKeyboardMapping(EventCookie* mapping);

    [LibraryImport(Library)]
    private static partial int XkbGetState(nint display, uint device, KeyboardState* state);

    [LibraryImport(Library)]
    private static partial nuint XkbKeycodeToKeysym(nint display, byte keyCode, uint group, uint level);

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

    [StructLayout(LayoutKind.Explicit, Size = 32)]
    private struct KeyboardState
    {
        [FieldOffset(0)] public byte Group;
    }
}
