using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

public static partial class Message
{
    /// <summary>Changes of the player's and the active character's state.</summary>
    public static class State
    {
        public sealed record AuthLinkingChanged;

        public sealed record AutoBossChallengeCountChanged;

        public sealed record CharacterExperienceChanged;

        public sealed record CharacterInitialized;

        /// <summary>Also the argument of the level-up popup, which may join several.</summary>
        public sealed record CharacterLevelChanged(
            int PreviousLevel,
            int NewLevel,
            IReadOnlyDictionary<StatType, int> PreviousStats,
            IReadOnlyDictionary<StatType, int> NewStats,
            long PreviousPower,
            long NewPower);

        /// <summary>The player has other characters than the list said.</summary>
        public sealed record CharacterSummariesChanged;

        /// <summary>The tracked summary of the character (level, stats, power) changed.</summary>
        public sealed record CharacterStateStatsChanged;

        public sealed record CharacterStatsChanged;

        public sealed record DailyGoalsChanged;

        /// <summary>The platform's online services, which the store needs, are ready.</summary>
        public sealed record EngineServicesInitialized;

        public sealed record EquipmentSlotsUpgraded(long PowerDifference, EquipmentSlotType[] EnhancedSlots);

        /// <param name="Items">What was newly put on.</param>
        public sealed record EquipmentsChanged(EquipmentInventoryItem[] Items, long PowerDifference);

        /// <summary>Announced at most once in a frame.</summary>
        public sealed record InventoryChanged;

        public sealed record MainPlotStageChanged;

        /// <summary>The progress figures changed: idle productivity, or the share of players overtaken.</summary>
        public sealed record MainPlotStateUpdate;

        public sealed record MechanicsAvailabilityChange;

        public sealed record NotificationAcknowledged(NotificationData NotificationData);

        public sealed record NotificationScheduled(NotificationData NotificationData);

        public sealed record PlayerInitialized;

        public sealed record PurchaseCompleted(StoreProduct Product);

        public sealed record PurchaseFailed(
            PurchaseFailed.Reason FailureReason, StoreProduct? Product, StoreFailureReason? StoreFailureReason = null)
        {
            public PurchaseFailed(Reason reason, Purchase purchase) : this(reason, null, null) => Purchase = purchase;

            public enum Reason { StoreNotReady, InvalidId, ProductNotAvailable, AlreadyRunning, InvalidReceipt, StoreFailed }

            public Purchase? Purchase { get; }

            public string? Id => Product?.Id ?? Purchase?.PurchaseCost.StoreId;
        }

        public sealed record QuickBattlePriceChanged;

        /// <param name="NewRewards">Empty when rewards were consumed.</param>
        public sealed record RewardsChanged(IReadOnlyList<RewardData> NewRewards);

        public sealed record SkillsChanged;

        public sealed record StorePricesChanged(bool Success);

        public sealed record SuitableCharactersChange;

        public sealed record SuitableTeamsChange;

        public sealed record TeamChanged(TeamChangeData TeamChangeData);

        public sealed record TeamStatusChanged;
    }
}
