/*
 * Adds an on/off state to a press-and-release button. The base's click and long-press callbacks go
 * to Answer, which calls Activate or Deactivate if the gesture is the one set for the present
 * state.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>A button that a click or a long press switches on and off.</summary>
public class PressReleaseToggleButton : PressReleaseButton
{
    public enum ToggleEvent { LongClick, Click }

    public event Action? OnActivation, OnDeactivation;

    public ToggleEvent ActivateEvent { get; init; }

    public ToggleEvent DeactivateEvent { get; init; }

    /// <summary>Whether the player may switch it on. Taking that away switches it off.</summary>
    [Authored]
    public bool ToggleAvailable
    {
        get;
        set
        {
            field = value;
            if (!value)
                Deactivate();
        }
    } = true;

    /// <summary>
    /// Changes before the hook and the event, in that order, so both already read the new state.
    /// </summary>
    public bool IsToggleOn { get; private set; }

    /// <summary>
    /// Does not look at ToggleAvailable; only the player's gestures are held to it.
    /// </summary>
    public void Activate()
    {
        if (IsToggleOn)
            return;

        IsToggleOn = true;
        OnActivationActivated();
        OnActivation?.Invoke();
    }

    public void Deactivate()
    {
        if (!IsToggleOn)
            return;

        IsToggleOn = false;
        OnDeactivationActivated();
        OnDeactivation?.Invoke();
    }

    protected virtual void OnActivationActivated() { }

    protected virtual void OnDeactivationActivated() { }

    protected override void OnClickActivated() => Answer(ToggleEvent.Click);

    protected override void OnLongPressedActivated() => Answer(ToggleEvent.LongClick);

    private void Answer(ToggleEvent gesture)
    {
        // One gesture switches at most once: with Click set for both, a click that switches off
        // does not switch on again.
        if (IsToggleOn && gesture == DeactivateEvent)
            Deactivate();
        else if (!IsToggleOn && gesture == ActivateEvent && ToggleAvailable)
            Activate();
    }
}
