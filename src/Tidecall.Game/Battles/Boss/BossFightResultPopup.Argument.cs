/*
 * Carries a boss battle to its result popup and takes the reward from the battle's state update.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Battles;

public sealed partial class BossFightResultPopup
{
    public sealed record Argument(StartBattleInfo Battle) : IRewardPopupData
    {
        public RewardData? Reward => Battle.StateUpdateAfterBattle.Reward;
    }
}
