using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Takes the window's events and reports them to the engine.</summary>
internal sealed class InputFeed : IDisposable
{
    private readonly SystemInput? system = SystemInput.Open();
    private readonly Dictionary<KeyboardKey, Key> held = [];
    private (InputQueue Queue, Vector2 Place) told;
    private bool hadFocus;

    /// <summary>Lets raylib take the window's events.</summary>
    public void Poll(InputQueue queue, Vector2 pixels)
    {
        system?.ReadEvents();

        // Any question to the X server brings in the events that it has sent; raylib alone can leave them for the next frame.
        Raylib.GetWindowPosition();
        Raylib.PollInputEvents();
        FeedPointer(queue, pixels);
        FeedKeys(queue);
    }

    public void Dispose() => system?.Dispose();

    private void FeedPointer(InputQueue queue, Vector2 pixels)
    {
        var points = Vector2.Max(new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), Vector2.One);
        var place = Raylib.GetMousePosition() * pixels / points;
        place.Y = pixels.Y - place.Y;

        // While the mouse rests, a scene that taps by itself has the pointer.
        if (told != (queue, place))
            queue.MovePointer(place);
        told = (queue, place);

        bool isDown = Raylib.IsMouseButtonDown(MouseButton.Left), wentUp = Raylib.IsMouseButtonReleased(MouseButton.Left);
        if (Raylib.IsMouseButtonPressed(MouseButton.Left))
            queue.PressPointer();

        // A window that loses the focus is told that the button went up, which nobody did.
        var hasFocus = Raylib.IsWindowFocused();
        if (hadFocus && !hasFocus)
            queue.CancelPointer();
        else if (wentUp)
            queue.ReleasePointer();
        hadFocus = hasFocus;

        // The listener hears clicks anywhere on the screen.
        var missed = system?.TakeMissed(isDown || wentUp) ?? 0;
        for (var i = 0; i < missed && Raylib.IsCursorOnScreen(); i++)
        {
            queue.PressPointer();
            queue.ReleasePointer();
        }

        var wheel = Raylib.GetMouseWheelMoveV();
        wheel = system?.TakeTurn(wheel) ?? wheel;
        if (wheel != Vector2.Zero)
            queue.TurnWheel(wheel);
    }

    /// <summary>
    /// Presses come from raylib's queue, which also has those that were over before the frame was. Letters have a queue of their own:
    /// each is taken with its key, or Enter would overtake the end of a name in a long frame.
    /// </summary>
    private void FeedKeys(InputQueue queue)
    {
        foreach (var (place, key) in held)
        {
            if (Raylib.IsKeyPressedRepeat(place))
                queue.PressKey(key);
        }

        while ((KeyboardKey)Raylib.GetKeyPressed() is not KeyboardKey.Null and var place)
        {
            if (held.Remove(place, out var key))
                queue.ReleaseKey(key);
            held[place] = system?.Meaning(place) ?? (Key)place;
            queue.PressKey(held[place]);
            if (Writes(place))
                FeedLetter(queue);
        }

        while (FeedLetter(queue))
        {
        }

        foreach (var (place, key) in held)
        {
            if (Raylib.IsKeyDown(place))
                continue;

            queue.ReleaseKey(key);
            held.Remove(place);
        }
    }

    private static bool Writes(KeyboardKey place) =>
        place is < KeyboardKey.Escape or (>= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual and not KeyboardKey.KpEnter);

    private static bool FeedLetter(InputQueue queue)
    {
        var letter = Raylib.GetCharPressed();
        if (letter != 0)
            queue.Type(char.ConvertFromUtf32(letter));
        return letter != 0;
    }
}
