/*
 * Presents the two purchases of a promotion and decides what follows when the popup is left. A tap
 * on a panel closes it without a question and starts the purchase; a failed purchase opens it
 * again. The back button and a tap outside both close it and then ask for confirmation, and only
 * the choice to go back reopens the offer. The offer travels inside the choices and the calls, so
 * reopening doesn't depend on what the popup holds by then.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Two offers side by side. Whoever leaves without buying is asked once whether they mean it.</summary>
public sealed class PromoTriggerPopup : StandardFlowPopup
{
    [Inject] private ILocalizationService localization = null!;
    [Inject] private PromoTriggerService promotions = null!;
    [Inject] private ShopService shopService = null!;
    [Inject] private Logger logger = null!;
    /// <summary>
    /// Outlives a return without an argument, and is replaced only by another valid one.
    /// </summary>
    private Argument? args;

    public Label TitleText { get; init; } = null!;

    public Label MessageText { get; init; } = null!;

    public PromoPanel PromoPanel { get; init; } = null!;

    public PromoPanel PromoPanel2 { get; init; } = null!;

    /// <summary>Lies under the panel and fills the window.</summary>
    public Button Outside { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        PromoPanel.Initialize();
        PromoPanel2.Initialize();
        Outside.Clicked += HandleBackPressed;
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        // Null is accepted silently once an offer is known. An argument of the wrong type is
        // logged, and the earlier offer, if there is one, is shown again.
        if (argument is Argument offer)
            args = offer;
        else if (argument is not null || args is null)
            logger.LogRelease(LogLevel.Warning, $"{nameof(PromoTriggerPopup)}: Unexpected argument '{argument}'");

        // Also when it comes back without an argument: item views forget their items while they are hidden.
        if (args is null || promotions.PurchasesOf(args.Promo) is not [var first, var second])
            return;

        (TitleText.Text, MessageText.Text) = (Translate("Title"), Translate("Message"));
        PromoPanel.Setup(first, (_, purchase) => Buy(purchase, args).Forget());
        PromoPanel.Customize(Translate("Promo1"));
        PromoPanel2.Setup(second, (_, purchase) => Buy(purchase, args).Forget());
        PromoPanel2.Customize(Translate("Promo2"));
    }

    /// <summary>
    /// Closes first and asks afterwards, so the question isn't stacked on the open popup. Without
    /// an offer there is nothing to return to, and no question.
    /// </summary>
    protected override void HandleBackPressed()
    {
        base.HandleBackPressed();
        if (args is null)
            return;

        ChoiceDescription[] choices =
            [new(Translate("Confirm_Discard"), new DiscardChoice(args)), new(Translate("Confirm_Back"), new GoBackChoice(args))];
        var question = new ChoicePopup.Argument(Translate("Confirm_Title"), Translate("Confirm_Message"), choices, HandleChoice);
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.ChoicePopup, question, TransitionType.Default);
    }

    private void HandleChoice(ChoiceDescription? choice, object? additionalData)
    {
        // A null choice and DiscardChoice both fall through, which leaves the popup closed.
        if (choice?.Value is GoBackChoice(var offer))
            Reopen(offer);
    }

    private async Task Buy(Purchase purchase, Argument offer)
    {
        // The base method is called on purpose: the override would ask the buyer whether they
        // really want to leave.
        base.HandleBackPressed();
        // The popup is closed by now, so after a purchase that reports false the same offer has to
        // be queued anew.
        if (!await shopService.Purchase(purchase))
            Reopen(offer);
    }

    private void Reopen(Argument offer) => ScreenManager.EnqueueShowPopup(SMItem.SMPopup.PromoTriggerPopup, offer, TransitionType.Default);

    private string Translate(string text) => localization.GetTranslation($"PromoTriggerPopup_{text}");

    public sealed record Argument(PromoTriggerEntry Promo, StageEntry TriggerStage);

    public sealed record DiscardChoice(Argument Argument);

    public sealed record GoBackChoice(Argument Argument);
}
