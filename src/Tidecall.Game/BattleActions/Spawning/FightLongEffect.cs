using Tidecall.Battle;

namespace Tidecall.Game.BattleActions;

/// <summary>For what a status shows. The simulation ends no status with the fight, so its effect goes back to the pool by itself.</summary>
public sealed class FightLongEffect : Component, IMessageReceiver<EndBattleEvent>
{
    [Inject] private readonly IBattleManager simulation = null!;

    public MessageAction OnMessageReceived(EndBattleEvent message, bool consumed)
    {
        Object.Require<BattleActionAsset>().ReleaseAsset();
        return MessageAction.Ignored;
    }

    protected override void OnEnabled() => simulation.SubscribeMessageListener(this);

    protected override void OnDisabled() => simulation.UnsubscribeMessageListener(this);
}
