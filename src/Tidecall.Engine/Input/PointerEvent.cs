namespace Tidecall.Engine;

/// <summary>Positions are pixels from the window's lower left.</summary>
/// <param name="Delta">Movement since the last event; for the wheel, its notches.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta, Vector2 PressPosition);

/// <summary>
/// "Up" comes to whatever got "down", wherever the pointer is; at once, with the button still held, when a drag begins.
/// </summary>
public interface IPressHandler
{
    void OnPointerDown(PointerEvent pointer);

    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Down and up on the same object, with no drag in between.</summary>
public interface IClickHandler
{
    void OnClick(PointerEvent pointer);
}

/// <summary>The pointer is over this object or one below it, held or not.</summary>
public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent pointer);

    void OnPointerExit(PointerEvent pointer);
}

public interface IDragHandler
{
    /// <summary>It is in flight: a press stops it, and means nothing that lies on it.</summary>
    bool CatchesPress => false;

    /// <summary>As much of this way as it would go along. A press that moves nothing remains a tap.</summary>
    Vector2 Follow(Vector2 way) => way;

    /// <summary>The pointer went down; a drag may follow.</summary>
    void OnPotentialDrag(PointerEvent pointer)
    {
    }

    /// <summary>Its delta is the whole way from the press.</summary>
    void OnBeginDrag(PointerEvent pointer)
    {
    }

    void OnDrag(PointerEvent pointer);

    void OnEndDrag(PointerEvent pointer)
    {
    }
}

public interface IWheelHandler
{
    void OnWheel(PointerEvent pointer);
}
