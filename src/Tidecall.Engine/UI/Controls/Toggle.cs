namespace Tidecall.Engine;

public sealed class Toggle : Control, IClickHandler
{
    private const float FadeTime = 0.2f;

    private bool isOn;

    /// <summary>Lies over the "off" look and fades in while it is on.</summary>
    public Graphic? OnLook { get; init; }

    [Authored]
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;

            SetSilently(value);
            Changed?.Invoke(value);
        }
    }

    public event Action<bool>? Changed;

    /// <summary>Comes with silent changes too, for what shows the value.</summary>
    public event Action? Turned;

    /// <summary>Sets the value without <see cref="Changed"/>.</summary>
    public void SetSilently(bool value)
    {
        if (isOn == value)
            return;

        isOn = value;
        Turned?.Invoke();
        if (OnLook == null || !IsActiveAndEnabled)
            return;

        Tween.KillAllOf(OnLook);
        OnLook.TweenAlpha(isOn ? 1 : 0, FadeTime).SetEase(Ease.OutCubic);
    }

    void IClickHandler.OnClick(PointerEvent pointer) => IsOn ^= IsUsable;

    protected override void OnEnabled()
    {
        if (OnLook == null)
            return;

        Tween.KillAllOf(OnLook);
        OnLook.Alpha = isOn ? 1 : 0;
    }
}
