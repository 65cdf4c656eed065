namespace Tidecall.Engine;

/// <summary>
/// Where the window, or a test, reports what the player does. Nothing is lost, however short: the next frame takes it all.
/// </summary>
public sealed class InputQueue
{
    internal List<InputEvent> Events { get; } = [];

    /// <param name="position">Pixels from the window's lower left.</param>
    public void MovePointer(Vector2 position) => Events.Add(new InputEvent(InputKind.PointerMove, position));

    public void PressPointer() => Events.Add(new InputEvent(InputKind.PointerDown));

    public void ReleasePointer() => Events.Add(new InputEvent(InputKind.PointerUp));

    /// <summary>Lets go without a tap, when the window lost the player's attention rather than the finger its button.</summary>
    public void CancelPointer() => Events.Add(new InputEvent(InputKind.PointerCancel));

    /// <param name="notches">Positive y is away from the player, which scrolls towards the top.</param>
    public void TurnWheel(Vector2 notches) => Events.Add(new InputEvent(InputKind.Wheel, notches));

    /// <summary>For a key that is already held this is a repeat, which only text fields heed.</summary>
    public void PressKey(Key key) => Events.Add(new InputEvent(InputKind.KeyDown, Key: key));

    public void ReleaseKey(Key key) => Events.Add(new InputEvent(InputKind.KeyUp, Key: key));

    public void Type(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
            Events.Add(new InputEvent(InputKind.Letter, Letter: letter));
    }
}

internal enum InputKind { PointerMove, PointerDown, PointerUp, PointerCancel, Wheel, KeyDown, KeyUp, Letter }

internal readonly record struct InputEvent(InputKind Kind, Vector2 Value = default, Key Key = Key.None, char Letter = '\0');
