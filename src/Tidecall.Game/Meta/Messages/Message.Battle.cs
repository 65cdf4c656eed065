using Tidecall.Game.Meta;
using Tidecall.Proto;

public static partial class Message
{
    public static partial class Battle
    {
        public sealed record FinishedQuickBattleAnimation;

        public sealed record ReachedFishingSpot;

        public sealed record ShowCoinsAnimation;

        public sealed record StartedQuickBattleAnimation;

        public sealed record BattleInfoReceived(StartBattleInfo BattleInfo);

        public sealed record BattleAboutToSetup(StartBattleInfo BattleInfo)
        {
            public BattleType Type => BattleInfo.MetaData.BattleType;
        }

        /// <summary>The boats move into their places.</summary>
        public sealed record BattlePositioningStarted(StartBattleInfo BattleInfo)
        {
            public BattleType Type => BattleInfo.MetaData.BattleType;
        }

        public sealed record BattleStarted(StartBattleInfo BattleInfo);

        /// <summary>
        /// The fight's ending has been shown and, after a boss, the treasure taken. A fight that goes on after its crew has changed ends twice.
        /// </summary>
        public sealed record BattleEnded(StartBattleInfo BattleInfo);

        /// <summary>
        /// The end time that the server set has passed, or a change of crew has cut the battle short, perhaps before the fight has begun. The
        /// reward waits in the rewards service.
        /// </summary>
        public sealed record BattleEndTime(StartBattleInfo BattleInfo);

        public sealed record ShowQuickBattleAnimation(StartBattleInfo BattleInfo);
    }
}
