namespace Tidecall.Game.Meta;

/// <summary>Counts logins and battles.</summary>
public sealed class CharacterStatsCollector(IMessageHub messageHub, CharacterStatsService statsService)
    : IInitializable, IDisposable, IMessageReceiver<Message.Battle.BattleEnded>, IMessageReceiver<Message.State.CharacterInitialized>
{
    private DateTime latest;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        // A fight that goes on after its crew has changed ends twice.
        var battle = message.BattleInfo.MetaData;
        if (battle.StartDateTime == latest)
            return MessageAction.Ignored;
        latest = battle.StartDateTime;
        statsService.Change(stats =>
        {
            if (!battle.IsWithBoss)
            {
                stats.MinionsFightsFinishedCount++;
                return;
            }

            stats.BossFightsFinishedCount++;
            if (battle.IsWon)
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
            if (stats.LastLoginTime.Date != now.Date)
                stats.LoginsDays++;
            stats.LastLoginTime = now;
            stats.LoginsCount++;
        });
        return MessageAction.Ignored;
    }
}
