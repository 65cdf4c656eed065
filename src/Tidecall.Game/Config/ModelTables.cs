/*
 * Pairs the name of each listed table with the record class that its rows become. Nothing is read
 * here: ModelParserSettings indexes such associations by name, and ModelParser walks them in
 * order. Where several tables share one class, a helper adds a callback that writes the table's
 * class type or enemy type into the row. ModelParser runs that callback after the record's own
 * OnParsed, so OnParsed can't rely on the stamped value yet.
 */
using Tidecall.Proto;
using static Tidecall.Game.Config.ModelParserSettings;

namespace Tidecall.Game.Config;

/// <summary>The tables of the configuration document. Tables that share a record type stamp each record with its origin.</summary>
internal static class ModelTables
{
    /// <summary>
    /// Order matters when ids collide, because the parser keeps the row it registers first and
    /// reports the later one. A name may occur only once in an array: ModelParserSettings makes a
    /// dictionary of it, which refuses a second equal key.
    /// </summary>
    public static readonly TypeAssociation[] Plain =
    [
        Table<StageEntry>("stages"),
        Table<RegionEntry>("regions"),
        Table<EnvironmentEntry>("environments"),
        Table<EnemyTeamTemplateEntry>("mobsTemplates"),
        Table<MobEntry>("mobs"),
        Table<SimpleItemEntry>("simpleItems"),
        Table<EquipmentItemEntry>("equipmentItems"),
        Table<EquipmentStatEntry>("equipmentStats"),
        Table<SlotUpgradeCostEntry>("slotUpgradeCosts"),
        SlotStats(ClassType.Tank1),
        SlotStats(ClassType.Dps1),
        SlotStats(ClassType.Support1),
        SlotStats(ClassType.Dps2),
        SlotStats(ClassType.Support2),
        Table<TutorialCheckpointEntry>("tutorialCheckpoints"),
        Table<CharacterClassEntry>("characterClasses"),
        Table<CharacterClassCardEntry>("characterClassCards"),
        Table<RpgEngineEntityDataEntry>("rpgEngineEntityData"),
        Table<RpgEngineJsonEntry>("rpgEngineMiscellaneousJsons"),
        Table<AvailabilityConditionEntry>("availabilityConditions"),
        Table<InfoPopupEntry>("infoPopups"),
        Table<DailyGoalEntry>("dailyGoals"),
        Table<RemoteBundlePath>("remoteBundlePaths"),
        Table<ShopOfferEntry>("shopOffers"),
        Table<PurchaseEntry>("purchases"),
        Table<SkillItemEntry>("skillItems"),
        Table<SkillDefinitionEntry>("skillDefinitions"),
        Table<PromoTriggerEntry>("promoTriggers"),
        Table<ActionSequenceEntry>("skillSharedDefinitions"),
        Table<RewardEntry>("rewards"),
    ];

    public static readonly TypeAssociation[] Parameter =
    [
        Table<Settings>("settings"),
        Table<StatPowersEntry>("statPowers"),
        Table<RpgEnginePlayerLayouters>("rpgEnginePlayerLayouters"),
    ];

    /// <summary>
    /// Tables of a shared class end up in one list, in the order in which the parser is given them.
    /// Only the stamp tells their rows apart afterwards.
    /// </summary>
    public static readonly TypeAssociation[] Join =
    [
        LevelStats(ClassType.Support1),
        LevelStats(ClassType.Tank1),
        LevelStats(ClassType.Dps1),
        LevelStats(ClassType.Dps2),
        LevelStats(ClassType.Support2),
        Table<CharacterLevelEntry>("characterLevels"),
        EnemyStats("mobStats", EnemyStatsType.Mobs),
        EnemyStats("bossMobStats", EnemyStatsType.BossMobs),
        EnemyStats("bossStats", EnemyStatsType.Boss),
        Table<CharacterClassAssetsEntry>("characterClassAssets"),
        Table<ErrorRuleEntry>("errorRules"),
        Table<ShopkeeperEntry>("shopkeepers"),
        Table<DeviceRamEntry>("deviceRamBudget"),
        Table<BossSkillEntry>("bossSkills"),
        Progression(ClassType.Dps1),
        Progression(ClassType.Dps2),
        Progression(ClassType.Support1),
        Progression(ClassType.Support2),
        Progression(ClassType.Tank1),
        Table<BossSkillVisualEntry>("bossSkillVisuals"),
    ];

    /// <summary>
    /// The enum member's name is part of the table's name: ClassType.Tank1 asks for
    /// "slotStatsTank1". Renaming the member changes which table is looked up, and a table that
    /// isn't found is only reported.
    /// </summary>
    private static TypeAssociation SlotStats(ClassType type) => Table<SlotStatsClassEntry>($"slotStats{type}", row => row.ClassType = type);

    private static TypeAssociation LevelStats(ClassType type) =>
        Table<CharacterLevelStatsEntry>($"statsChar{type}", row => row.ClassType = type);

    private static TypeAssociation Progression(ClassType type) =>
        Table<SkillProgressionEntry>($"skillsProgression{type}", row => row.ClassType = type);

    /// <summary>
    /// The name is passed in because it doesn't follow from the enum: Boss goes with "bossStats",
    /// but Mobs with "mobStats".
    /// </summary>
    private static TypeAssociation EnemyStats(string name, EnemyStatsType type) =>
        Table<EnemyStatsEntry>(name, row => row.EnemyStatsType = type);

    /// <summary>
    /// Without a stamp the association has no callback, and only the record's own OnParsed runs.
    /// </summary>
    private static TypeAssociation Table<T>(string name, Action<T>? stamp = null) where T : BaseModelItem, new() =>
        new TypeAssociation<T>(name, stamp);
}
