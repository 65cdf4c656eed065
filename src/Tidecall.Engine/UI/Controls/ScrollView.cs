namespace Tidecall.Engine;

/// <summary>Moves its content inside its viewport by drag, inertia and wheel; pulled beyond an end, the content springs back.</summary>
public class ScrollView : Component, IDragHandler, IWheelHandler
{
    private const float SpringRate = 14, WheelRate = 18, RestSpeed = 1, RestDistance = 0.1f;

    /// <summary>Slower than this, a player takes the content for standing still.</summary>
    private const float FlightSpeed = 100;

    private Vector2 dragStart, contentStart, lastPosition, wheelRest;
    private (Vector2 Position, Vector2 Range) announced = (new Vector2(float.NaN), default);

    public UiRect Content { get; init; } = null!;

    /// <summary>The content's parent.</summary>
    public UiRect Viewport { get; init; } = null!;

    [Authored]
    public bool Horizontal { get; set; }

    [Authored]
    public bool Vertical { get; set; } = true;

    [Authored]
    public bool HasInertia { get; set; } = true;

    /// <summary>The share of the speed that is left after a second.</summary>
    public float Deceleration { get; init; } = 0.135f;

    /// <summary>False stops the content dead at its ends.</summary>
    public bool IsElastic { get; init; } = true;

    /// <summary>Units for a notch of the wheel.</summary>
    public float WheelStep { get; init; } = 160;

    /// <summary>Of the content, in units a second.</summary>
    public Vector2 Velocity { get; set; }

    public bool IsDragged { get; private set; }

    public virtual bool CatchesPress => Velocity.Length() + wheelRest.Length() * WheelRate > FlightSpeed;

    /// <summary>x: 0 shows the left end, 1 the right. y: 1 shows the top, 0 the bottom. Content that fits is at (0, 1).</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set => (HorizontalPosition, VerticalPosition) = (value.X, value.Y);
    }

    public float HorizontalPosition
    {
        get => Range.X > 0 ? Travel.X / Range.X : 0;
        set => Jump(Axis.Horizontal, value);
    }

    public float VerticalPosition
    {
        get => Range.Y > 0 ? 1 - Travel.Y / Range.Y : 1;
        set => Jump(Axis.Vertical, 1 - value);
    }

    /// <summary>By how much the content is larger than the viewport.</summary>
    public Vector2 Range => Vector2.Max(ContentArea.Size - Viewport.Size, Vector2.Zero);

    /// <summary>With the normalised position, in the late update after it has changed, whoever changed it.</summary>
    public event Action<Vector2>? Scrolled;

    private Vector2 Freedom => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    private Rect ContentArea
    {
        get
        {
            var scale = Content.LocalScale.AsVector2();
            return new Rect(Content.LocalPosition.AsVector2() + Content.Rect.Min * scale, Content.Size * scale);
        }
    }

    /// <summary>How much of the content is hidden to the left of the viewport and above it.</summary>
    private Vector2 Travel => new(Viewport.Rect.Min.X - ContentArea.Min.X, ContentArea.Max.Y - Viewport.Rect.Max.Y);

    /// <summary>The move that would bring the content back between its ends.</summary>
    private Vector2 Overshoot => (Travel - Vector2.Clamp(Travel, Vector2.Zero, Range)) * new Vector2(1, -1) * Freedom;

    public void Stop() => Velocity = wheelRest = Vector2.Zero;

    public virtual Vector2 Follow(Vector2 way) => new(Range.X > 0 ? way.X * Freedom.X : 0, Range.Y > 0 ? way.Y * Freedom.Y : 0);

    public virtual void OnPotentialDrag(PointerEvent pointer) => Stop();

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        IsDragged = true;
        dragStart = Viewport.ScreenToLocal(pointer.Position);
        contentStart = lastPosition = Content.AnchoredPosition;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!IsDragged)
            return;

        Content.AnchoredPosition = contentStart + (Viewport.ScreenToLocal(pointer.Position) - dragStart) * Freedom;
        var back = Overshoot;
        var size = Vector2.Max(Viewport.Size, Vector2.One);
        var give = IsElastic ? back * size / (Vector2.Abs(back) + 2 * size) : Vector2.Zero;
        Content.AnchoredPosition += back - give;
    }

    public virtual void OnEndDrag(PointerEvent pointer) => IsDragged = false;

    public virtual void OnWheel(PointerEvent pointer)
    {
        var notches = pointer.Delta;
        Velocity = Vector2.Zero;
        wheelRest += new Vector2(Vertical ? notches.X : notches.X + notches.Y, -notches.Y) * Freedom * WheelStep;
    }

    protected override void OnDisabled()
    {
        IsDragged = false;
        Stop();
    }

    protected internal override void OnLateUpdate()
    {
        var time = Clock.UnscaledDeltaTime;
        if (time > 0 && IsDragged)
            Velocity =
                HasInertia ? Vector2.Lerp(Velocity, (Content.AnchoredPosition - lastPosition) / time, Share(20, time)) : Vector2.Zero;
        else if (time > 0)
            Coast(time);

        lastPosition = Content.AnchoredPosition;
        if (announced == (lastPosition, Range))
            return;

        announced = (lastPosition, Range);
        Scrolled?.Invoke(NormalizedPosition);
    }

    private static float Share(float rate, float time) => 1 - MathF.Exp(-rate * time);

    private void Coast(float time)
    {
        if (wheelRest != Vector2.Zero)
        {
            var step = wheelRest.Length() < RestDistance ? wheelRest : wheelRest * Share(WheelRate, time);
            Content.AnchoredPosition += step;
            wheelRest = Overshoot == Vector2.Zero ? wheelRest - step : Vector2.Zero;
            Content.AnchoredPosition += Overshoot;
        }

        var velocity = HasInertia ? Velocity * Freedom * MathF.Pow(Deceleration, time) : Vector2.Zero;
        if (velocity != Vector2.Zero)
            Content.AnchoredPosition += velocity * time;

        var back = Overshoot;
        for (var i = 0; i < 2; i++)
        {
            if (Math.Abs(back[i]) < RestDistance / 100)
                back[i] = 0;
            if (back[i] != 0)
                velocity[i] *= IsElastic ? 1 - Share(2 * SpringRate, time) : 0;
            if (IsElastic && Math.Abs(back[i]) > RestDistance)
                back[i] *= Share(SpringRate, time);
            if (Math.Abs(velocity[i]) < RestSpeed)
                velocity[i] = 0;
        }

        Velocity = velocity;
        if (back != Vector2.Zero)
            Content.AnchoredPosition += back;
    }

    private void Jump(Axis axis, float share)
    {
        // Those who fill a list and scroll it in one go mean the list as it is about to be.
        if (Content.Get<LayoutGroup>() is { NeedsRebuild: true })
            Layout.Rebuild(Content);

        var i = (int)axis;
        var (move, velocity) = (Vector2.Zero, Velocity);
        move[i] = (Travel[i] - share * Range[i]) * (axis == Axis.Horizontal ? 1 : -1);
        velocity[i] = wheelRest[i] = 0;
        Velocity = velocity;
        Content.AnchoredPosition += move;
    }
}
