/*
 * Fills the popup that greets a returning player with times, experience, level, team and items.
 * RewardPopup calls Fill with the argument when the popup is entered going forward. Fill lets
 * ShowExperience work out the level after the gain, because the player's own card needs that same
 * level. OnWaiting then gives the pooled cards and items back and starts the coin animation.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>What the crew earned while the player was away.</summary>
public sealed class AfkRewardsPopup : RewardPopup<AfkRewardsPopup.Argument>
{
    [Inject] private CharacterService characterService = null!;
    [Inject] private TeamService teamService = null!;
    [Inject] private ILocalizationService localization = null!;

    public Label CharacterName { get; init; } = null!;

    public Label TeamTime { get; init; } = null!;

    public Label OfflineTime { get; init; } = null!;

    public Label ExperienceText { get; init; } = null!;

    public Label ExperienceGain { get; init; } = null!;

    public Label LevelText { get; init; } = null!;

    public Label LevelNumber { get; init; } = null!;

    public Image ExperienceBar { get; init; } = null!;

    public PoolBasedItemsContainer<CharacterSummaryView> Characters { get; init; } = null!;

    public SimpleInventoryView InventoryView { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        InventoryView.Initialize(ItemContext.AfkReward);
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        InventoryView.Release();
        // With null for the data there is nothing to infer the item type from, so it is spelled
        // out.
        Characters.SetData<TeamMemberSummary>(null, null);
        // No coins fly when the argument came without a reward.
        if (RewardData?.Reward is not null)
            MessageHub.PublishMessage(new Message.Battle.ShowCoinsAnimation());
    }

    protected override void Fill(Argument argument)
    {
        CharacterName.Text = localization.GetTranslation("AfkRewardsPopup_Text_Welcome", "name", characterService.ActiveCharacter.Name);
        TeamTime.Text = localization.GetTranslation("AfkRewardsPopup_Text_CurrentTeamTime", "time", argument.TeamTime);
        OfflineTime.Text = localization.GetTranslation("AfkRewardsPopup_Text_AfkTimeValue", "time", argument.AfkTime);
        var level = ShowExperience(RewardsService.GetRewardItemCount(argument.Reward, Model.Settings.ExperienceItem));
        var members = teamService.GetTeamMembers(characterService.ActiveCharacter);
        // The summary gets its level before SetData hands it to a card, so that the card agrees
        // with the level label. The list must hold the player's character: Find would otherwise
        // return null and this line would throw.
        members.Find(member => member.IsPlayerCharacter)!.Level = level;
        Characters.SetData(members, (card, member) => card.Initialize(member, reactToEvents: false));
        InventoryView.Release();
        InventoryView.Setup(RewardsService.GetCollapsedRewardItems(argument.Reward));
    }

    /// <summary>Returns the level that the gain leads to.</summary>
    private int ShowExperience(long gain)
    {
        // The gain is added here for display only. With 900 experience and a gain of 250, level,
        // bar and text all follow from 1150.
        var experience = characterService.Experience + gain;
        var level = characterService.GetLevelByExp(experience);
        var progress = characterService.GetLevelExperienceProgress(experience, level);
        ExperienceBar.FillAmount = progress;
        // At the last level there is no next one to progress to, so a fixed text replaces the
        // progress.
        ExperienceText.Text = level == characterService.LastLevel
            ? localization.GetTranslation("AfkRewardsPopup_Slider_LastLevel")
            : localization.GetTranslation("AfkRewardsPopup_Slider_Experience", "exp", progress);
        // A gain of zero leaves the label empty instead of showing "+0".
        ExperienceGain.Text = gain > 0 ? $"+{localization.Format(TcNumberFormatter.FormatCurrency, gain)}" : "";
        LevelText.Text = localization.GetTranslation("AfkRewardsPopup_Text_Level", "level", level);
        LevelNumber.SetNumber(level);
        return level;
    }

    public sealed record Argument(TimeSpan TeamTime, TimeSpan AfkTime, RewardData? Reward) : IRewardPopupData;
}
