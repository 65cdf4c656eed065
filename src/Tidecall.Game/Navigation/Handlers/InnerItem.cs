namespace Tidecall.Game.Navigation;

/// <summary>What a handler keeps of one element.</summary>
internal sealed record InnerItem(SMElement Element, SceneObject Container)
{
    /// <summary>What transitions move: the container, or a popup's foreground.</summary>
    public UiGroup? Body { get; init; }

    public UiGroup? Backdrop { get; init; }

    /// <summary>Set for light waiting: only this is switched, and the element stays active.</summary>
    public Canvas? Switch { get; init; }

    public void SetShown(bool shown)
    {
        if (Switch is null)
            Container.Active = shown;
        else
            Switch.Enabled = shown;
    }
}
