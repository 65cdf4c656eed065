/*
 * Takes a battle from its data to its outcome and gives outside code access to its entities and
 * messages. StartBattle seeds the random source, loads actions and skills and builds both teams.
 * OnTick and FastForwardBattle then turn time into fixed ticks, and the tick that finds an outcome
 * calls StopBattle. Teams and end logic are made anew for each battle, while the context and its
 * message hub serve them all. Receivers may call back in during a publish, so the state has to be
 * in order before each one.
 */
namespace Tidecall.Battle;

/// <summary>Runs one battle at a time in fixed ticks. The server runs the same simulation, so every order and every draw counts.</summary>
public class BattleManagerCore : IBattleManager
{
    public const string LogTag = "[<color=#ff00c8><b>BattleEngine</b></color>]";
    public const double FixedTick = 1.0 / 30;

    private readonly BattleContext battleContext;
    private bool shouldSendStartEvent;
    private BattleEndLogic? endLogic;
    /// <summary>
    /// Frame time not yet spent on ticks: a frame of 0.05 s runs one tick and leaves about 0.017 s
    /// for the next frame.
    /// </summary>
    private double tickAccumulator;
    private Team? playerTeam;
    private Team? enemyTeam;
    private EndBattleEvent endEvent = new();
    /// <summary>
    /// Above zero while teams are ticking and pooled objects may be in use. It is a count because a
    /// receiver can set off ticks within a tick.
    /// </summary>
    private int ticksUnderWay;

    public BattleManagerCore(Logger loggingService, TelemetryType telemetryType) =>
        battleContext = new BattleContext(loggingService.Get(LogTag), new MessageHub(), telemetryType);

    public Version Version => RPGEngineVersion.Value;
    public bool IsPaused { get; set; }
    public bool IsBattleStarted { get; set; }
    public BattleOutcome? Outcome => endLogic?.Outcome;
    /// <summary>
    /// It is -1 before the first battle, and stays readable after a battle has stopped because
    /// endLogic is kept.
    /// </summary>
    public double Duration => endLogic?.ElapsedTime ?? -1;

    private IMessageHub Hub => battleContext.MessageHub;

    public void StartBattle(BattleData model, bool unpause)
    {
        // Checked before anything is touched, so refused data leaves a running battle as it was.
        if (BattleDataCheck.FindFault(model) is { } fault)
        {
            battleContext.LogError($"Refused to start a battle: {fault}");
            return;
        }

        // When a receiver starts a battle from within a tick, the rest of that tick still works with what the old one borrowed.
        if (ticksUnderWay == 0)
            battleContext.Pool.TakeAllBack();

        // This reorders the caller's own lists. The order of entities has to match the server's.
        model.PlayerTeamData.Entities.Sort();
        model.EnemyTeamData.Entities.Sort();
        // Seeded before the teams are set up, so that any draw made there already belongs to this
        // battle's sequence.
        battleContext.SetSeed(model.RngSeed);
        battleContext.ActionManager.InitActions(model.SharedActionsData);
        battleContext.SkillManager.InitSkills(model.SkillsData);
        foreach (var skill in model.SkillsData.Values)
            battleContext.ActionManager.ReadAhead(skill);
        battleContext.TelemetryManager.Clear();
        shouldSendStartEvent = true;

        // Not from the pool: its first receiver may start the next battle before the others have seen it.
        endEvent = new EndBattleEvent();

        var players = playerTeam = new Team(battleContext);
        var enemies = enemyTeam = new Team(battleContext) { OpponentTeam = players };
        // Each team has its opponent before either Init runs.
        players.OpponentTeam = enemies;
        players.Init(model.PlayerTeamData);
        enemies.Init(model.EnemyTeamData);
        endLogic = new BattleEndLogic(players, enemies);

        IsBattleStarted = true;
        IsPaused = !unpause;
        CheckSendStartEvent();
    }

    /// <summary>Turns a frame's time into ticks.</summary>
    public void OnTick(double dt)
    {
        if (IsPaused || !IsBattleStarted)
            return;

        tickAccumulator += dt;
        while (tickAccumulator >= FixedTick)
        {
            OnFixedTick();
            tickAccumulator -= FixedTick;
        }
    }

    public void FastForwardBattle(double elapsedTime, bool autoUnpause)
    {
        // Sends a start event that is still waiting before the first tick. The pause that follows
        // keeps OnTick from adding ticks of its own if a receiver calls it meanwhile.
        if (IsPaused)
            UnpauseBattle();

        IsPaused = true;
        // Rounded up to whole ticks: 0.05 s is 1.5 ticks and runs 2. Zero or less means running
        // until the battle ends, which the time limit in BattleEndLogic brings about at the
        // latest.
        var ticks = elapsedTime > 0 ? Math.Ceiling(elapsedTime / FixedTick) : double.PositiveInfinity;
        for (; IsBattleStarted && ticks >= 1; ticks--)
            OnFixedTick();

        if (autoUnpause)
            UnpauseBattle();
    }

    public void PauseBattle() => IsPaused = true;

    public void UnpauseBattle()
    {
        IsPaused = false;
        CheckSendStartEvent();
    }

    public void StopBattle()
    {
        if (!IsBattleStarted)
            return;

        // Cleared before publishing, so that a receiver calling StopBattle again returns at once,
        // and a battle started by a receiver can be recognised below.
        IsBattleStarted = false;
        (endEvent.Outcome, endEvent.Duration) = (Outcome, Duration);
        Hub.PublishMessage(endEvent);

        // A receiver of the end may have started the next battle already.
        if (!IsBattleStarted)
            playerTeam = enemyTeam = null;
    }

    public Vector2d GetEntityPosition(string entityID) => FindEntity(entityID)?.Position ?? default;

    public void SubscribeEntityObserver(IEntityObserver observer) => FindEntity(observer.EntityID)?.AddEntityObserver(observer);

    public void UnsubscribeEntityObserver(IEntityObserver observer) => FindEntity(observer.EntityID)?.RemoveEntityObserver(observer);

    public void SubscribeMessageListener<T>(IMessageReceiver<T> receiver, int priority = 0) => Hub.Subscribe(receiver, priority);

    public void UnsubscribeMessageListener<T>(IMessageReceiver<T> receiver) => Hub.Unsubscribe(receiver);

    public bool IsMessageListenerSubscribed<T>(IMessageReceiver<T> receiver) => Hub.IsSubscribed(receiver);

    public void SubscribeMessageListener(object receiver, int priority = 0) => Hub.Subscribe(receiver, priority);

    public void UnsubscribeMessageListener(object receiver) => Hub.Unsubscribe(receiver);

    public int GetTelemetryHash() => battleContext.TelemetryManager.Hash;

    public IReadOnlyList<string> GetFullTelemetry() => battleContext.TelemetryManager.Entries;

    /// <summary>
    /// After a stop both teams are null, so nothing is found: positions are default and observer
    /// calls do nothing.
    /// </summary>
    private Entity? FindEntity(string id) => playerTeam?.GetEntityWithId(id) ?? enemyTeam?.GetEntityWithId(id);

    private void OnFixedTick()
    {
        ticksUnderWay++;
        battleContext.BeginTick();
        try
        {
            playerTeam?.Tick(FixedTick);
            enemyTeam?.Tick(FixedTick);
        }
        finally
        {
            // In a finally block, because a count left too high after an exception would keep
            // StartBattle from ever taking the pool's objects back.
            ticksUnderWay--;
        }

        // Judged after both teams have moved. If both are wiped out in the same tick, it is the
        // player's loss, as that is tested first.
        endLogic?.Tick(FixedTick);
        if (Outcome is not null)
            StopBattle();
    }

    private void CheckSendStartEvent()
    {
        if (!shouldSendStartEvent || IsPaused || !IsBattleStarted)
            return;

        // Cleared before publishing, so that a receiver that unpauses does not send the event
        // twice. A battle started paused is announced on its first unpause.
        shouldSendStartEvent = false;
        Hub.PublishMessage(new StartBattleEvent());
    }
}
