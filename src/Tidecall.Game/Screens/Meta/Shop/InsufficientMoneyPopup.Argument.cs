/*
 * Tells the shortage popup what is lacking; the button tag may be left out.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

public sealed partial class InsufficientMoneyPopup
{
    public sealed record Argument(StackableInventoryItem NeededItem, Action? OnClaimClicked, string MessageTag, string? ButtonTag = null);
}
