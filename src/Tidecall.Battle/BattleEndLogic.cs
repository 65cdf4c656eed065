namespace Tidecall.Battle;

public sealed class BattleEndLogic(Team playerTeam, Team enemyTeam)
{
    public const double MaxBattleDuration = 300;

    private BattleOutcome? result;

    /// <summary>The running sum of the ticks, with all its rounding.</summary>
    public double ElapsedTime { get; set; }

    /// <summary>The first outcome found stays for good.</summary>
    public BattleOutcome? Outcome => result ??= FindOutcome();

    public void Tick(double dt) => ElapsedTime += dt;

    private static bool AllDead(Team team) => team.Entities.TrueForAll(entity => entity.IsDead);

    private BattleOutcome? FindOutcome()
    {
        if (ElapsedTime > MaxBattleDuration)
            return BattleOutcome.Expired;
        if (AllDead(playerTeam))
            return BattleOutcome.PlayerLoss;
        return AllDead(enemyTeam) ? BattleOutcome.PlayerWin : null;
    }
}
