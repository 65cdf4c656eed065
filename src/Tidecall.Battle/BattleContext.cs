namespace Tidecall.Battle;

/// <summary>The services that every entity, skill, status and action reaches.</summary>
public sealed class BattleContext
{
    // Far more than any skill needs, and still no visible stall.
    private const int MaxLoopPassesInTick = 10_000;

    private int loopPassesInTick;

    public BattleContext(TagLogger logger, IMessageHub hub, TelemetryType type)
    {
        Logger = logger;
        MessageHub = hub;
        ActionManager = new ActionManager(this);
        SkillManager = new SkillManager(this);
        JsonSettings = new EngineJson(logger);
        TelemetryManager = new TelemetryManager(this, type);
    }

    public TagLogger Logger { get; }
    public IMessageHub MessageHub { get; }
    public ActionManager ActionManager { get; }
    public SkillManager SkillManager { get; }
    public FastRandom Random { get; } = new(0);
    public TelemetryManager TelemetryManager { get; }
    public EngineJson JsonSettings { get; }

    internal BattlePool Pool { get; } = new();

    public void SetSeed(int seed) => Random.Reinitialise(seed);

    internal void BeginTick() => loopPassesInTick = 0;

    /// <summary>False when the tick's loops have run away: then each of them ends with the pass that it is in.</summary>
    internal bool AllowsLoopPass()
    {
        if (++loopPassesInTick == MaxLoopPassesInTick)
            LogError($"Loops of more than {MaxLoopPassesInTick} passes in one tick were cut short.");
        return loopPassesInTick < MaxLoopPassesInTick;
    }

    internal void LogError(string message) => Logger.LogRelease(LogLevel.Error, message);
}
