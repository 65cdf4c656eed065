namespace Tidecall.Game.UI;

/// <summary>
/// A pluggable part of a universal button. It is enabled while the button is, and hears its taps even while it is inactive.
/// </summary>
public abstract class UberUiComponentModule : IData
{
    public bool Enabled { get; private set; }

    protected internal UberUiComponent Parent { get; internal set; } = null!;

    public virtual void Enable()
    {
        Enabled = true;
        Parent.Tapped += HandleTriggerClick;
    }

    public virtual void Disable()
    {
        Enabled = false;
        Parent.Tapped -= HandleTriggerClick;
    }

    protected virtual void HandleTriggerClick() { }

    [Inject]
    protected virtual void Initialize() { }
}
