/*
 * Turns two messages into counter changes, each made through CharacterStatsService.Change, which
 * also announces and saves them. An ended battle counts as a minion fight, or as a boss fight with
 * a victory or a defeat. An initialized character counts as a login.
 */
namespace Tidecall.Game.Meta;

/// <summary>Counts logins and battles.</summary>
public sealed class CharacterStatsCollector(IMessageHub messageHub, CharacterStatsService statsService)
    : IInitializable, IDisposable, IMessageReceiver<Message.Battle.BattleEnded>, IMessageReceiver<Message.State.CharacterInitialized>
{
    /// <summary>
    /// The battle counted last; null before the first one. It lives in memory only.
    /// </summary>
    private StartBattleInfo? latest;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        // A fight that goes on after its crew has changed ends twice.
        if (message.BattleInfo.IsSameFightAs(latest))
            return MessageAction.Ignored;
        // Set before the change, because the lambda below reads this field.
        latest = message.BattleInfo;
        statsService.Change(stats =>
        {
            if (!latest.IsBossBattle)
            {
                stats.MinionsFightsFinishedCount++;
                return;
            }

            stats.BossFightsFinishedCount++;
            if (latest.MetaData.IsWon)
                stats.BossVictoriesCount++;
            else
                stats.BossDefeatsCount++;
        });
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.CharacterInitialized message, bool consumed)
    {
        statsService.Change(stats =>
        {
            var now = Clock.UtcNow;
            // Compares calendar dates, not elapsed time: logins at 23:59 and 00:01 make two days,
            // two logins on one date make one. It must come before LastLoginTime is overwritten.
            if (stats.LastLoginTime.Date != now.Date)
                stats.LoginsDays++;
            stats.LastLoginTime = now;
            stats.LoginsCount++;
        });
        return MessageAction.Ignored;
    }
}
