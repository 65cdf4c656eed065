namespace Tidecall.Game.Navigation;

public sealed class UIOverlayDescription() : ItemDescription(MessageReceiverOption.ForegroundOnly)
{
    public SMUIOverlay OverlayTemplate { get; init; } = null!;

    /// <summary>Empty for the main overlay handler.</summary>
    public string OverlayHandlerIdentifier { get; init; } = "";

    /// <summary>False lets every tap pass through, its own buttons' too.</summary>
    public bool BlocksRaycasts { get; init; }
}
