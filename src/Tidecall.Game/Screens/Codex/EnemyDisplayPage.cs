/*
 * Shows the enemies of a stage and the details of the selected one, both as text and in a world
 * element. The page needs its calls in order: OnCreation records positions and wires the buttons,
 * OnCrossReference supplies the world element, OnOpened stores the argument, and
 * ContentLoadingTask fills everything from it. A click on a card and the first selection both go
 * through UpdateSelectedEnemy, which updates the cards, the world and the texts together. The
 * stats panel slides on its own, with PlaceStats as the one place that positions it.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Screens;

/// <summary>The codex of one stage: its enemies in a list, and the chosen one alive, with its figures and skills.</summary>
public sealed class EnemyDisplayPage : RegionPage
{
    private const float SlideTime = 0.25f;

    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;
    [Inject] private readonly CompositeBlockerWithThrobber throbberBlocker = null!;
    [Inject] private readonly EnemyService enemies = null!;
    private EnemyDisplayWorldElement world = null!;
    /// <summary>
    /// Null until the page is opened with an Argument; a later open with anything else leaves the
    /// earlier one in place.
    /// </summary>
    private Argument? current;
    private Tween? sliding;
    /// <summary>
    /// Runs parallel to SlidingParts, index by index.
    /// </summary>
    private Vector2[] hiddenPositions = [];
    /// <summary>
    /// The fraction last placed, from 0 for hidden to 1 for shown. A toggle during a slide starts
    /// from here, so the parts turn round without a jump.
    /// </summary>
    private float statsShown;
    private bool displayingStats;

    public EnemyList Enemies { get; init; } = null!;

    public BossSkillList Skills { get; init; } = null!;

    public DraggableRotationController EnemyDragRotationController { get; init; } = null!;

    public CharacterStatsView EnemyStatsView { get; init; } = null!;

    /// <summary>The stats and their tabs. Each is authored where it is while they hide, and slides to the anchored position 0.</summary>
    public UiRect[] SlidingParts { get; init; } = [];

    public UberUiComponent PerformEnemyAttackButton { get; init; } = null!;

    public UberUiComponent ShowStatsButton { get; init; } = null!;

    public SceneObject ExpandStatsArrow { get; init; } = null!;

    public UberUiComponent LevelButton { get; init; } = null!;

    public UberUiComponent SizeButton { get; init; } = null!;

    public Label LevelValueText { get; init; } = null!;

    public Label SizeValueText { get; init; } = null!;

    public Label PowerScoreText { get; init; } = null!;

    public Label StageNumberText { get; init; } = null!;

    public Label EnemyNameText { get; init; } = null!;

    public List<SceneObject> BannerBossElements { get; init; } = [];

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        // Read before PlaceStats first moves the parts, because afterwards their authored
        // positions are gone.
        hiddenPositions = [.. SlidingParts.Select(part => part.AnchoredPosition)];
        PerformEnemyAttackButton.OnClick += () => world.PerformEnemyAttackAnimation();
        ShowStatsButton.OnClick += ToggleStatsView;
        // Cards get the click handler as the list creates them, so it must be attached before
        // ShowStage fills the list.
        Enemies.OnItemInstantiated += card => card.OnEnemyItemClicked += UpdateSelectedEnemy;
    }

    public override void OnCrossReference(
        SMPage? mainPageInstance,
        ActiveScreenState.PageInstanceDefinition[] otherPageInstances,
        SMWorldElement? mainWorldElementInstance,
        ActiveScreenState.WorldElementInstanceDefinition[] otherWorldElementInstances) =>
        world = (EnemyDisplayWorldElement)mainWorldElementInstance!;

    public override void OnOpened(object? argument)
    {
        if (argument is Argument given)
            current = given;
        else
            logger.LogRelease(LogLevel.Error, "EnemyDisplayPage was called without an argument of type Argument");
    }

    public override async Task ContentLoadingTask()
    {
        // The blocker covers only the wait for the environment and is released even if the wait is
        // cancelled.
        using (throbberBlocker.DoLock(this))
            await WorldManager.Until(sea => sea.IsCurrentRegionEnvironmentLoaded, getToken());

        if (current is null)
            return;

        world.Initialize(EnemyDragRotationController);
        Enemies.ShowStage(current.StageEntry, current.Boss, current.Mobs, showTooltips: false).Forget();
        UpdateSelectedEnemy(current.SelectedEnemy);
        // A slide left from an earlier visit would go on calling PlaceStats and undo the reset to
        // hidden.
        sliding?.Kill();
        displayingStats = false;
        PlaceStats(0);
    }

    private void UpdateSelectedEnemy(MobEntry mob)
    {
        // Falls back to the first card when the wanted enemy has none, and changes nothing while
        // the list is empty.
        if ((Enemies.Items.FirstOrDefault(card => card.MobEntry == mob) ?? Enemies.Items.FirstOrDefault()) is not { } selected)
            return;

        foreach (var card in Enemies.Items)
            card.SetSelected(card == selected);
        world.DisplayEnemy(selected.MobEntry);
        // The level and stats come from the card, so the texts match the card that was selected
        // even after the fallback.
        Describe(selected.MobEntry, selected.StatsEntry!, current!.StageEntry);
        BannerBossElements.ForEach(element => element.Active = selected.IsBoss);
    }

    private void Describe(MobEntry mob, EnemyStatsEntry statsEntry, StageEntry stage)
    {
        EnemyNameText.Text = mob.Name;
        StageNumberText.Text = localization.GetTranslation("EnemyDisplayPage_Text_Stage", "stageNumber", stage.StageNumber);
        SizeValueText.Text = enemies.ConvertMobSizeToTShirtSize(mob.Size, hidden: false);
        LevelValueText.Text = enemies.ConvertMobLevelToText(statsEntry.Level, hidden: false);
        // Reads back the label set above, so the tooltip names the same size as the page; the
        // level's tooltip does likewise.
        Explain(SizeButton, localization.GetTranslation("StageInfoPopup_Tooltip_Size", "size", SizeValueText.Text));
        Explain(LevelButton, localization.GetTranslation("StageInfoPopup_Tooltip_Level", "level", LevelValueText.Text));

        // One set of stats feeds both the view and the power score, so the two agree.
        var stats = CharacterHelper.GetAllBaseStats(statsEntry);
        EnemyStatsView.Initialize(stats);
        PowerScoreText.SetNumber(CharacterHelper.GetPowerScore(stats, Model.StatPowers), "N0");

        var skills = enemies.GetBossSkills(mob, stage);
        Skills.Object.Active = skills.Count > 0;
        Skills.SetData(skills, (item, skill) =>
        {
            // Each item moves to the end as it is set up, so the order on screen follows the order
            // of setup, whatever place a reused item had.
            item.Object.SetAsLastSibling();
            item.Setup(skill, showTooltipOnClick: true, showSkillName: true);
        });
    }

    private static void Explain(UberUiComponent button, string text) =>
        button.Tooltip.SetData(AvailabilityConditionTooltipData.ByText(text, TooltipOrientation.UpRight), priority: 0);

    private void ToggleStatsView()
    {
        displayingStats = !displayingStats;
        sliding?.Kill();
        // The slide takes the full SlideTime even when it starts midway.
        sliding = Tween.Between(this, statsShown, displayingStats ? 1 : 0, SlideTime, PlaceStats).SetEase(Ease.OutCubic);
    }

    /// <summary>
    /// Scales each hidden offset towards 0. A part hidden at (0, -200) stands at (0, -150) for 0.25
    /// and at (0, 0) for 1, while the arrow has turned by 45 and 180 degrees. The world element
    /// gets the same fraction, so it moves in step with the panel.
    /// </summary>
    private void PlaceStats(float shown)
    {
        statsShown = shown;
        for (var i = 0; i < SlidingParts.Length; i++)
            SlidingParts[i].AnchoredPosition = hiddenPositions[i] * (1 - shown);
        world.MakeRoomBelow(shown);
        ExpandStatsArrow.LocalEuler = new Vector3(0, 0, 180 * shown);
    }

    /// <summary>
    /// SelectedEnemy is the enemy chosen first; Boss may be null for a stage without one.
    /// </summary>
    public sealed record Argument(StageEntry StageEntry, MobEntry? Boss, IReadOnlyList<MobEntry> Mobs, MobEntry SelectedEnemy);
}

public sealed class BossSkillList : PoolBasedItemsContainer<SkillInformationItem>;
