/*
 * Describes one stage and lets the player step to its neighbours or open an enemy in the codex.
 * The arrows don't change the stage directly: they send an Argument through the screen manager,
 * and OnMessage stores its stage and refreshes. Refresh works out the neighbours again each time,
 * so the arrows also follow the fleet's progress while the popup is open. Game messages refresh
 * the same stage without changing the choice.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A stage's income and enemies. Its arrows step through the stages that the map marks, and the current one.</summary>
public sealed class StageInfoPopup : StandardFlowPopup<StageInfoPopup.Argument>,
    IMessageReceiver<Message.State.MainPlotStageChanged>, IMessageReceiver<Message.State.MainPlotStateUpdate>
{
    [Inject] private readonly MainStageService stages = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly UiElementsRegistry registry = null!;
    [Inject] private readonly Logger logger = null!;
    /// <summary>
    /// A null stageEntry means the current stage, and the popup then moves along with the fleet. A
    /// null previous or next means there is nothing to step to on that side.
    /// </summary>
    private StageEntry? stageEntry, previous, next;

    public Label Title { get; init; } = null!;

    public StageInfoProductivityPanel ProductivityPanel { get; init; } = null!;

    public ScrollView EnemyScrollView { get; init; } = null!;

    public EnemyList Enemies { get; init; } = null!;

    public UberUiComponent PreviousButton { get; init; } = null!;

    public UberUiComponent NextButton { get; init; } = null!;

    private StageEntry Stage => stageEntry ?? stages.CurrentStage;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        // The lambda reads the field at the click, so it sends the neighbour found by the latest
        // refresh.
        PreviousButton.OnClick += () => ScreenManager.EnqueueSendMessageToItem(Name, new Argument(previous));
        NextButton.OnClick += () => ScreenManager.EnqueueSendMessageToItem(Name, new Argument(next));
        Enemies.OnItemInstantiated += card => card.OnEnemyItemClicked += ShowInCodex;
    }

    public override void OnOpened(object? argument) => stageEntry = CurrentArgument?.StageEntry;

    public override Task ContentLoadingTask() => Refresh();

    public override void OnMessage(object message, object? sender, float timeWhenSent, string? foregroundStateWhenSent)
    {
        if (message is not Argument argument)
        {
            logger.LogRelease(LogLevel.Error, "StageInfoPopup was called without an argument of type Argument");
        }
        else if (argument.StageEntry is not null)
        {
            // A message without a stage never gets here and leaves the shown stage alone. The
            // pictures aren't awaited, since the popup is already open.
            stageEntry = argument.StageEntry;
            Refresh().Forget();
        }
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        registry.Unregister(UiElementId.StageInfoBossIcon);
    }

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed) => RefreshInPassing();

    public MessageAction OnMessageReceived(Message.State.MainPlotStateUpdate message, bool consumed) => RefreshInPassing();

    private MessageAction RefreshInPassing()
    {
        Refresh().Forget();
        return MessageAction.Ignored;
    }

    private Task Refresh()
    {
        var stage = Stage;
        // The current stage is added because the map may not mark it, and is dropped again if it
        // lies in another region. Having it twice does no harm, as only the nearest stage on each
        // side is picked.
        var allowed = stages.GetDotStages(stage.Region).Append(stages.CurrentStage).Where(other => other.Region == stage.Region).ToList();
        // With stages 5, 10 and 15 marked and 12 current, stage 10 gets 5 as previous and 12 as
        // next. At either end nothing is left to pick from, and the result is null.
        previous = allowed.Where(other => other.StageNumber < stage.StageNumber).MaxBy(other => other.StageNumber);
        next = allowed.Where(other => other.StageNumber > stage.StageNumber).MinBy(other => other.StageNumber);
        Offer(PreviousButton, previous);
        Offer(NextButton, next);
        Title.Text = NameOf(stage);
        ProductivityPanel.Setup(stages.GetProductivityInfo(stage));

        // The cards are about to be set up for another stage, which may have no boss, so the old
        // icon mustn't stay registered.
        registry.Unregister(UiElementId.StageInfoBossIcon);
        var boss = stage.BossTemplate.Boss;
        // The boss is passed separately, so a mob of the same name is left out here to avoid a
        // second card.
        var mobs = stage.BossTemplate.Mobs.Where(mob => mob.Name != boss?.Name).DistinctBy(mob => mob.Name);
        var pictures = Enemies.ShowStage(stage, boss, mobs, showTooltips: true);
        // Relies on ShowStage having made the cards by the time it returns its task, which stands
        // for the pictures alone.
        if (Enemies.Items.FirstOrDefault(card => card.IsBoss) is { } bossCard)
            registry.Register(UiElementId.StageInfoBossIcon, bossCard.Button);
        EnemyScrollView.Content.AnchoredPosition = Vector2.Zero;
        // Awaited through ContentLoadingTask on opening, and forgotten on later refreshes.
        return pictures;
    }

    private void Offer(UberUiComponent button, StageEntry? stage)
    {
        // An arrow without a target is hidden and its caption left alone.
        button.Object.Active = stage is not null;
        if (stage is not null)
            button.Object.Require<ButtonLook>().Caption?.Text = NameOf(stage);
    }

    private string NameOf(StageEntry stage) => localization.GetTranslation("StageInfoPopup_Text_Title", "stage", stage.StageNumber);

    /// <summary>
    /// Stage is read at the click, so the codex gets the enemies of the stage shown then.
    /// </summary>
    private void ShowInCodex(MobEntry mob) => ScreenManager.EnqueueGoToState(
        SMItem.SMScreen.EnemyDisplayPage,
        new EnemyDisplayPage.Argument(Stage, Stage.BossTemplate.Boss, [.. Stage.BossTemplate.Mobs.Distinct()], mob),
        TransitionType.Default);

    /// <summary>Also the screen message that makes an open popup show another stage.</summary>
    public sealed record Argument(StageEntry? StageEntry);
}
