namespace Tidecall.Game.Navigation;

/// <summary>Shown and hidden on its own, beside the screen stack.</summary>
public class SMUIOverlay : SMElement
{
    public UIOverlayDescription DescriptionOfOverlay { get; internal set; } = null!;

    public virtual void OnArgument(object? argument) { }
}
