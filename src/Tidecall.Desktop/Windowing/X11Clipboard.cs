/*
 * Reads the clipboard through an X connection and a window of its own. Read sends the question and
 * returns a task; Poll has to be called regularly, since only there does the answer arrive and
 * complete that task. TakeAnswer fetches the text from the window property where the other program
 * has put it.
 */
using System.Runtime.InteropServices;
using System.Text;
using static Tidecall.Desktop.X11;

namespace Tidecall.Desktop;

/// <summary>
/// Asks another program for the text that it has copied. Its answer is an event, and nothing waits for it: raylib would hold the frame
/// for as long as that program hangs.
/// </summary>
internal sealed unsafe partial class X11Clipboard : IDisposable
{
    private readonly nint display;
    private readonly nuint window, clipboard, text, answer;
    private TaskCompletionSource<string>? reading;

    private X11Clipboard(nint display)
    {
        this.display = display;
        // Never shown: it exists because a selection's owner needs a window to deliver to.
        window = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
        (clipboard, text, answer) = (Atom("CLIPBOARD"), Atom("UTF8_STRING"), Atom("TIDECALL"));

        nuint Atom(string name) => XInternAtom(display, name, 0);
    }

    /// <summary>Null on other systems.</summary>
    public static X11Clipboard? Connect() =>
        OperatingSystem.IsLinux() && XOpenDisplay(0) is not 0 and var display ? new X11Clipboard(display) : null;

    /// <summary>Empty where there is no text. Who asks again gives up the question before.</summary>
    public Task<string> Read()
    {
        // Whoever still awaits the earlier task sees it cancelled.
        reading?.TrySetCanceled();
        reading = new TaskCompletionSource<string>();
        // Asks the clipboard's owner to store its content as UTF-8 in the property answer of this
        // window; the final 0 stands for the current time.
        XConvertSelection(display, clipboard, text, answer, window, 0);
        XFlush(display);
        return reading.Task;
    }

    public void Poll()
    {
        const int SelectionNotify = 31;
        var next = default(Event);
        while (XPending(display) > 0)
        {
            XNextEvent(display, &next);
            // Property is 0 when nobody owns the clipboard or the owner can't give UTF-8. Code
            // awaiting the task may run right here, inside Poll.
            if (next.Type == SelectionNotify)
                reading?.TrySetResult(next.Property == 0 ? "" : TakeAnswer());
        }
    }

    public void Dispose() => XCloseDisplay(display);

    private string TakeAnswer()
    {
        // Counted in units of four bytes, so at most 4 MiB of text are taken.
        const int Most = 1 << 20;
        // The 1 deletes the property once it is read to its end, and the 0 after it accepts any
        // type, which the next line checks.
        XGetWindowProperty(display, window, answer, 0, Most, 1, 0, out var type, out _, out var length, out _, out var letters);
        var taken = type == text ? Encoding.UTF8.GetString((byte*)letters, (int)length) : "";
        // Xlib allocated the buffer, so Xlib must free it, after the text has been copied out.
        XFree(letters);
        return taken;
    }

    [LibraryImport(Library)]
    private static partial nuint XCreateSimpleWindow(
        nint display, nuint parent, int x, int y, uint width, uint height, uint border, nuint borderColour, nuint colour);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nuint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(Library)]
    private static partial int XConvertSelection(nint display, nuint selection, nuint target, nuint property, nuint window, nuint time);

    [LibraryImport(Library)]
    private static partial int XGetWindowProperty(
        nint display, nuint window, nuint property, nint start, nint length, int removes, nuint wantedType,
        out nuint type, out int format, out nuint count, out nuint left, out nint value);

    [LibraryImport(Library)]
    private static partial int XFree(nint data);

    /// <summary>
    /// Covers the 24 longs of an XEvent, as XNextEvent writes them all. The offsets are those of a
    /// 64-bit system.
    /// </summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(56)] public nuint Property;
    }
}
