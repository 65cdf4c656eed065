/*
 * Moves the team along the stages and answers where a stage lies in its region. The current stage
 * is read from the team's state, which MoveToStage changes before it raises one of two events and
 * publishes two messages. This class moves the team when it gets ready, when a battle ends and, if
 * no battle was known at the start, when the first one is received. Battle info also renews the
 * income from which GetProductivityInfo estimates other stages.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Meta;

/// <summary>Where the team is on the line of stages, how stages lie in their regions, and what they earn.</summary>
public sealed partial class MainStageService(
    StateServiceContext context, TeamService teamService, BattleService battleService, ILocalizationService localization)
    : BaseStateService(context), IInitializable, IDisposable,
        IMessageReceiver<Message.Battle.BattleEndTime>, IMessageReceiver<Message.Battle.BattleInfoReceived>
{
    // A team that arrives changes the stage without a word.
    private RegionEntry? announcedRegion;
    /// <summary>
    /// Set by EnsureReady when no battle is known yet, and cleared by the next battle info, whether
    /// or not that causes a move.
    /// </summary>
    private bool awaitsFirstBattle;

    /// <summary>A move within the region.</summary>
    public event Action? OnStageChanged;

    /// <summary>A move into another region.</summary>
    public event Action? OnRegionChanged;

    public StageEntry CurrentStage => Model.StagesById[teamService.TeamState.StageId];

    public RegionEntry CurrentRegion => CurrentStage.Region;

    public bool IsFightUnderWay => battleService.IsBattleAtSea;

    /// <summary>
    /// Stage numbers start at 1, so stage 1 has index 0.
    /// </summary>
    public int CurrentStageIndex => CurrentStage.StageNumber - 1;

    public float OvertakenPlayersFraction { get; private set; }

    /// <summary>
    /// Null until OnReady has put the default guess here; each battle info received then replaces
    /// it.
    /// </summary>
    public AfkProductivityInfo LatestProductivityInfo { get; private set; } = null!;

    /// <summary>
    /// Null without a known battle or once its end time has passed.
    /// </summary>
    private StageEntry? StageOfFight =>
        battleService.CurrentBattle?.MetaData is { } battle && battle.EndDateTime > ServerTime ? Model.StagesById[battle.StageId] : null;

    public void Initialize() => MessageHub.Subscribe(this);

    public void Dispose() => MessageHub.Unsubscribe(this);

    public override void OnReady()
    {
        base.OnReady();
        LatestProductivityInfo = AfkProductivityInfo.BuildDefault(Model, CurrentStage);
    }

    /// <summary>
    /// The server's team is already at the stage after a battle under way; the player still sees that battle's own, as soon as the battle
    /// is known.
    /// </summary>
    public async Task EnsureReady()
    {
        await teamService.EnsureReady();
        await AwaitBriefly(battleService.EnsureReady());
        // The wait above can end with the battle still unknown. The flag then lets the first
        // battle info make up for the move.
        awaitsFirstBattle = battleService.CurrentBattle is null;
        // Runs even when the stage stays the same, so that the region is recorded and listeners
        // hear of the starting stage.
        MoveToStage(StageOfFight ?? CurrentStage);
    }

    public void MoveToStage(int index, NumberingType numbering) =>
        MoveToStage(Model.StagesSorted[index.ConvertIndex(NumberingType.NonNegative, from: numbering)]);

    public void MoveToStage(StageEntry stage)
    {
        // Must be worked out before the team's stage is set, or CurrentRegion would already be the
        // new one. The announced region goes first: if an arriving team has silently gone from
        // region A to B, a move within B still counts as a change of region.
        var staysInRegion = stage.Region == (announcedRegion ?? CurrentRegion);
        teamService.SetCurrentStage(stage);
        announcedRegion = stage.Region;
        (staysInRegion ? OnStageChanged : OnRegionChanged)?.Invoke();
        MessageHub.PublishMessage(new Message.State.MainPlotStageChanged());
        MessageHub.PublishMessage(new Message.State.MainPlotStateUpdate());
    }

    /// <summary>A region without an environment of its own borrows one.</summary>
    public EnvironmentEntry GetCurrentStageEnvironment() => CurrentRegion.Environment ?? Model.GetAll<EnvironmentEntry>()[0];

    public List<StageEntry> GetRegionStages(RegionEntry region) => Model.Cache.StagesByRegion[region];

    public List<StageEntry> GetRegionStages(StageEntry stage) => GetRegionStages(stage.Region);

    public int GetStageIndex(StageEntry? stage, NumberingType numbering) =>
        (stage ?? CurrentStage).StageNumber.ConvertIndex(numbering, from: NumberingType.Positive);

    public int GetStageIndexInRegion(StageEntry stage, NumberingType numbering) =>
        GetRegionStages(stage).IndexOf(stage).ConvertIndex(numbering);

    /// <summary>From 0 to 1; 0 for a region that lies ahead of the stage and 1 for one behind it.</summary>
    public float GetStageProgressInRegion(StageEntry stage, RegionEntry? region = null)
    {
        // Fills in the default region here, because the comparison below needs it.
        var stages = GetRegionStages(region ??= stage.Region);
        // For a region that starts at stage 11, stage 7 gives 0 and stage 25 gives 1.
        if (region != stage.Region)
            return stages is [var first, ..] && stage.StageNumber < first.StageNumber ? 0 : 1;
        // The third of five stages gives 2 / 4 = 0.5. A region with a single stage counts as
        // complete, which also avoids dividing by zero.
        return stages.Count < 2 ? 1 : stages.IndexOf(stage) / (stages.Count - 1f);
    }

    public int GetRegionIndex(RegionEntry region, NumberingType numbering) =>
        Model.Cache.RegionsSorted.IndexOf<RegionEntry>(other => other == region).ConvertIndex(numbering);

    /// <summary>The stages marked on the map. The region's last one always is.</summary>
    public List<StageEntry> GetDotStages(RegionEntry region)
    {
        var stages = GetRegionStages(region);
        // The last stage is looked up only while a stage is being tested, so an empty region gives
        // an empty list.
        return stages.FindAll(stage => stage.NeedDot || stage == stages[^1]);
    }

    public string GetStageName(StageEntry stage) =>
        localization.GetTranslation("FullStageName", "region", localization.GetTranslation(stage.Region.Title), "stage", stage.StageNumber);

    /// <summary>
    /// Until the first battle info arrives, this builds on the default guess.
    /// </summary>
    public AfkProductivityInfo GetProductivityInfo(StageEntry stage) => AfkProductivityInfo.Build(Model, stage, LatestProductivityInfo);

    public MessageAction OnMessageReceived(Message.Battle.BattleEndTime message, bool consumed)
    {
        // Without an id the team stays where it is. The stage found for the id is compared once
        // more, so that no move is announced to the stage the team is already at.
        var next = message.BattleInfo.StateUpdateAfterBattle.StageIdAfterBattle;
        if (string.IsNullOrEmpty(next))
            Logger.LogRelease(LogLevel.Error, "No 'StageIdAfterBattle' provided in the battle info meta data!");
        else if (next != CurrentStage.Id && Model.GetNearestStage(next) is var stage && stage != CurrentStage)
            MoveToStage(stage);
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleInfoReceived message, bool consumed)
    {
        LatestProductivityInfo = AfkProductivityInfo.Build(Model, message.BattleInfo);
        OvertakenPlayersFraction = message.BattleInfo.StateUpdate.OvertakenPlayersFraction;
        // Published after both values are set, so that listeners read the new ones.
        MessageHub.PublishMessage(new Message.State.MainPlotStateUpdate());
        if (awaitsFirstBattle && StageOfFight is { } stage && stage != CurrentStage)
            MoveToStage(stage);
        awaitsFirstBattle = false;
        return MessageAction.Ignored;
    }
}
