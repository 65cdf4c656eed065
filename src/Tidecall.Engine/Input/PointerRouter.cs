namespace Tidecall.Engine;

/// <summary>Turns the pointer's moves and presses into events for the nearest handlers on or above what it hits.</summary>
internal sealed class PointerRouter
{
    private const double DoubleTapSeconds = 0.6, BurstSeconds = 3;

    private readonly List<SceneObject> hovered = [];
    private SceneObject? pressed, clicked, dragged, hoveredCollider, pressedCollider;
    private Vector2 last, pressPosition, lastTap;
    private float slack;
    private bool isDragging, isTap;
    private double lastTapEnd = double.NegativeInfinity, lastRelease = double.NegativeInfinity, lastRest = double.NegativeInfinity;
    private int tapped, presses;

    /// <summary>How many pixels a tap may slip: under a finger, on a touchpad, by a trembling hand.</summary>
    private static float Slip => Math.Max(24, Device.Current.ScreenSize.Y * 0.02f);

    /// <summary>
    /// A tap belongs to what the player saw when he decided to tap, and the first half of a double tap has changed that: a card has opened, a
    /// price has risen, a switch has turned. So a double tap is one tap, and a burst of them too, until the player has had time to see what has
    /// opened. Whoever goes on tapping the same thing means it: from the third on, all taps count.
    /// </summary>
    public bool IsRestOfTap(Vector2 position) =>
        (Follows(lastTapEnd, position) || (Follows(lastRest, position) && Clock.Seconds(TimeBase.Real) - lastTapEnd <= BurstSeconds))
        && (presses < 2 || TargetAt(position) != tapped);

    /// <summary>The last press had an effect, though it may have hit nothing. It may be over already.</summary>
    public void TakeTap() => (isTap, lastTap, lastTapEnd) = (true, pressPosition, Clock.Seconds(TimeBase.Real));

    public void Hover(Vector2 position)
    {
        position = Steady(position);
        var pointer = At(position);
        var hit = Hit(position);
        for (var i = hovered.Count - 1; i >= 0; i--)
        {
            var item = hovered[i];
            if (IsOnOrBelow(hit, item))
                continue;

            hovered.RemoveAt(i);
            Send<IHoverHandler>(item, pointer, static (handler, e) => handler.OnPointerExit(e));
        }

        for (var item = Nearest<IHoverHandler>(hit); item != null; item = Nearest<IHoverHandler>(item.Parent))
        {
            if (hovered.Contains(item))
                continue;

            hovered.Add(item);
            Send<IHoverHandler>(item, pointer, static (handler, e) => handler.OnPointerEnter(e));
        }

        var collider = Collider.At(position)?.Object;
        if (collider == hoveredCollider)
            return;

        Send<IHoverHandler>(hoveredCollider, pointer, static (handler, e) => handler.OnPointerExit(e));
        Send<IHoverHandler>(hoveredCollider = collider, pointer, static (handler, e) => handler.OnPointerEnter(e));
    }

    public void Press(Vector2 position)
    {
        last = pressPosition = position;
        Hover(position);
        var pointer = At(position);
        var hit = Hit(position);
        pressed = Nearest<IPressHandler>(hit);
        dragged = Nearest<IDragHandler>(hit);

        // A control inside a clickable row keeps its taps to itself.
        clicked = Nearest<IClickHandler>(hit);
        if (pressed != clicked && IsOnOrBelow(pressed, clicked))
            clicked = null;
        else if (pressed != clicked && IsOnOrBelow(clicked, pressed))
            pressed = null;

        var (isRest, target) = (IsRestOfTap(position), TargetAt(position));
        if (target == tapped && Follows(lastRelease, position))
            presses++;
        else if (!isRest)
            (tapped, presses) = (target, 1);

        if (isRest)
            lastRest = Clock.Seconds(TimeBase.Real);

        if (isRest || dragged?.Components.OfType<IDragHandler>().Any(handler => handler.CatchesPress) == true)
            pressed = clicked = null;

        // Where nothing else is pressed, a drag follows at once. The rest of a double tap slips as far as the first half.
        slack = !isRest && clicked == null && (pressed == null || pressed == dragged) ? 1 : Slip;
        pressedCollider = isRest ? null : hoveredCollider;
        isTap = (clicked ?? pressed ?? pressedCollider) != null;
        Send<IPressHandler>(pressed, pointer, static (handler, e) => handler.OnPointerDown(e));
        Send<IDragHandler>(dragged, pointer, static (handler, e) => handler.OnPotentialDrag(e));
        Send<IPressHandler>(pressedCollider, pointer, static (handler, e) => handler.OnPointerDown(e));
    }

    public void Move(Vector2 position)
    {
        position = Steady(position);
        Hover(position);
        var pointer = At(position);
        last = position;
        if (dragged == null)
            return;

        if (!isDragging)
        {
            var way = position - pressPosition;
            if (!dragged.Components.OfType<IDragHandler>().Any(handler => handler.Follow(way).Length() >= slack))
                return;

            (isDragging, slack) = (true, 0);
            Send<IDragHandler>(dragged, pointer with { Delta = way }, static (handler, e) => handler.OnBeginDrag(e));
            (clicked, isTap) = (null, false);
            Lift(ref pressed, pointer);
        }

        Send<IDragHandler>(dragged, pointer, static (handler, e) => handler.OnDrag(e));
    }

    public void Release(Vector2 position)
    {
        position = Steady(position);
        var pointer = At(position);
        var click = clicked == Nearest<IClickHandler>(Hit(position)) ? clicked : null;
        var drag = isDragging ? dragged : null;
        (clicked, dragged, isDragging, slack) = (null, null, false, 0);
        lastRelease = Clock.Seconds(TimeBase.Real);
        if (isTap)
            (lastTap, lastTapEnd, isTap) = (position, lastRelease, false);

        Lift(ref pressed, pointer);
        Send<IClickHandler>(click, pointer, static (handler, e) => handler.OnClick(e));
        Send<IDragHandler>(drag, pointer, static (handler, e) => handler.OnEndDrag(e));
        Lift(ref pressedCollider, pointer);
    }

    public void Cancel(Vector2 position)
    {
        clicked = null;
        Release(position);
    }

    public void Turn(Vector2 position, Vector2 notches) =>
        Send<IWheelHandler>(
            Nearest<IWheelHandler>(Hit(position)), At(position) with { Delta = notches }, static (handler, e) => handler.OnWheel(e));

    /// <summary>A held pointer rests where it went down until it has gone further than a tap slips.</summary>
    private Vector2 Steady(Vector2 position) => Vector2.Distance(position, pressPosition) < slack ? pressPosition : position;

    /// <summary>The id of what a tap would act on, or 0.</summary>
    private static int TargetAt(Vector2 position) =>
        (Nearest<IPressHandler>(Hit(position)) ?? Nearest<IClickHandler>(Hit(position)) ?? Collider.At(position)?.Object)?.Id ?? 0;

    private bool Follows(double end, Vector2 position) =>
        Clock.Seconds(TimeBase.Real) - end <= DoubleTapSeconds && Vector2.Distance(position, lastTap) < 2 * Slip;

    private static void Lift(ref SceneObject? holder, PointerEvent pointer)
    {
        var item = holder;
        holder = null;
        Send<IPressHandler>(item, pointer, static (handler, e) => handler.OnPointerUp(e));
    }

    private static SceneObject? Hit(Vector2 position) => UiSystem.Current.HitTest(position)?.Object;

    private static SceneObject? Nearest<T>(SceneObject? item)
    {
        for (; item != null; item = item.Parent)
        {
            foreach (var component in item.ComponentSpan)
            {
                if (component is T && component.IsActiveAndEnabled)
                    return item;
            }
        }

        return null;
    }

    private static bool IsOnOrBelow(SceneObject? item, SceneObject? ancestor) =>
        item != null && ancestor != null && item.IsAtOrBelow(ancestor);

    private static void Send<T>(SceneObject? item, PointerEvent pointer, Action<T, PointerEvent> tell)
    {
        // By index: a handler may add components or destroy the object.
        for (var i = 0; item.Exists() && i < item.Components.Count; i++)
        {
            if (item.Components[i] is T handler and Component { IsActiveAndEnabled: true })
                Host.Guard((handler, pointer, tell), static call => call.tell(call.handler, call.pointer));
        }
    }

    private PointerEvent At(Vector2 position) => new(position, position - last, pressPosition);
}
