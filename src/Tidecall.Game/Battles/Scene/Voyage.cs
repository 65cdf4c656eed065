using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>The voyage of a session: the team's own members, through the regions of the main plot.</summary>
public sealed class Voyage(
    EnvironmentsBundleService environments,
    EntityBundleService entities,
    MainStageService stages,
    TeamService teamService,
    MechanicsAvailabilityService mechanics,
    CharacterService characters,
    ServerSyncCharacterClientDataStorage storage,
    IMessageHub messageHub,
    Model model,
    IResolver resolver) : IVoyage, IInitializable, IDisposable,
        IMessageReceiver<Message.Battle.BattleInfoReceived>, IMessageReceiver<Message.Battle.BattleEndTime>,
        IMessageReceiver<Message.ScreenManager.PopupShown>
{
    // All heroes used to share it, and those who had it keep it.
    private const string SharedKey = "finishedLastStage";

    private IFleetBattles? battles;
    private int finishedStage;

    public event Action RegionChanged
    {
        add => stages.OnRegionChanged += value;
        remove => stages.OnRegionChanged -= value;
    }

    public IBundleService<EnvironmentBundleData> Environments => environments;

    public IBundleService<EntityBundleData> Entities => entities;

    public RegionEntry CurrentRegion => stages.CurrentRegion;

    public EnvironmentEntry CurrentEnvironment => stages.GetCurrentStageEnvironment();

    public bool IsFightUnderWay => stages.IsFightUnderWay;

    public int StagesBeaten => stages.CurrentStage.StageNumber == finishedStage ? finishedStage : stages.CurrentStageIndex;

    public IReadOnlyList<TeamMemberSummary> Team => teamService.TeamCharacters;

    public ValueStack<bool> GameAvailability => mechanics.Game;

    public SceneObject? Boss => battles?.Boss;

    // The plot stays at its last stage, so only this tells that its boss has fallen.
    private string FinishedStageKey => $"{SharedKey}_{characters.ActiveCharacter.Id}";

    // That which the player was last told of, be it in an earlier session.
    private RegionEntry? KnownRegion => model.GetOrDefault<RegionEntry>(storage.GetString(KnownRegionKey));

    private string KnownRegionKey => $"knownRegion_{characters.ActiveCharacter.Id}";

    public void Initialize()
    {
        RecallFinishedStage();

        // The first sea of a hero's life is no news.
        if (KnownRegion is null)
            storage.SetString(KnownRegionKey, CurrentRegion.Id);
        messageHub.Subscribe(this);
    }

    public void Dispose() => messageHub.Unsubscribe(this);

    // Whoever quits during the fight is never told of its end.
    public MessageAction OnMessageReceived(Message.Battle.BattleInfoReceived message, bool consumed) =>
        NoteFinishedStage(message.BattleInfo);

    public MessageAction OnMessageReceived(Message.Battle.BattleEndTime message, bool consumed)
    {
        NoteFinishedStage(message.BattleInfo);
        RecallFinishedStage();
        return MessageAction.Ignored;
    }

    // The battles need the world, so they can't be asked for while this is being made.
    public void StartBattles(List<Boat> boats) => (battles = resolver.TryResolve<IFleetBattles>())?.Setup(boats);

    public bool IsBeyond(RegionEntry region) =>
        stages.GetRegionIndex(CurrentRegion, NumberingType.NonNegative) > stages.GetRegionIndex(region, NumberingType.NonNegative);

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupShown message, bool consumed)
    {
        if (message.Element is RegionUnlockedPopup card)
            storage.SetString(KnownRegionKey, card.Region.Id);
        return MessageAction.Ignored;
    }

    public void AnnounceRegion()
    {
        if (KnownRegion == CurrentRegion)
            return;
        var card = ShowPopupRequest.For(SMItem.SMPopup.RegionUnlockedPopup, new RegionUnlockedPopup.Argument(CurrentRegion));
        messageHub.PublishMessage(new Message.Ui.RequestShowPopup(card));
    }

    private MessageAction NoteFinishedStage(StartBattleInfo info)
    {
        var (battle, last) = (info.MetaData, model.StagesSorted[^1]);
        if (battle is { IsWon: true, IsWithBoss: true } && battle.StageId == last.Id && finishedStage != last.StageNumber)
            storage.SetInt(FinishedStageKey, last.StageNumber);
        return MessageAction.Ignored;
    }

    private void RecallFinishedStage() => finishedStage = storage.GetInt(FinishedStageKey, storage.GetInt(SharedKey));
}
