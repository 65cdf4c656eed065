namespace Tidecall.Game.UI;

/// <summary>
/// A pluggable part of a universal button. It is enabled while the button is, and hears its taps even while it is inactive.
/// </summary>
public abstract class UberUiComponentModule : IData
{
    public bool Enabled { get; private set; }

    protected internal UberUiComponent Parent { get; private set; } = null!;

    public virtual void Enable() => Enabled = true;

    public virtual void Disable() => Enabled = false;

    // Once and for all: the buttons of a scrolling list are switched on and off all the time.
    internal void AttachTo(UberUiComponent parent)
    {
        Parent = parent;
        parent.Tapped += () =>
        {
            if (Enabled)
                HandleTriggerClick();
        };
    }

    protected virtual void HandleTriggerClick() { }

    [Inject]
    protected virtual void Initialize() { }
}
