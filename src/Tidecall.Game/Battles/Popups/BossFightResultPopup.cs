/*
 * Presents the result of a boss battle. OnArgument stores the result in current, from which IsWon,
 * LeadsOn and RewardData are read, and Show then fills the view from it. OnForeground starts the
 * timer for closing, and OnWaiting gives back the grids and figures that Show filled. The crew is
 * loaded apart from the rest, so texts and rewards don't wait for it.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>How a boss battle went: the crew's mood, the income from now on, and what was won. It closes by itself.</summary>
public sealed class BossFightResultPopup : StandardFlowPopup, IRewardPopup
{
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly MainStageService stages = null!;
    [Inject] private readonly CharacterService characters = null!;
    [Inject] private readonly TeamService team = null!;
    [Inject] private readonly AudioService audio = null!;
    [Inject] private readonly SoundtrackService soundtrack = null!;
    [Inject] private readonly Logger logger = null!;
    /// <summary>
    /// Null until a result has come, and again when the popup is opened forward without one.
    /// </summary>
    private Argument? current;

    public SceneObject VictoryView { get; init; } = null!;

    public SceneObject DefeatView { get; init; } = null!;

    public Label ExperienceText { get; init; } = null!;

    public Label ExperienceBoostText { get; init; } = null!;

    public Label SoftCurrencyText { get; init; } = null!;

    public Label SoftCurrencyBoostText { get; init; } = null!;

    /// <summary>A word of comfort after a defeat.</summary>
    public Label AdviceText { get; init; } = null!;

    public Character3DUI CharacterView { get; init; } = null!;

    public SimpleInventoryView InventoryView { get; init; } = null!;

    public SimpleInventoryView SkillInventoryView { get; init; } = null!;

    public AudioTrack VictorySoundTrack { get; init; } = null!;

    public AudioTrack DefeatSoundTrack { get; init; } = null!;

    /// <summary>
    /// Without a result this is false, so check current before taking it for a defeat.
    /// </summary>
    public bool IsWon => current?.Battle.MetaData.IsWon ?? false;

    public IRewardPopupData? RewardData => current;

    /// <summary>The last stage's boss can be beaten again and again, and the fleet stays where it is.</summary>
    public bool LeadsOn => IsWon && current!.Battle.MetaData.StageId != current.Battle.StateUpdateAfterBattle.StageIdAfterBattle;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        // The two grids differ in context, since skills are shown apart from other items.
        InventoryView.Initialize(ItemContext.BossFightReward);
        SkillInventoryView.Initialize(ItemContext.BossFightSkillReward);
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        // Coming back without an argument keeps the last result, so it can be drawn again. Going
        // forward without one clears it, or an earlier battle would show. An argument of another
        // type also ends as null.
        if (argument is not null || goingForward)
            current = argument as Argument;

        // Show runs on the way back too, because OnWaiting has emptied the grids and the crew. It
        // also plays the track again.
        if (current is not null)
            Show(current);
        else if (goingForward)
            logger.LogRelease(LogLevel.Error, "BossFightResultPopup was called without an argument");
    }

    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        ScheduleAutoClose(Model.Settings.ExploreRewardAutoCloseThreshold);
    }

    public override void OnWaiting()
    {
        InventoryView.Release();
        SkillInventoryView.Release();
        CharacterView.Reset();
        base.OnWaiting();
    }

    private void Show(Argument result)
    {
        (VictoryView.Active, DefeatView.Active, AdviceText.Object.Active) = (IsWon, !IsWon, !IsWon);
        // The stage the fleet is on after the battle, not the one fought on; after a win that
        // leads from stage 12 to 13, income and advice are those of 13. An id the model doesn't
        // know falls back to the current stage.
        var stage = Model.StagesById.GetValueOrDefault(result.Battle.StateUpdateAfterBattle.StageIdAfterBattle) ?? stages.CurrentStage;
        AdviceText.Text = localization.GetTranslation(
            "BossFightResultPopup_Text_Advice", "boss", stage.BossTemplate.Boss?.Name, "stage", stage.StageNumber);

        var (income, settings) = (stages.GetProductivityInfo(stage), Model.Settings);
        ShowIncome(income, settings.ExperienceItem, "BossFightResultPopup_Text_ExpGained", ExperienceText, ExperienceBoostText);
        ShowIncome(income, settings.SoftCurrencyItem, "BossFightResultPopup_Text_GoldGained", SoftCurrencyText, SoftCurrencyBoostText);

        var items = RewardsService.GetRewardItems(result.Reward);
        // Together the two filters take in each item exactly once, so a new kind of item lands in
        // the first grid unless it is a SkillInventoryItem.
        ShowItems(InventoryView, items.FindAll(item => item is not SkillInventoryItem));
        ShowItems(SkillInventoryView, items.FindAll(item => item is SkillInventoryItem));
        ShowCrew().Forget();
        // The soundtrack gives way before the track starts, so that the two don't compete.
        soundtrack.MakeWayForFanfare();
        audio.Play(IsWon ? VictorySoundTrack : DefeatSoundTrack, AudioVolumeGroups.Main);
    }

    /// <summary>
    /// The key serves twice: as it stands for the total, and with "Boost" added for the change, so
    /// both translations must exist.
    /// </summary>
    private void ShowIncome(MainStageService.AfkProductivityInfo income, BaseItemEntry item, string key, Label total, Label boost)
    {
        total.Text = localization.GetTranslation(key, "count", income.Productivity[item]);
        boost.Text = localization.GetTranslation($"{key}Boost", "count", income.ProductivityDelta[item]);
        // The gain is shown only when the win led to another stage and the income really rose. A
        // defeat, a repeated last boss or a difference of 0 hides it.
        boost.Object.Active = LeadsOn && income.ProductivityDelta[item] > 0;
    }

    // A grid's parent also holds its heading.
    private static void ShowItems(SimpleInventoryView grid, List<BaseInventoryItem> items)
    {
        // The parent is switched, not the grid, so that an empty grid leaves no heading behind.
        // This relies on the grid having a parent.
        grid.Object.Parent!.Active = items.Count > 0;
        grid.Setup(items);
    }

    private async Task ShowCrew()
    {
        var members = team.GetTeamMembers(characters.ActiveCharacter);
        var figures = members.Select(member => member.ClassType(Model).GetClassAssets(member.Gender, Model));
        await CharacterView.ShowCharacters(figures, withRides: false);
        // Set after the wait, when ShowCharacters has finished. IsWon is read only now, so it
        // follows whatever result is current by then.
        CharacterView.SetCharactersAnimator(IsWon ? Character3DUI.AnimationType.Victory : Character3DUI.AnimationType.Defeat);
    }

    /// <summary>
    /// Both the popup's argument and its reward data, so the reward is read from the battle and not
    /// stored twice.
    /// </summary>
    public sealed record Argument(StartBattleInfo Battle) : IBattleResult
    {
        public RewardData? Reward => Battle.StateUpdateAfterBattle.Reward;
    }
}
