using System.Collections;

namespace Tidecall.Game.UI;

/// <summary>Turns the pointer's down, enter, exit and up into press, release, click and long press.</summary>
public class PressReleaseObject : Component
{
    private const float NoLongPress = -1;

    private bool wasPressed, activatedLongPress;
    private Routine? longPressTimer;

    public event Action? OnPressed, OnReleased, OnClick, OnLongPressed;

    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            if (!value)
                Abandon();
        }
    } = true;

    /// <summary>A held pointer that left presses again when it comes back.</summary>
    public bool SupportsGoBackWhileClicking { get; init; }

    public bool SupportsLongPress { get; init; }

    public float LongPressDuration { get; init; } = 0.5f;

    public bool AutoReleaseAfterLongPress { get; init; }

    public bool IsPressed { get; private set; }

    /// <summary>Whether something above it keeps it from being tapped.</summary>
    protected virtual bool IsLocked => false;

    /// <summary>The game time at which the pending long press fires; -1 without one.</summary>
    protected float NextLongPressTime { get; private set; } = NoLongPress;

    /// <summary>What a tap does, for code that has no pointer.</summary>
    public void Click()
    {
        if (!Interactable || IsLocked)
            return;

        OnClickActivated();
        OnClick?.Invoke();
    }

    protected virtual void OnPressStart() { }

    protected virtual void OnReleaseStart(bool willBeClick) { }

    protected virtual void OnClickActivated() { }

    protected virtual void OnLongPressedActivated() { }

    // A disabled object never hears of the pointer going up.
    protected override void OnDisabled() => Abandon();

    protected void PointerDown()
    {
        if (!Interactable)
            return;

        wasPressed = true;
        if (SupportsLongPress)
        {
            StopTimer();
            activatedLongPress = false;
            NextLongPressTime = Clock.Time + LongPressDuration;
            longPressTimer = StartRoutine(AwaitLongPress());
        }

        Press();
    }

    protected void PointerEnter()
    {
        if (Interactable && wasPressed && !IsPressed && SupportsGoBackWhileClicking)
            Press();
    }

    protected void PointerExit()
    {
        if (IsPressed)
            Release(willBeClick: false);
    }

    protected void PointerUp(bool doClick)
    {
        wasPressed = false;
        if (!IsPressed)
            return;

        var willBeClick = !SupportsLongPress || !activatedLongPress;
        Release(willBeClick);
        if (willBeClick && doClick)
            Click();
    }

    private void Press()
    {
        IsPressed = true;
        OnPressed?.Invoke();
        OnPressStart();
    }

    private void Release(bool willBeClick)
    {
        StopTimer();
        IsPressed = false;
        OnReleased?.Invoke();
        OnReleaseStart(willBeClick);
    }

    private void Abandon()
    {
        wasPressed = false;
        PointerExit();
    }

    private void StopTimer()
    {
        longPressTimer?.Stop();
        (longPressTimer, NextLongPressTime) = (null, NoLongPress);
    }

    private IEnumerator AwaitLongPress()
    {
        do
            yield return null;
        while (Clock.Time < NextLongPressTime);

        (longPressTimer, NextLongPressTime, activatedLongPress) = (null, NoLongPress, true);
        OnLongPressedActivated();
        OnLongPressed?.Invoke();
        if (AutoReleaseAfterLongPress)
            PointerExit();
    }
}
