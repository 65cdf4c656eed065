using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>
/// What the window system knows of mouse and keyboard and raylib doesn't tell. Of the mouse button raylib tells only how it stands
/// after a frame, so a click that begins and ends within one is lost: common with touchpads and slow frames. Of the wheel it tells the
/// last turn of a frame alone. Of a key it tells the place, which bears another letter on a French keyboard.
/// </summary>
internal abstract class SystemInput : IDisposable
{
    /// <summary>The keys as an American keyboard has them, each row with the scan code of its first.</summary>
    private static readonly (int ScanCode, string Keys)[] Rows = [(16, "QWERTYUIOP[]"), (30, "ASDFGHJKL;'"), (44, "ZXCVBNM,./")];

    private int completed;
    private bool isPressUnseen;
    private Vector2 turned;

    /// <summary>Null on a system that can't be asked.</summary>
    public static SystemInput? Open() =>
        OperatingSystem.IsWindows() ? new WindowsInput() : OperatingSystem.IsLinux() ? X11Input.Connect() : null;

    /// <summary>Call right before raylib polls, so that it has seen at least as much.</summary>
    public virtual void ReadEvents()
    {
    }

    /// <summary>How many whole clicks since the last call raylib has missed.</summary>
    public int TakeMissed(bool raylibSawTheButton)
    {
        var missed = raylibSawTheButton ? 0 : completed;
        isPressUnseen &= !raylibSawTheButton;
        completed = 0;
        return missed;
    }

    /// <summary>How far the wheel was turned since the last call, when raylib has seen it turn at all.</summary>
    public Vector2 TakeTurn(Vector2 seenByRaylib)
    {
        var whole = seenByRaylib == Vector2.Zero || turned == Vector2.Zero ? seenByRaylib : turned;
        turned = Vector2.Zero;
        return whole;
    }

    /// <summary>The key with the letter that the player sees on it. Where that is no Latin one, the place decides.</summary>
    public Key Meaning(KeyboardKey place)
    {
        var (scanCode, keys) = Array.Find(Rows, row => row.Keys?.Contains((char)place) == true);
        if (keys is null)
            return (Key)place;

        var letter = char.ToUpperInvariant(LetterAt(scanCode + keys.IndexOf((char)place)));
        return letter is > ' ' and <= '~' && Enum.IsDefined((Key)letter) ? (Key)letter : (Key)place;
    }

    public abstract void Dispose();

    /// <summary>What the key types without shift, in the player's layout.</summary>
    protected abstract char LetterAt(int scanCode);

    protected void NoteButton(bool isPress)
    {
        completed += !isPress && isPressUnseen ? 1 : 0;
        isPressUnseen = isPress;
    }

    protected void NoteTurn(Vector2 notches) => turned += notches;
}
