namespace Tidecall.Engine;

/// <summary>Something the player operates. It needs a graphic that takes taps on or below its object.</summary>
public abstract class Control : Component, IPressHandler, IHoverHandler
{
    private bool isHeld;

    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            isHeld &= value;
            StateChanged?.Invoke();
        }
    } = true;

    /// <summary>Interactable, and not locked by a group.</summary>
    public bool IsUsable => Interactable && UiGroup.Allows(Object);

    public bool IsHovered { get; private set; }

    public bool IsPressed => isHeld && IsHovered;

    /// <summary>For whatever shows <see cref="Interactable"/>, <see cref="IsHovered"/> or <see cref="IsPressed"/>.</summary>
    public event Action? StateChanged;

    public virtual void OnPointerDown(PointerEvent pointer) => SetState(IsUsable, true);

    public virtual void OnPointerUp(PointerEvent pointer) => SetState(false, IsHovered);

    public void OnPointerEnter(PointerEvent pointer) => SetState(isHeld, true);

    public void OnPointerExit(PointerEvent pointer) => SetState(isHeld, false);

    protected override void OnDisabled() => SetState(false, false);

    private void SetState(bool held, bool hovered)
    {
        if ((held, hovered) == (isHeld, IsHovered))
            return;

        (isHeld, IsHovered) = (held, hovered);
        StateChanged?.Invoke();
    }
}
