namespace Tidecall.Game.UI;

/// <summary>A scroll view that hands drags along the axis of the enclosing scroll view over to that.</summary>
public class NestedScrollRect : ScrollView
{
    private ScrollView? parentScroll;
    private bool draggingParent;

    public event Action? OnBeginScrollDrag, OnEndScrollDrag;

    /// <summary>A drag of this view itself is in progress.</summary>
    public bool IsDragging => IsDragged;

    public override bool CatchesPress => base.CatchesPress || parentScroll?.CatchesPress == true;

    public override Vector2 Follow(Vector2 way) => IsForParent(Vector2.Abs(way)) ? parentScroll!.Follow(way) : base.Follow(way);

    public override void OnPotentialDrag(PointerEvent pointer)
    {
        base.OnPotentialDrag(pointer);
        parentScroll?.OnPotentialDrag(pointer);
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        draggingParent = IsForParent(Vector2.Abs(pointer.Delta));
        if (draggingParent)
        {
            parentScroll!.OnBeginDrag(pointer);
            return;
        }

        base.OnBeginDrag(pointer);
        OnBeginScrollDrag?.Invoke();
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (draggingParent)
            parentScroll!.OnDrag(pointer);
        else
            base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        if (draggingParent)
        {
            draggingParent = false;
            parentScroll!.OnEndDrag(pointer);
            return;
        }

        base.OnEndDrag(pointer);
        OnEndScrollDrag?.Invoke();
    }

    protected override void OnStarted() => parentScroll = Object.Parent?.GetAbove<ScrollView>(onlyEnabled: true);

    private bool IsForParent(Vector2 way) => parentScroll switch
    {
        null => false,
        { Horizontal: true, Vertical: false } => way.X > way.Y,
        { Horizontal: false, Vertical: true } => way.X < way.Y,
        _ => true,
    };
}
