/*
 * Holds what the shortage popups share: keeping the argument, showing texts, watching the
 * inventory and guarding the confirm button. Subclasses fill the popup in Fill and offer their
 * remedy in Confirm. Each inventory change compares the stock with the needed quantity and closes
 * the popup once there is enough. Confirming closes it too, but runs the remedy only if the
 * shortage still exists.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

public interface IShortage
{
    /// <summary>With the quantity that is needed.</summary>
    StackableInventoryItem NeededItem { get; }
}

/// <summary>Tells the player that something is lacking, with at most one way to get more. It goes when the shortage does.</summary>
public abstract class ShortagePopup<TArgument> : StandardFlowPopup, IMessageReceiver<Message.State.InventoryChanged>
    where TArgument : class, IShortage
{
    [Inject] private ILocalizationService localization = null!;
    [Inject] private InventoryService inventory = null!;
    [Inject] private Logger logger = null!;
    private TArgument? args;

    public UberUiComponent ConfirmButton { get; init; } = null!;

    public Label TitleText { get; init; } = null!;

    public Label MessageText { get; init; } = null!;

    public Label ButtonText { get; init; } = null!;

    /// <summary>
    /// Needing 100, a player with 99 is lacking and one with exactly 100 isn't. Without an argument
    /// nothing counts as lacking, so the next inventory change closes the popup.
    /// </summary>
    private bool IsLacking => args?.NeededItem is { } needed && inventory.GetQuantity(needed.ModelId) < needed.Quantity;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        ConfirmButton.OnClick += HandleConfirmClicked;
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        // On a return, a missing argument is expected and the kept one is used again. Going
        // forward it is logged, and an earlier argument, if any, still fills the popup.
        if (argument is TArgument expected)
            args = expected;
        else if (goingForward)
            logger.LogRelease(LogLevel.Warning, $"{GetType().Name}: Unexpected argument '{argument}'");

        if (args is not null)
            Fill(args);
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        if (!IsLacking)
            HandleBackPressed();
        return MessageAction.Ignored;
    }

    /// <summary>
    /// Can run several times for one popup, so it should set values and not add to them.
    /// </summary>
    protected abstract void Fill(TArgument argument);

    /// <summary>The popup is closing already, so whatever this opens comes after it.</summary>
    protected abstract void Confirm(TArgument argument);

    protected void ShowTexts(string titleTag, string messageTag, string? buttonTag)
    {
        TitleText.Text = localization.GetTranslation(titleTag);
        MessageText.Text = localization.GetTranslation(messageTag);
        // Set on each call, because the popup may have hidden the button for an earlier argument.
        ConfirmButton.Object.Active = !string.IsNullOrEmpty(buttonTag);
        if (!string.IsNullOrEmpty(buttonTag))
            ButtonText.Text = localization.GetTranslation(buttonTag);
    }

    private void HandleConfirmClicked()
    {
        HandleBackPressed();
        // Checked again at the click, so nothing is bought for a need that has been met. It also
        // guarantees that args isn't null.
        if (IsLacking)
            Confirm(args!);
    }
}
