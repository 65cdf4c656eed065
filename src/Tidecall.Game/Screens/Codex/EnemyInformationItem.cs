/*
 * Fills a reusable card with one enemy and loads its picture. Setup derives everything from its
 * arguments: whether a stage is given decides if details show, and discovery then decides if the
 * enemy is hidden. It also settles whether the card may be tapped, which SetSelected combines with
 * the selection each time that changes. EnemyList calls ResetData on its cards before it sets them
 * up again, and the loader made by the first Setup serves the later ones too.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>An enemy's card: its picture on the colour of its size, in a frame that tells whether it has skills.</summary>
public sealed class EnemyInformationItem : Component
{
    private static readonly Color Silhouette = Color.Black.WithAlpha(0.82f);

    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly ItemVisualFactorySettings visuals = null!;
    [Inject] private readonly EnemyService enemies = null!;
    [Inject] private readonly EntityBundleService bundles = null!;
    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;
    [Inject] private readonly Model model = null!;
    private BundleLoader<EntityBundleData, Image>? bundleLoader;
    /// <summary>
    /// Kept from Setup because SetSelected has to restore the button when the selection goes away.
    /// </summary>
    private bool isClickingEnabled;

    public event Action<MobEntry>? OnEnemyItemClicked;

    public UberUiComponent Button { get; init; } = null!;

    public Image EnemyIconImage { get; init; } = null!;

    public Image Frame { get; init; } = null!;

    public Graphic Background { get; init; } = null!;

    public SceneObject BossIndicator { get; init; } = null!;

    public SceneObject SelectionHighlight { get; init; } = null!;

    public Label SizeIndicatorText { get; init; } = null!;

    public Label LevelIndicatorText { get; init; } = null!;

    public UberUiComponent SizeButton { get; init; } = null!;

    public UberUiComponent LevelButton { get; init; } = null!;

    public MobEntry MobEntry { get; private set; } = null!;

    public EnemyStatsEntry? StatsEntry { get; private set; }

    public bool IsBoss { get; private set; }

    /// <summary>
    /// Without a stage it is only a picture. With one it has size and level, can be tapped, and is a silhouette until the player
    /// has met the enemy. Ends when the picture is there.
    /// </summary>
    public Task Setup(MobEntry mob, EnemyStatsEntry? stats = null, StageEntry? stage = null, bool isBoss = false, bool showTooltips = false)
    {
        (MobEntry, StatsEntry, IsBoss) = (mob, stats, isBoss);
        var isDetailed = stage is not null;
        // Without a stage nothing is hidden, even if the player hasn't met the enemy.
        var isHidden = isDetailed && !enemies.IsEnemyDiscovered(mob);
        BossIndicator.Active = isBoss;
        SizeButton.Object.Active = LevelButton.Object.Active = isDetailed;
        SizeIndicatorText.Text = enemies.ConvertMobSizeToTShirtSize(mob.Size, isHidden);
        LevelIndicatorText.Text = enemies.ConvertMobLevelToText(stats?.Level, isHidden);
        // The tooltips quote the label texts, so both labels must be filled before this. A hidden
        // enemy's tooltip thus tells no more than its label.
        Explain(SizeButton, localization.GetTranslation("StageInfoPopup_Tooltip_Size", "size", SizeIndicatorText.Text), showTooltips);
        Explain(LevelButton, localization.GetTranslation("StageInfoPopup_Tooltip_Level", "level", LevelIndicatorText.Text), showTooltips);

        var look = visuals.GetEnemyData(mob.Size, hasSkills: enemies.GetBossSkills(mob, stage).Count > 0);
        (Frame.Sprite, Background.Color) = (look.FrameSprite, look.BackgroundColor);
        EnemyIconImage.Color = isHidden ? Silhouette : Color.White;
        // An undiscovered enemy in a stage can be tapped only if the settings allow it. A card
        // without a stage can't be tapped at all.
        isClickingEnabled = isDetailed && (!isHidden || model.Settings.IsBlackSilhouetteEnemyIconClickable);
        // Has to follow the line above, since it reads isClickingEnabled. It also clears a
        // selection left from the card's previous enemy.
        SetSelected(false);

        bundleLoader ??= new BundleLoader<EntityBundleData, Image>(bundles, EnemyIconImage)
            .SetPostloadCallback((data, icon) => icon.Sprite = data.Avatar);
        // The caller gets the loader's task, which EnemyList gathers to know when all pictures are
        // done.
        return bundleLoader.LoadBundle(mob, getToken());
    }

    public void SetSelected(bool selected)
    {
        // A selected card can't be tapped again until it is deselected.
        Button.Interactable = isClickingEnabled && !selected;
        SelectionHighlight.Active = selected;
    }

    public void ResetData() => bundleLoader?.Dispose();

    /// <summary>
    /// MobEntry is read at the moment of the tap, so one subscription reports the right enemy
    /// however often the card is reused.
    /// </summary>
    protected override void OnCreated() => Button.OnClick += () => OnEnemyItemClicked?.Invoke(MobEntry);

    protected override void OnDestroyed() => ResetData();

    private static void Explain(UberUiComponent button, string text, bool isOffered)
    {
        // The tooltip data is set even when it isn't offered. Only Interactable decides whether
        // the button responds.
        button.Tooltip.SetData(AvailabilityConditionTooltipData.ByText(text, TooltipOrientation.Up), priority: 0);
        button.Interactable = isOffered;
    }
}
