namespace Tidecall.Game.World;

/// <summary>A drag area that feeds two virtual axes with the pointer's movement since the previous drag event.</summary>
public sealed class VirtualInputWidget : Component, IDragHandler
{
    private Vector2 previousPosition;
    private bool isDriven;
    private int dragFrame;

    public string XAxisName { get; init; } = "";

    public string YAxisName { get; init; } = "";

    /// <summary>The movement in pixels that gives a full value of 1; never more than half the area.</summary>
    [Authored]
    public Vector2 HalfAxisRange { get; set; } = new(350, 500);

    /// <summary>Left empty, it is looked for in the loaded scenes.</summary>
    [Authored]
    public VirtualInputManager? VirtualInput { get; set; }

    public void OnBeginDrag(PointerEvent pointer) => previousPosition = pointer.PressPosition;

    public void OnDrag(PointerEvent pointer)
    {
        var value = Vector2.Clamp((pointer.Position - previousPosition) / HalfAxisRange, -Vector2.One, Vector2.One);
        UpdateValue(value.X, value.Y);
        (previousPosition, isDriven, dragFrame) = (pointer.Position, true, Clock.Frame);
    }

    public void OnEndDrag(PointerEvent pointer) => UpdateValue(0, 0);

    public void UpdateValue(float x, float y)
    {
        if (XAxisName.Length > 0)
            VirtualInput?.SetAxis(XAxisName, x);
        if (YAxisName.Length > 0)
            VirtualInput?.SetAxis(YAxisName, y);
    }

    protected override void OnStarted()
    {
        VirtualInput ??= Scenes.Find<VirtualInputManager>();
        HalfAxisRange = Vector2.Min(HalfAxisRange, UiRect.Rect.Size / 2);
    }

    protected override void OnDisabled() => UpdateValue(0, 0);

    // A mouse that is held still sends no further drag event to say so.
    protected override void OnUpdate()
    {
        if (!isDriven || dragFrame == Clock.Frame)
            return;

        isDriven = false;
        UpdateValue(0, 0);
    }
}
