using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.World;

/// <summary>The fleet: the player's own boat and those of three teammates, and the state that battles put them in.</summary>
public sealed class Player : ComponentSubscriber,
    IMessageReceiver<Message.Battle.BattlePositioningStarted>,
    IMessageReceiver<Message.Battle.BattleEnded>,
    IMessageReceiver<Message.Battle.StartedQuickBattleAnimation>,
    IMessageReceiver<Message.Battle.FinishedQuickBattleAnimation>
{
    [Inject] private readonly CameraManager cameraManager = null!;
    [Inject] private readonly IVoyage voyage = null!;
    [Inject] private readonly ISeaSounds sounds = null!;
    [Inject] private readonly Model model = null!;
    [Inject] private readonly Logger logger = null!;

    private HashSet<string> crew = [];

    /// <summary>At every setting of the state, changed or not.</summary>
    public event Action<State>? OnCurrentStateChanged;

    public enum State { Sailing, Fighting, BossFighting, QuickBattle, BossFirstApproach }

    public Boat BoatPlayer { get; init; } = null!;

    public List<Boat> ListBoatFriends { get; init; } = [];

    /// <summary>Asks the main menu to play the player boat's upgrade effect when the sea is next shown.</summary>
    [Authored]
    public bool ShowStatUpgradeVFX { get; set; }

    /// <summary>The player's boat first. A boat for which the team has no member is switched off.</summary>
    public List<Boat> ListAllBoats => field ??= [BoatPlayer, .. ListBoatFriends];

    public State CurrentState { get; private set; }

    public Vector3 GetPlayerPosition() => Object.Position;

    public void SetCurrentState(State state)
    {
        CurrentState = state;
        OnCurrentStateChanged?.Invoke(state);
        cameraManager.SetCurrentState(state);
        sounds.OnFleetStateChanged(state);
        if (state is State.Sailing or State.Fighting or State.BossFighting)
            ListAllBoats.ForEach(boat => boat.SetCanPickNextTargetPosition(state == State.Sailing));
    }

    /// <summary>Whether the boats were set up for these members.</summary>
    public bool HasCrew(IEnumerable<TeamMemberSummary> members) => crew.SetEquals(members.Select(member => member.Id));

    public async Task SetupBoats()
    {
        crew = [.. voyage.Team.Select(member => member.Id)];
        var own = voyage.Team.FirstOrDefault(member => member.IsPlayerCharacter);
        var members = voyage.Team.Where(member => member != own).Prepend(own).ToList();
        await Task.WhenAll(ListAllBoats.Select((boat, index) => boat.Setup(members.ElementAtOrDefault(index))));
        cameraManager.SetTargetGroup([.. ListAllBoats.Select(boat => boat.Object)]);
    }

    public Task RestoreRegularBoats() => SetupBoats();

    public MessageAction OnMessageReceived(Message.Battle.BattlePositioningStarted message, bool consumed) =>
        Become(message.Type is BattleType.Boss or BattleType.BossAuto ? State.BossFighting : State.Fighting);

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed) => Become(State.Sailing);

    public MessageAction OnMessageReceived(Message.Battle.StartedQuickBattleAnimation message, bool consumed) => Become(State.QuickBattle);

    public MessageAction OnMessageReceived(Message.Battle.FinishedQuickBattleAnimation message, bool consumed) => Become(State.Sailing);

    protected override void OnCreated() => SetSail().Forget();

    private async Task SetSail()
    {
        var setup = SetupBoats();
        Host.Guard(LineUp);
        await setup;
        voyage.StartBattles(ListAllBoats);
        SetCurrentState(State.Sailing);
    }

    // Before the models come, so that nobody sees it.
    private void LineUp()
    {
        var placeOf = Formation.Of(voyage.Team, model, logger);
        foreach (var boat in ListAllBoats)
        {
            if (boat.TeamMemberSummary is not { } member)
                continue;
            boat.Object.LocalPosition = placeOf(member);
            boat.PickNextTargetPosition();
        }
    }

    private MessageAction Become(State state)
    {
        SetCurrentState(state);
        return MessageAction.Ignored;
    }
}
