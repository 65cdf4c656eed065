public static partial class Message
{
    /// <summary>The course of a battle in the scene.</summary>
    public static partial class Battle
    {
        public sealed record FinishedQuickBattleAnimation;

        public sealed record ReachedFishingSpot;

        public sealed record ShowCoinsAnimation;

        public sealed record StartedQuickBattleAnimation;
    }

    public static class World
    {
        /// <summary>
        /// Lets BattleService's Tick ask for battles, as RegionChangeFinished does.
        /// </summary>
        public sealed record EnvironmentInitialized;

        /// <summary>
        /// BattleService's Tick asks for no battle after this until RegionChangeFinished or
        /// EnvironmentInitialized arrives.
        /// </summary>
        public sealed record RegionChangeStarted;

        public sealed record RegionChangeFinished;
    }
}
