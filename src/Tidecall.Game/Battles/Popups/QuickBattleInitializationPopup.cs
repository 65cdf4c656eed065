/*
 * Offers a quick battle, free or at a price, and sends the request. UpdateState redraws options
 * and price whenever an argument or a price change arrives. Both buttons end in HandleStartButton:
 * the free one is wired once in OnCreation, the paid one through the link service along with its
 * price. The options live in client storage, and the toggles are filled from there.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;

namespace Tidecall.Game.Battles;

/// <summary>Sells a quick battle. Its three options are remembered for the character.</summary>
public sealed class QuickBattleInitializationPopup : StandardFlowPopup, IMessageReceiver<Message.State.QuickBattlePriceChanged>
{
    /// <summary>
    /// These keys name saved values; changing one would make the player's earlier choice go unread.
    /// </summary>
    public const string PropertyAutoSmelt = "qb_autoSmelt";
    public const string PropertyAutoChallenge = "qb_autoChallenge";
    public const string PropertySkipAnimation = "qb_skipAnimation";

    [Inject] private readonly IClientDataStorage storage = null!;
    [Inject] private readonly QuickBattleService quickBattles = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly ScreenManagerLinkingService links = null!;

    public UberUiComponent StartButton { get; init; } = null!;

    public UberUiComponent FreeButton { get; init; } = null!;

    /// <summary>This battle's price; while this one is free, that of the next.</summary>
    public PricePanel PricePanel { get; init; } = null!;

    /// <summary>Stands before a price that is due now.</summary>
    public SceneObject PriceCaption { get; init; } = null!;

    public Label MessageText { get; init; } = null!;

    public Toggle AutoSmeltToggle { get; init; } = null!;

    public Toggle AutoChallengeToggle { get; init; } = null!;

    public Toggle SkipAnimationsToggle { get; init; } = null!;

    /// <summary>
    /// One table for saving and loading, so a new option needs just one row here, besides its place
    /// in the request. The last value is the default handed to storage. The array is built anew at
    /// each read.
    /// </summary>
    private (Toggle Toggle, string Key, bool Default)[] Options =>
    [
        (AutoSmeltToggle, PropertyAutoSmelt, false),
        (AutoChallengeToggle, PropertyAutoChallenge, true),
        (SkipAnimationsToggle, PropertySkipAnimation, false),
    ];

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        // Only the free button is wired here. StartButton gets its handler in UpdateState; adding
        // it here as well could send the request twice.
        FreeButton.OnClick += HandleStartButton;
        foreach (var (toggle, key, _) in Options)
            toggle.Changed += isOn => storage.SetBool(key, isOn);
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        UpdateState();
    }

    public MessageAction OnMessageReceived(Message.State.QuickBattlePriceChanged message, bool consumed)
    {
        UpdateState();
        // The popup only refreshes itself and lays no claim to the message.
        return MessageAction.Ignored;
    }

    private void UpdateState()
    {
        foreach (var (toggle, key, byDefault) in Options)
            toggle.SetSilently(storage.GetBool(key, byDefault));

        var price = quickBattles.GetQuickBattlePrice();
        // A price of 0 or less is free. Exactly one of the two buttons is then active, and the
        // caption goes with the paid one.
        var isFree = price.Quantity <= 0;
        (FreeButton.Object.Active, StartButton.Object.Active, PriceCaption.Active) = (isFree, !isFree, !isFree);
        var worth = Model.Settings.QuickBattleRewardsDuration;
        // The totals are whole units of the full span, cut and not rounded: a worth of two and a
        // half hours gives 150 minutes, not 30.
        MessageText.Text = localization.GetTranslation(
            "QuickBattleInitializationPopup_Text_Description",
            "duration", worth, "minutes", (int)worth.TotalMinutes, "seconds", (int)Model.Settings.QuickBattleDuration.TotalSeconds);
        PricePanel.Initialize(isFree ? quickBattles.GetQuickBattlePriceNext() : price, isFree);
        // Done again at each refresh, so the button is tied to the price just read and not to an
        // older one.
        links.SetNeedItemPrerequisite(StartButton, price, HandleBackPressed, HandleStartButton, new Metadata());
    }

    private void HandleStartButton()
    {
        // The popup closes first and doesn't wait for the request, so it can't show how that ends.
        HandleBackPressed();
        // The three flags go in another order than in Options. All are bools, so the compiler
        // wouldn't notice a swap.
        quickBattles.RequestQuickBattle(AutoChallengeToggle.IsOn, SkipAnimationsToggle.IsOn, AutoSmeltToggle.IsOn).Forget();
    }

    /// <summary>Tells the analytics where a currency was lacking.</summary>
    public sealed record Metadata;
}
