using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Takes the window's events and reports them to the engine.</summary>
internal sealed class InputFeed : IDisposable
{
    private readonly QuickClicks? quickClicks = QuickClicks.Listen();
    private readonly List<KeyboardKey> held = [];
    private bool hadFocus;

    /// <summary>Lets raylib take the window's events.</summary>
    public void Poll(InputQueue queue, Vector2 pixels)
    {
        quickClicks?.ReadEvents();

        // Any question to the X server brings in the events that it has sent; raylib alone can leave them for the next frame.
        Raylib.GetWindowPosition();
        Raylib.PollInputEvents();
        FeedPointer(queue, pixels);
        FeedKeys(queue);
    }

    public void Dispose() => quickClicks?.Dispose();

    private void FeedPointer(InputQueue queue, Vector2 pixels)
    {
        var points = Vector2.Max(new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), Vector2.One);
        var place = Raylib.GetMousePosition() * pixels / points;
        queue.MovePointer(new Vector2(place.X, pixels.Y - place.Y));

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
        var missed = quickClicks?.TakeMissed(isDown || wentUp) ?? 0;
        for (var i = 0; i < missed && Raylib.IsCursorOnScreen(); i++)
        {
            queue.PressPointer();
            queue.ReleasePointer();
        }

        if (Raylib.GetMouseWheelMoveV() is var wheel && wheel != Vector2.Zero)
            queue.TurnWheel(wheel);
    }

    /// <summary>Presses come from raylib's queue, which also has those that were over before the frame was.</summary>
    private void FeedKeys(InputQueue queue)
    {
        foreach (var key in held)
        {
            if (Raylib.IsKeyPressedRepeat(key))
                queue.PressKey((Key)key);
        }

        while ((KeyboardKey)Raylib.GetKeyPressed() is not KeyboardKey.Null and var key)
        {
            if (held.Remove(key))
                queue.ReleaseKey((Key)key);
            held.Add(key);
            queue.PressKey((Key)key);
        }

        while (Raylib.GetCharPressed() is not 0 and var letter)
            queue.Type(char.ConvertFromUtf32(letter));

        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyDown(held[i]))
                continue;

            queue.ReleaseKey((Key)held[i]);
            held.RemoveAt(i);
        }
    }
}
