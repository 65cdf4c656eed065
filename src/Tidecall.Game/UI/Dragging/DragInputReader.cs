namespace Tidecall.Game.UI;

/// <summary>Reports the drags on its rectangle, in that rectangle's units.</summary>
public class DragInputReader : Component, IDragHandler
{
    private bool dragging;
    private Vector2 dragPositionStart, lastDragPosition;

    public event Action<Vector2>? OnDragStarted;

    /// <summary>With the way from where the pointer went down, and from the last step.</summary>
    public event Action<Vector2, Vector2>? OnDragOngoing;

    public event Action? OnDragEnded;

    /// <summary>Ways are shares of the rectangle's size.</summary>
    public bool UseRelativePositions { get; init; }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (dragging || Object.GetAbove<UiGroup>() is { Interactable: false })
            return;

        dragging = true;
        (dragPositionStart, lastDragPosition) = (Locate(pointer.PressPosition), Locate(pointer.Position));
        OnDragStarted?.Invoke(Vector2.Zero);
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!dragging)
            return;

        var position = Locate(pointer.Position);
        OnDragOngoing?.Invoke(position - dragPositionStart, position - lastDragPosition);
        lastDragPosition = position;
    }

    public virtual void OnEndDrag(PointerEvent pointer) => Reset();

    /// <summary>Ends a drag in progress.</summary>
    public virtual void Reset()
    {
        if (!dragging)
            return;

        dragging = false;
        OnDragEnded?.Invoke();
    }

    // Switched off, it would never hear of the drag's end.
    protected override void OnDisabled() => Reset();

    private Vector2 Locate(Vector2 pixel) =>
        UiRect.ScreenToLocal(pixel) / (UseRelativePositions ? Vector2.Max(UiRect.Size, Vector2.One) : Vector2.One);
}
