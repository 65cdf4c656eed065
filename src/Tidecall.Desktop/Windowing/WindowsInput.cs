/*
 * Hooks the message queue of the thread that constructs it, so that has to be the thread on which
 * raylib polls. OnMessage then runs during the poll and passes buttons and wheel turns to the base
 * class, which sets them against what raylib saw.
 */
using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>Looks at each message of the window as raylib takes it.</summary>
internal sealed unsafe partial class WindowsInput : SystemInput
{
    private const string User = "user32";

    /// <summary>
    /// The unmanaged callback must be static and finds its instance here.
    /// </summary>
    private static WindowsInput? current;

    private readonly nint hook;

    public WindowsInput()
    {
        const int TakenMessages = 3;
        current = this;
        hook = SetWindowsHookExW(TakenMessages, &OnMessage, 0, GetCurrentThreadId());
    }

    public override void Dispose()
    {
        UnhookWindowsHookEx(hook);
        current = null;
    }

    protected override char LetterAt(int scanCode)
    {
        const uint ScanCodeToKey = 1, KeyToLetter = 2;
        // On a French keyboard scan code 16 gives A. A key without a letter gives 0, and the cast
        // drops the high bit that marks a dead key.
        return (char)MapVirtualKeyW(MapVirtualKeyW((uint)scanCode, ScanCodeToKey), KeyToLetter);
    }

    [UnmanagedCallersOnly]
    private static nint OnMessage(int code, nint isTaken, Message* message)
    {
        const uint ButtonDown = 0x201, ButtonUp = 0x202, Wheel = 0x20A, SidewaysWheel = 0x20E;
        const float Notch = 120;
        // A message that is only peeked at stays in the queue and would be counted twice.
        if (code >= 0 && isTaken != 0)
        {
            // The upper half is signed: 0xFF88 is -120, one notch back.
            var notches = (short)(message->First >> 16) / Notch;
            if (message->Kind is ButtonDown or ButtonUp)
                current?.NoteButton(isPress: message->Kind == ButtonDown);
            else if (message->Kind is Wheel or SidewaysWheel)
                current?.NoteTurn(message->Kind == Wheel ? Vector2.UnitY * notches : -Vector2.UnitX * notches);
        }

        return CallNextHookEx(0, code, isTaken, (nint)message);
    }

    [LibraryImport(User)]
    private static partial nint SetWindowsHookExW(int kind, delegate* unmanaged<int, nint, Message*, nint> hook, nint module, uint thread);

    [LibraryImport(User)]
    private static partial nint CallNextHookEx(nint hook, int code, nint first, nint second);

    [LibraryImport(User)]
    private static partial int UnhookWindowsHookEx(nint hook);

    [LibraryImport(User)]
    private static partial uint MapVirtualKeyW(uint code, uint kind);

    [LibraryImport("kernel32")]
    private static partial uint GetCurrentThreadId();

    /// <summary>
    /// Matches the layout of the Windows MSG structure, so the order and types of the fields must
    /// stay.
    /// </summary>
    private readonly record struct Message(nint Window, uint Kind, nint First, nint Second, uint Time, int X, int Y);
}
