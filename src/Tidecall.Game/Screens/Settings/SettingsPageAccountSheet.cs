/*
 * Shows the active character and decides which parts about accounts are visible. Subscribe fills
 * in the character and calls Refresh, which also runs whenever AuthLinkingChanged arrives. Refresh
 * works everything out anew from the credentials, the model and the player's state, so it can be
 * called at any time and in any order. The gift takes its own path: the button asks for
 * confirmation, and only a yes leads to Redeem.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using AccountLinkingRewardState = Tidecall.Proto.AccountLinkingRewardState;

namespace Tidecall.Game.Screens;

/// <summary>The active character, the switch to another, and the gift for linking the profile to an account.</summary>
public sealed class SettingsPageAccountSheet : SlidingSheet, IMessageReceiver<Message.State.AuthLinkingChanged>
{
    [Inject] private ScreenManager screenManager = null!;
    [Inject] private CharacterService characterService = null!;
    [Inject] private PlayerState player = null!;
    [Inject] private AuthLinkingService linking = null!;
    [Inject] private CompositeBlockerWithThrobber blocker = null!;
    [Inject] private GetMainScopeCancellationToken getToken = null!;
    [Inject] private ILocalizationService localization = null!;
    [Inject] private IAuthTokenProvider authTokenProvider = null!;
    [Inject] private AuthService authService = null!;
    [Inject] private Model model = null!;
    [Inject] private ICharacterSelectionRedirectionService redirection = null!;

    public CharacterSummaryView PlayerCharacterSummaryView { get; init; } = null!;

    public Label ClassText { get; init; } = null!;

    public UberUiComponent ChangeCharacterButton { get; init; } = null!;

    public UberUiComponent RedeemLoginRewardButton { get; init; } = null!;

    public ItemView RewardView { get; init; } = null!;

    /// <summary>Stays on the sheet as a speech bubble.</summary>
    public AvailabilityConditionTooltipView LoginTooltip { get; init; } = null!;

    /// <summary>All that speaks of signing in.</summary>
    public List<SceneObject> AccountViews { get; init; } = [];

    /// <summary>Stands in for them where there is nothing to sign in with.</summary>
    public SceneObject NoAccountView { get; init; } = null!;

    public List<SceneObject> GuestViews { get; init; } = [];

    public List<SceneObject> LinkedViews { get; init; } = [];

    public MessageAction OnMessageReceived(Message.State.AuthLinkingChanged message, bool consumed)
    {
        Refresh();
        return MessageAction.Ignored;
    }

    protected override void OnCreated()
    {
        // The handlers are attached on creation and not in Subscribe, where a second run would add
        // them again and one click would act twice.
        ChangeCharacterButton.OnClick += redirection.RequestRedirection;
        RedeemLoginRewardButton.OnClick += AskToRedeem;
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        var hero = characterService.ActiveCharacter;
        var summary = CharacterHelper.GetCharacterSummary(hero);
        PlayerCharacterSummaryView.Initialize(summary, reactToEvents: true);
        // The title depends on the gender as well as on the class.
        ClassText.Text = localization.GetTranslation(summary.ClassType(model).GetClassAssets(hero.Gender, model).Title);
        Refresh();
    }

    private void Refresh()
    {
        var offersAccounts = authService.OffersAccounts(AuthPlacement.Settings);
        AccountViews.ForEach(view => view.Active = offersAccounts);
        NoAccountView.Active = !offersAccounts;
        // Missing credentials fail this pattern too, so a player without any is treated as a
        // guest.
        var isLinked = authTokenProvider.AuthCredentials is { IsGuest: false };
        GuestViews.ForEach(view => view.Active = !isLinked);
        LinkedViews.ForEach(view => view.Active = isLinked);

        // The gift can be missing in two ways: the settings name a reward the model doesn't have,
        // or the reward names an unknown item. Both leave item null.
        var reward = model.Rewards.GetValueOrDefault(model.Settings.AccountLinkingRewardId);
        var item = reward is null ? null : model.GetOrDefault<BaseItemEntry>(reward.ItemId);
        // With nothing to give, the gift counts as claimed, which hides the bubble and the button
        // below whatever the player's state says.
        var gift = item is null ? AccountLinkingRewardState.Claimed : player.AccountLinkingRewardState;
        // The bubble invites guests who still have the gift ahead of them. A linked player whose
        // gift is Claimable sees the button but no bubble, and once it is Claimed neither is
        // shown.
        LoginTooltip.Object.Active = offersAccounts && !isLinked && gift != AccountLinkingRewardState.Claimed;
        RedeemLoginRewardButton.Object.Active = gift == AccountLinkingRewardState.Claimable;
        // Leaves only after the visibility is set, so that views from an earlier Refresh don't
        // stay on. From here on both values are known to exist.
        if (reward is null || item is null)
            return;

        if (RedeemLoginRewardButton.Object.Active)
            RewardView.Setup(item.ToInventoryItem(reward.Quantity));

        if (!LoginTooltip.Object.Active)
            return;

        // The item's name is translated first and then put into the translated sentence along with
        // the quantity.
        var text = localization.GetTranslation(
            "SettingsPage_LoginReward_Tooltip_Text", ("count", reward.Quantity), ("item", localization.GetTranslation(item.Name)));
        // Nobody waits for this task. The token ends it with the main scope, and the next line
        // runs without its having to finish.
        LoginTooltip.Initialize(AvailabilityConditionTooltipData.ByText(text, TooltipOrientation.Down), getToken()).Forget();
        LoginTooltip.UpdateStatesVisibility(TooltipOrientation.Down);
    }

    private void AskToRedeem()
    {
        // The popup calls back with the player's answer. Anything but a yes leaves the gift as it
        // was.
        var question = new ConfirmationPopup.Argument(
            localization.GetTranslation("AccountPage_RedeemLoginReward_Confirmation_Title"),
            localization.GetTranslation("AccountPage_RedeemLoginReward_Confirmation_Description"),
            localization.GetTranslation("AccountPage_RedeemLoginReward_ConfirmationButton_Text"),
            confirmed =>
            {
                if (confirmed)
                    Redeem().Forget();
            });
        screenManager.EnqueueShowPopup(SMItem.SMPopup.ConfirmationPopup, question, TransitionType.Default);
    }

    private async Task Redeem()
    {
        // The lock lasts over the await and is released when the method ends, even if the claim
        // throws or is cancelled. Without it the player could press again while the claim is under
        // way.
        using var block = blocker.DoLock(this);
        await linking.ClaimLinkingProfileReward(getToken());
    }
}
