/*
 * Shows a shortage under a fixed title and leaves the remedy to the caller: confirming buys
 * nothing by itself, it only runs the callback, if there is one.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

public sealed class InsufficientMoneyPopup : ShortagePopup<InsufficientMoneyPopup.Argument>
{
    protected override void Fill(Argument argument) =>
        ShowTexts("InsufficientMoneyPopup_Text_Title", argument.MessageTag, argument.ButtonTag);

    protected override void Confirm(Argument argument) => argument.OnClaimClicked?.Invoke();

    /// <param name="ButtonTag">Without one there is no button.</param>
    public sealed record Argument(StackableInventoryItem NeededItem, Action? OnClaimClicked, string MessageTag, string? ButtonTag = null)
        : IShortage;
}
