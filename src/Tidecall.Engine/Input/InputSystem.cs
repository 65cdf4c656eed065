namespace Tidecall.Engine;

/// <summary>Takes the queued events once a frame and hands them, in their order, to whatever they concern.</summary>
public sealed class InputSystem
{
    private readonly List<InputEvent> frame = [];
    private readonly PointerRouter router = new();
    private bool isRestOfTap;

    public InputSystem()
    {
        Host.Current.On(Phase.Input, Sample);
        Host.Current.On(Phase.PointerEvents, Dispatch);
    }

    public InputQueue Queue { get; } = new();

    internal Func<string, float> AxisSource { get; set; } = Input.DeviceAxis;

    internal Vector2 PointerPosition { get; private set; } = new(-1);

    internal Vector2 PointerMovement { get; private set; }

    internal Vector2 Wheel { get; private set; }

    internal bool PointerWentDown { get; private set; }

    internal bool PointerWentUp { get; private set; }

    internal bool IsPointerHeld { get; private set; }

    internal HashSet<Key> KeysHeld { get; } = [];

    internal HashSet<Key> KeysDown { get; } = [];

    internal HashSet<Key> KeysUp { get; } = [];

    internal IKeyboardFocus? Focus { get; set; }

    internal List<Collider> Colliders { get; } = [];

    /// <summary>Keys whose press a text field used up: their release is nobody's business either.</summary>
    private HashSet<Key> Swallowed { get; } = [];

    internal bool IsRestOfTap(Vector2 pixel) => router.IsRestOfTap(pixel);

    internal void TakeTap() => router.TakeTap();

    private void Sample()
    {
        frame.Clear();
        frame.AddRange(Queue.Events);
        Queue.Events.Clear();
        KeysDown.Clear();
        KeysUp.Clear();
        (PointerWentDown, PointerWentUp, PointerMovement, Wheel) = (false, false, Vector2.Zero, Vector2.Zero);
    }

    /// <summary>The state moves along with the events, so that a handler sees what held at its moment.</summary>
    private void Dispatch()
    {
        foreach (var input in frame)
            Host.Guard((System: this, Input: input), static call => call.System.Apply(call.Input));

        // What lies under a resting pointer can change too.
        router.Hover(PointerPosition);
    }

    private void Apply(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.PointerMove when input.Value != PointerPosition:
                PointerMovement += input.Value - PointerPosition;
                PointerPosition = input.Value;
                router.Move(PointerPosition);
                break;
            case InputKind.PointerDown when !IsPointerHeld:
                isRestOfTap = IsRestOfTap(PointerPosition);
                IsPointerHeld = true;
                PointerWentDown |= !isRestOfTap;
                Focus?.OnPress(UiSystem.Current.HitTest(PointerPosition)?.Object);
                router.Press(PointerPosition);
                break;
            case InputKind.PointerUp when IsPointerHeld:
                IsPointerHeld = false;
                PointerWentUp |= !isRestOfTap;
                router.Release(PointerPosition);
                break;
            case InputKind.PointerCancel when IsPointerHeld:
                // Still held meanwhile, as when a drag elsewhere takes the pointer away.
                router.Cancel(PointerPosition);
                (IsPointerHeld, PointerWentUp) = (false, true);
                break;
            case InputKind.Wheel:
                Wheel += input.Value;
                router.Turn(PointerPosition, input.Value);
                break;
            case InputKind.KeyDown:
                PressKey(input.Key);
                break;
            case InputKind.KeyUp when !Swallowed.Remove(input.Key) && KeysHeld.Remove(input.Key):
                KeysUp.Add(input.Key);
                break;
            case InputKind.Letter:
                Focus?.OnLetter(input.Letter);
                break;
        }
    }

    private void PressKey(Key key)
    {
        // Escape leaves the field; it must not also act as the back key.
        if (key == Key.Escape && Focus != null && !KeysHeld.Contains(key))
            Swallowed.Add(key);
        if (!Swallowed.Contains(key) && KeysHeld.Add(key))
            KeysDown.Add(key);
        Focus?.OnKey(key);
    }
}

/// <summary>What has the keyboard.</summary>
internal interface IKeyboardFocus
{
    void OnLetter(char letter);

    void OnKey(Key key);

    /// <summary>The pointer went down, on this object or on none.</summary>
    void OnPress(SceneObject? hit);
}
