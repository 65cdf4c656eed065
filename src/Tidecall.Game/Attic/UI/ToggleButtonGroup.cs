/*
 * Keeps subscribed toggle buttons exclusive by answering each click with Select, which switches
 * one on and the others off.
 */
namespace Tidecall.Game.Attic;

/// <summary>Toggle buttons of which a click leaves exactly one on.</summary>
public sealed class ToggleButtonGroup
{
    /// <summary>
    /// Holds each handler, since Unsubscribe needs the same delegate. The order is that of
    /// subscription, which Select(int) counts by.
    /// </summary>
    private readonly OrderedDictionary<PressReleaseToggleButton, Action> buttons = [];

    public void Subscribe(PressReleaseToggleButton button)
    {
        if (buttons.TryAdd(button, () => Select(button)))
            button.OnClick += buttons[button];
    }

    public void Unsubscribe(PressReleaseToggleButton button)
    {
        if (buttons.Remove(button, out var select))
            button.OnClick -= select;
    }

    /// <summary>
    /// A button outside the group is not switched on, yet all those in it go off.
    /// </summary>
    public void Select(PressReleaseToggleButton selected)
    {
        foreach (var button in buttons.Keys)
        {
            if (button == selected)
                button.Activate();
            else
                button.Deactivate();
        }
    }

    public void Select(int index)
    {
        if (index >= 0 && index < buttons.Count)
            Select(buttons.GetAt(index).Key);
        else
            PlatformLog.Info($"Cannot select index outside range! {index}/{buttons.Count}");
    }
}
