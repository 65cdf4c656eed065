namespace Tidecall.Engine;

/// <summary>Pointer and keyboard as they stand in this frame. The pointer is the mouse with its primary button.</summary>
public static class Input
{
    public static InputQueue Queue => System.Queue;

    /// <summary>Pixels from the window's lower left.</summary>
    public static Vector2 PointerPosition => System.PointerPosition;

    /// <summary>Not for the rest of a double tap or a burst, and nor is its way up.</summary>
    public static bool PointerWentDown => System.PointerWentDown;

    public static bool PointerWentUp => System.PointerWentUp;

    public static bool IsPointerHeld => System.IsPointerHeld;

    public static bool IsPointerOverUi => UiSystem.Current.HitTest(PointerPosition) != null;

    /// <summary>Whether a press here and now would be lost, as the rest of a double tap or a burst.</summary>
    public static bool IsRestOfTap(Vector2 pixel) => System.IsRestOfTap(pixel);

    /// <summary>For whoever acts on a press that no handler got: the rest of a double tap or a burst is lost then, too.</summary>
    public static void TakeTap() => System.TakeTap();

    public static Vector2 Wheel => System.Wheel;

    /// <summary>Whether a text field has the keyboard; shortcuts should keep still then.</summary>
    public static bool IsTyping => System.Focus != null;

    /// <summary>Answers <see cref="Axis"/>; the default is <see cref="DeviceAxis"/>.</summary>
    public static Func<string, float> AxisSource
    {
        get => System.AxisSource;
        set => System.AxisSource = value;
    }

    private static InputSystem System => Host.Current.Get<InputSystem>();

    public static bool WentDown(Key key) => System.KeysDown.Contains(key);

    public static bool IsHeld(Key key) => System.KeysHeld.Contains(key);

    public static bool WasReleased(Key key) => System.KeysUp.Contains(key);

    public static float Axis(string name) => AxisSource(name);

    /// <summary>
    /// "Mouse X" and "Mouse Y" are a tenth of this frame's movement in pixels, "Mouse ScrollWheel" a tenth of the notches.
    /// </summary>
    public static float DeviceAxis(string name) => name switch
    {
        "Mouse X" => System.PointerMovement.X / 10,
        "Mouse Y" => System.PointerMovement.Y / 10,
        "Mouse ScrollWheel" => Wheel.Y / 10,
        _ => 0,
    };
}
