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

        /// <summary>The fight is over.</summary>
        public sealed record BattleEnded(StartBattleInfo BattleInfo);

        /// <summary>The end time that the server set has passed, and the reward was applied.</summary>
        public sealed record BattleEndTime(StartBattleInfo BattleInfo);

        public sealed record ShowQuickBattleAnimation(StartBattleInfo BattleInfo);
    }
}
