/*
 * Shows a region's map with stage marks and the player's pin, beside texts on level, income and
 * progress. OnArgument picks the region, ContentLoadingTask loads its map, and Refresh redraws
 * texts and course whenever the page comes to the foreground or the game state changes. Marks need
 * a course that has been drawn, so PlaceMarks waits for it and runs apart from Refresh. The dots
 * are pooled and move between the pool's container and the layout, which is replaced with each
 * load.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A region as a map, with how far the fleet has come and what it earns there.</summary>
public sealed class MapProgressionPage : RegionPage,
    IMessageReceiver<Message.State.MainPlotStageChanged>,
    IMessageReceiver<Message.State.MainPlotStateUpdate>,
    IMessageReceiver<Message.State.CharacterExperienceChanged>
{
    private static readonly TimeSpan MapPatience = TimeSpan.FromSeconds(1);

    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;
    [Inject] private readonly IResolver resolver = null!;
    [Inject] private readonly RegionsBundleService regionBundles = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly CharacterService characters = null!;
    [Inject] private readonly UiElementsRegistry registry = null!;
    private BundleLoader<RegionBundleData> regionBundleLoader = null!;
    private QueuePool<MapProgressionDot> dotsPool = null!;
    /// <summary>
    /// Set by OnArgument, which must come before the map is loaded or the page refreshed.
    /// </summary>
    private RegionEntry region = null!;
    /// <summary>
    /// True while a PlaceMarks call is waiting, so that repeated refreshes don't start more of
    /// them.
    /// </summary>
    private bool awaitsCourse;

    public SceneObject MapLayoutContainer { get; init; } = null!;

    public SceneObject PooledDotsContainer { get; init; } = null!;

    public MapProgressionDot DotTemplate { get; init; } = null!;

    public Label RegionNumber { get; init; } = null!;

    public Label RegionTitle { get; init; } = null!;

    public Label PlayerRegion { get; init; } = null!;

    public Label OvertakenPlayers { get; init; } = null!;

    public Label ExperienceText { get; init; } = null!;

    public Label LevelUpTimerText { get; init; } = null!;

    /// <summary>Its parent has the size and place of the layout.</summary>
    public UberUiComponent PlayerPin { get; init; } = null!;

    public CharacterSummaryView PinPortrait { get; init; } = null!;

    public ProductivityPanel ProductivityPanel { get; init; } = null!;

    public CharacterSummaryView CharacterSummaryView { get; init; } = null!;

    /// <summary>Null while the region's map can't be had.</summary>
    public MapProgressionLayout? Layout { get; private set; }

    public IReadOnlyList<MapProgressionDot> Dots => dotsPool.InUseItems;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        PlayerPin.OnClick += () => ShowStage(Stages.CurrentStage);
        // Hidden until PlaceMarks knows where it belongs.
        PlayerPin.Object.Active = false;
        // Dots may be taken from the pool only while there is a Layout, because activating one
        // moves it into the layout's container.
        dotsPool = new QueuePool<MapProgressionDot>(CreateDot, startPoolSize: 5).SetCallbacks(
            freeItem: dot => Move(dot, PooledDotsContainer, active: false),
            activateItem: dot => Move(dot, Layout!.DotsContainer, active: true),
            disposeItem: dot => dot.Object.Destroy());
        // ClearMap runs before a load and the new layout is copied in after it, so two maps never
        // share the container.
        regionBundleLoader = new BundleLoader<RegionBundleData>(regionBundles)
            .SetPreloadCallback(ClearMap)
            .SetPostloadCallback(data => Layout = data.MapProgressionLayout.Copy(MapLayoutContainer, resolver));
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        // Coming back without an argument keeps the region that was shown before.
        if (argument is null && !goingForward)
            return;

        if (argument is null && !isCachedArgument)
            logger.LogRelease(LogLevel.Error, "MapProgressionPage was called without an argument");
        // Falls back to the fleet's current region if there is no argument or it is of another
        // type.
        region = (argument as Argument)?.Region ?? Stages.CurrentRegion;
    }

    /// <summary>The page can stand without its map, which may still have to be downloaded.</summary>
    public override Task ContentLoadingTask() => LoadMap().Briefly(MapPatience, getToken());

    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        Refresh();
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        registry.Unregister(UiElementId.MapPlayerPin);
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        regionBundleLoader.Dispose();
    }

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed) => Refresh();

    public MessageAction OnMessageReceived(Message.State.MainPlotStateUpdate message, bool consumed) => Refresh();

    public MessageAction OnMessageReceived(Message.State.CharacterExperienceChanged message, bool consumed) => Refresh();

    private static void Move(MapProgressionDot dot, SceneObject parent, bool active)
    {
        parent.Add(dot.Object);
        dot.Object.Active = active;
    }

    private MapProgressionDot CreateDot()
    {
        var dot = DotTemplate.Copy(PooledDotsContainer, resolver);
        // The stage is read at the click, so a reused dot opens the stage it marks by then.
        dot.Button.OnClick += () => ShowStage(dot.Stage);
        return dot;
    }

    private async Task LoadMap()
    {
        await regionBundleLoader.LoadBundle(region, getToken());
        // The page may already be in the foreground when the map arrives, so the new layout needs
        // a refresh of its own.
        Refresh();
    }

    private void ShowStage(StageEntry stage) =>
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.StageInfoPopup, new StageInfoPopup.Argument(stage), TransitionType.Default);

    private void ClearMap()
    {
        // Dots go back to the pool's container first. Those still inside the layout would be
        // destroyed along with it in the next steps.
        dotsPool.FreeAllItems();
        PlayerPin.Object.Active = false;
        MapLayoutContainer.DestroyChildren();
        Layout = null;
    }

    /// <summary>
    /// The texts are filled even without a map. Returns Ignored so that the message handlers can
    /// pass it straight on and other receivers still get the message.
    /// </summary>
    private MessageAction Refresh()
    {
        RegionNumber.Text = Text("RegionNumber", ("region", Stages.GetRegionIndex(region, NumberingType.Positive)));
        RegionTitle.Text = Text("RegionTitle", ("name", localization.GetTranslation(region.Title)));
        ShowProgress();
        Layout?.SetProgress(Stages.GetStageProgressInRegion(Stages.CurrentStage, region));

        // Never awaited: the course is first drawn after the content has loaded.
        if (Layout is not null && !awaitsCourse)
            PlaceMarks().Forget();
        return MessageAction.Ignored;
    }

    private void ShowProgress()
    {
        // These figures follow the player's current stage, which may lie in another region than
        // the one on the map.
        var (stage, hero) = (Stages.CurrentStage, CharacterHelper.GetCharacterSummary(characters.ActiveCharacter));
        CharacterSummaryView.Initialize(hero, reactToEvents: true);
        PinPortrait.Initialize(hero, reactToEvents: false);

        var (sea, nextLevel) = (Stages.GetRegionIndex(stage.Region, NumberingType.Positive), hero.Level + 1);
        PlayerRegion.Text = Text("PlayerStage", ("region", sea), ("stage", Stages.GetStageIndex(stage, NumberingType.Positive)));
        OvertakenPlayers.Object.Active = Stages.OvertakenPlayersFraction > 0;
        OvertakenPlayers.Text = Text("OvertakenPlayers", ("count", Stages.OvertakenPlayersFraction));
        // At the last level there is no next level to ask the needed experience for.
        ExperienceText.Text = characters.IsAtLastLevel
            ? Text("Experience_LastLevel", ("currentExp", characters.Experience))
            : Text("Experience_NewFormat",
                ("currentExp", characters.Experience), ("totalExp", characters.GetExpNeededForLevel(nextLevel)));

        var income = Stages.GetProductivityInfo(stage);
        ProductivityPanel.Setup(income);
        // Left empty when no time can be estimated.
        LevelUpTimerText.Text =
            characters.GetEstimatedLevelUpTime(income) is { } time ? Text("LevelUpTimer", ("time", time), ("level", nextLevel)) : "";
    }

    private async Task PlaceMarks()
    {
        awaitsCourse = true;
        // Layout is looked up anew at each check, so if the map is replaced meanwhile, the wait
        // goes on until the new one is drawn. It also ends when the page is gone, which the next
        // check tells apart.
        await Wait.Until(() => !this.Exists() || Layout is { Ready: true }, getToken(), Phase.LateWaits);
        awaitsCourse = false;
        if (!this.Exists())
            return;

        // Read after the wait, so the marks show the latest stage even if several refreshes came
        // in between.
        var (current, marked) = (Stages.CurrentStage, Stages.GetDotStages(region));
        foreach (var (index, stage) in marked.Index())
        {
            // Dots already on the map are reused in order, and the pool supplies the rest. With 5
            // in use and 7 marked stages, two more are taken.
            var dot = index < Dots.Count ? Dots[index] : dotsPool.GetItem();
            dot.UiRect.AnchoredPosition = PointOf(stage);
            dot.Initialize(stage, finished: stage.StageNumber < current.StageNumber, last: stage == marked[^1]);
        }

        // The pin is shown only on the map of the region where the fleet is.
        PlayerPin.Object.Active = current.Region == region;
        PlayerPin.UiRect.AnchoredPosition = PointOf(current);
        // The wait may end after the page has left the foreground, and OnWaiting has then already
        // unregistered the pin.
        if (IsActiveAndEnabled)
            registry.Register(UiElementId.MapPlayerPin, PlayerPin);
    }

    /// <summary>
    /// Needs a drawn course, or GetPointByProgress throws. On a course of 4 segments, progress
    /// 0.625 gives place 2.5, which is the middle of the third segment.
    /// </summary>
    private Vector2 PointOf(StageEntry stage) => Layout!.GetPointByProgress(Stages.GetStageProgressInRegion(stage));

    /// <summary>
    /// The name completes the key: "RegionTitle" becomes "MapProgressionPage_Text_RegionTitle".
    /// </summary>
    private string Text(string name, params ReadOnlySpan<(string, object?)> parameters) =>
        localization.GetTranslation($"MapProgressionPage_Text_{name}", parameters);

    public sealed record Argument(RegionEntry Region);
}
