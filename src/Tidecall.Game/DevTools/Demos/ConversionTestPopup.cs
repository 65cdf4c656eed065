/*
 * Sends a click on the close button to HandleBackPressed, the handler that the popup has from its
 * base.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

/// <summary>A popup that does nothing but close.</summary>
public sealed class ConversionTestPopup : StandardFlowPopup
{
    public PressReleaseButton CloseButton { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        CloseButton.OnClick += HandleBackPressed;
    }
}
