/*
 * Runs the game through battles at sea and records what the message hub says of them. The
 * constructor starts the game, alone or behind a socket, brings it to sea with popups closed, and
 * only then subscribes to the hub. From there the message handlers append to the lists, while the
 * waiting methods step the game until a condition on those lists or on the game's clock holds. A
 * test usually plans a battle, waits for a moment in it or for its end, and then reads the
 * records.
 */
using Tidecall.Battle;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Battles;

/// <summary>The whole game at sea, with a record of its battles and a player who closes every popup.</summary>
internal sealed class SeaRig : IDisposable,
    IMessageReceiver<Message.Battle.BattleStarted>, IMessageReceiver<Message.Battle.BattleEnded>,
    IMessageReceiver<Message.Battle.ShowCombatText>
{
    /// <summary>
    /// Matched as case-sensitive parts of a log line's text, so a line counts as trouble through
    /// its wording even when it is not marked as a problem.
    /// </summary>
    private static readonly string[] SignsOfTrouble =
    [
        "received the same battle", "previous one is still in process", "already one in progress", "Too long wait",
        "Boating context is not ready", "Boss fight reward is not expected",
    ];

    public SeaRig(bool overSocket = false)
    {
        if (overSocket)
            Socket = new MockBehindSocket(Game);
        else
            Game.Start();
        Game.ToSea().ClosePopups();
        Script = new BattleScript(Game);
        Game.Service<IMessageHub>().Subscribe(this);
    }

    public TestGame Game { get; } = new();
    public MockBehindSocket? Socket { get; }
    public BattleScript Script { get; }

    public List<string> Started { get; } = [];
    public List<Ending> Ended { get; } = [];
    public List<Message.Battle.ShowCombatText> Texts { get; } = [];

    /// <summary>
    /// Seconds that one step of a wait covers; a larger value makes long waits cheaper but checks
    /// conditions less often.
    /// </summary>
    public float Step { get; set; } = 1 / 30f;

    public NormalBattleController Controller => Game.Service<MainBattleManager>().NormalBattleController;
    public IBattleManager Simulation => Game.Service<IBattleManager>();
    public WorldManager World => Game.Service<WorldManager>();
    public DateTime Now => Game.Service<ITimeProvider>().GetTime();
    public long Coins => Game.Service<InventoryService>().GetQuantity(Game.Service<Model>().Settings.SoftCurrencyItem.Id);
    public int Stage => Game.Service<MainStageService>().CurrentStage.StageNumber;

    /// <summary>
    /// Evaluated anew on each enumeration, so a result kept before a battle also shows what was
    /// logged during it.
    /// </summary>
    public IEnumerable<string> Trouble =>
        Game.Log.Where(line => line.IsProblem || SignsOfTrouble.Any($"{line}".Contains)).Select(line => $"{line}");

    /// <summary>Lets the mock server's own first battle, which came with the hero, run out. It is paid once no popup is open.</summary>
    public GetCurrentBattleReply PlanFirst(PlannedBattle plan)
    {
        // Must be read before planning and waiting, because the wait below is for the end of this
        // battle and not of the planned one.
        var first = Game.Service<BattleService>().LastBattle!;
        var planned = Script.Plan(plan);
        Until(() => Now > first.MetaData.EndDateTime.AddSeconds(1) && !Game.Service<ScreenManager>().IsAnyPopupVisible());
        Game.Frames(2);
        return planned;
    }

    /// <summary>
    /// The condition alone ends the wait: closing a popup is a side effect of the check and reports
    /// false each time. The condition is tested first, so no key is pressed once it holds.
    /// </summary>
    public void Until(Func<bool> condition, float seconds = 150)
    {
        var nextPress = 0f;
        Game.RunUntil(() => condition() || CloseAnyPopup(), seconds, Step);

        bool CloseAnyPopup()
        {
            // With a popup pressed at 10.0 the next press comes at 10.2 at the earliest, which is
            // about six steps at the default step.
            if (Clock.Time < nextPress || !Game.Service<ScreenManager>().IsAnyPopupVisible())
                return false;

            // Often, since a popup ignores the key at first, and the next battle must be planned before it is asked for.
            nextPress = Clock.Time + 0.2f;
            Game.PressBack();
            return false;
        }
    }

    public void UntilSecond(GetCurrentBattleReply battle, double seconds) =>
        Until(() => Now >= TimeUtils.UtcTimeMs(battle.StartTime).AddSeconds(seconds));

    /// <summary>
    /// Finds the battle by its id but returns the newest record, so call it before any later battle
    /// has ended.
    /// </summary>
    public Ending UntilEnd(GetCurrentBattleReply battle)
    {
        Until(() => Ended.Exists(ending => ending.Battle.BattleId == battle.Id));
        return Ended[^1];
    }

    /// <summary>
    /// Adds exactly the experience that is still missing, which makes it one level whatever the
    /// character had before.
    /// </summary>
    public void GainLevel()
    {
        var missing = Game.Service<CharacterService>().GetRemainingExpNeededForLevelUp();
        Game.Service<InventoryService>().AddItem(Game.Service<Model>().Settings.ExperienceItem.ToInventoryItem(missing));
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleStarted message, bool consumed) =>
        Note(Started, message.BattleInfo.MetaData.BattleId);

    /// <summary>
    /// Outcome and hash are taken while the message is being handled, since the simulation is
    /// shared and a later battle would change what it reports.
    /// </summary>
    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed) =>
        Note(Ended, new Ending(message.BattleInfo.MetaData, Simulation.Outcome, Simulation.GetTelemetryHash()));

    public MessageAction OnMessageReceived(Message.Battle.ShowCombatText message, bool consumed) => Note(Texts, message);

    public void Dispose()
    {
        Game.Dispose();
        Socket?.Dispose();
    }

    /// <summary>
    /// Answers that the message was ignored, so the rig only listens and does not claim it.
    /// </summary>
    private static MessageAction Note<T>(List<T> record, T entry)
    {
        record.Add(entry);
        return MessageAction.Ignored;
    }

    /// <summary>What the server said of a battle, and what the scene's simulation made of it.</summary>
    public sealed record Ending(BattleMetaData Battle, BattleOutcome? Outcome, int Hash)
    {
        /// <summary>
        /// A missing outcome equals neither value, so a battle that the simulation did not decide
        /// counts as disagreement.
        /// </summary>
        public bool Agrees => Outcome == (Battle.IsWon ? BattleOutcome.PlayerWin : BattleOutcome.PlayerLoss);
    }
}
