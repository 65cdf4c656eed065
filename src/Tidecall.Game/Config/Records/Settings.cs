/*
 * Gathers the global tunables in one record that is filled once and then only read, since its
 * properties are init-only. They cover time sync, currencies, quick battles, unlock conditions,
 * popups, teams, graphics and the shop, and end with the values for the game server. Nothing is
 * computed or validated here, so code that reads a value has to cope with whatever the document
 * gives. A property without an initializer starts as 0, false or null, which makes a missing
 * column look the same as an explicit 0 or false.
 */
namespace Tidecall.Game.Config;

/// <summary>The game's global tunables. A member without a column keeps the default given here.</summary>
public sealed class Settings : BaseModelItem
{
    /// <summary>
    /// Neither name length has an initializer, so both limits are 0 until the document gives them.
    /// </summary>
    public int MaxCharNameLength { get; init; }
    public int MinCharNameLength { get; init; }

    public int TimeSyncSequenceLength { get; init; } = 5;
    public TimeSpan TimeSyncSequencePeriod { get; init; }
    /// <summary>
    /// Nullable, so a missing cutoff can be told apart from a cutoff of 0.
    /// </summary>
    public float? TimeSyncSequenceStdevCutoffFraction { get; init; }
    /// <summary>
    /// At the defaults this is a tenth of TimeSyncPeriod, 0.5 of 5 seconds. Keep it the shorter of
    /// the two, or one adjustment may still be running when the next sync is due.
    /// </summary>
    public TimeSpan TimeSyncLerpDuration { get; init; } = TimeSpan.FromSeconds(0.5);
    public TimeSpan TimeSyncPeriod { get; init; } = TimeSpan.FromSeconds(5);
    /// <summary>
    /// A share of 1: at 0.7 a new offset counts for more than what was known before.
    /// </summary>
    public float TimeSyncNewOffsetWeight { get; init; } = 0.7f;
    public bool TimeSyncCompensateLatency { get; init; }

    public TimeSpan BattleRequestStartTimeDelta { get; init; }
    public TimeSpan StatsCollectorSaveDelay { get; init; } = TimeSpan.FromSeconds(0.1);

    /// <summary>
    /// The four item links name an id in the document but hold the item itself. The null! only
    /// quiets the compiler: Settings created in code without these items has null here, whatever
    /// the type says.
    /// </summary>
    [ModelProperty("softCurrencyItemId")]
    public SimpleItemEntry SoftCurrencyItem { get; init; } = null!;

    [ModelProperty("hardCurrencyItemId")]
    public SimpleItemEntry HardCurrencyItem { get; init; } = null!;

    [ModelProperty("experienceItemId")]
    public SimpleItemEntry ExperienceItem { get; init; } = null!;

    [ModelProperty("dustItemId")]
    public SimpleItemEntry DustItem { get; init; } = null!;

    /// <summary>
    /// The duration format is set for each property. A duration without this attribute is read in
    /// the mapper's default format, so don't copy cell texts between the two kinds without
    /// checking.
    /// </summary>
    [ModelProperty(DurationFormat = DurationFormat.DHM)]
    public TimeSpan CoreTimeUTC { get; init; }

    public int MaxInventorySize { get; init; }

    /// <summary>
    /// Empty when the column is missing, so check the length before indexing.
    /// </summary>
    public int[] QuickBattlePriceHardCurrencyDailyCosts { get; init; } = [];

    [ModelProperty(DurationFormat = DurationFormat.DHM)]
    public TimeSpan QuickBattleResetTime { get; init; }

    /// <summary>
    /// Set apart from QuickBattleRewardsDuration: changing one doesn't move the other.
    /// </summary>
    public TimeSpan QuickBattleDuration { get; init; }
    public TimeSpan QuickBattleRewardsDuration { get; init; }
    public TimeSpan QuickBattleStartThreshold { get; init; } = TimeSpan.FromSeconds(1.5);
    public int QuickBattleAutoBossChallenges { get; init; }
    public int QuickBattleWavesCount { get; init; }

    public TimeSpan TeamStatusRefreshPeriod { get; init; } = TimeSpan.FromSeconds(30);
    /// <summary>
    /// Bundle and asset have the same default name but are two settings, so renaming one leaves the
    /// other as it was.
    /// </summary>
    public string TutorialAssetBundle { get; init; } = "tutorials_list";
    public string TutorialAssetName { get; init; } = "tutorials_list";
    /// <summary>
    /// The default doubles the income it is applied to; 1 would leave it unchanged.
    /// </summary>
    public float MapProgressionIncomeMultiplier { get; init; } = 2f;
    public TimeSpan RequestNextBattleCooldown { get; init; } = TimeSpan.FromSeconds(0.5);
    /// <summary>
    /// Ten minutes by default.
    /// </summary>
    public TimeSpan InactivityAutoReconnectThreshold { get; init; } = TimeSpan.FromSeconds(600);
    public int NewCharHardCurrency { get; init; }
    public int NewCharSoftCurrency { get; init; }

    /// <summary>
    /// The default is a condition with no parts. Since only the parts that are given must hold,
    /// nothing can fail and the mechanic is open from the start. To lock a mechanic, the document
    /// has to name a condition with at least one part. These members are declared non-null, unlike
    /// DailyGoalsUnlockCondition, where null has a meaning of its own.
    /// </summary>
    public AvailabilityConditionEntry QuickBattleUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry AutoSmeltUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry ChallengeUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry CharacterPageUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry EnhanceUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry MapProgressionUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry InventoryUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry QuickEquipUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry QuickEnhanceUnlockCondition { get; init; } = new();

    /// <summary>Null when the cell is blank, which leaves the goals off.</summary>
    public AvailabilityConditionEntry? DailyGoalsUnlockCondition { get; init; } = new();

    public AvailabilityConditionEntry ShopPageUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry NoItemsFlowUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry SkillsUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry SettingsUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry TeamUnlockCondition { get; init; } = new();
    public AvailabilityConditionEntry TeamManagementFullUnlockCondition { get; init; } = new();

    public TimeSpan ExploreRewardAutoCloseThreshold { get; init; } = TimeSpan.FromSeconds(5);
    public int VisibleInventoryItemsCount { get; init; } = 40;
    public TimeSpan TooltipAutoCloseTime { get; init; } = TimeSpan.FromSeconds(1.5);

    /// <summary>
    /// The popups are optional links, so check for null before showing one.
    /// </summary>
    public InfoPopupEntry? GearInfoPopup { get; init; }
    public InfoPopupEntry? InventoryInfoPopup { get; init; }
    public InfoPopupEntry? EnhanceInfoPopup { get; init; }
    public InfoPopupEntry? TeamManagementInfoPopup { get; init; }
    public InfoPopupEntry? SkillsInfoPopup { get; init; }

    public bool ShowComicsBookIntro { get; init; }
    public bool ShowComicsBookOnlyForFirstCharacter { get; init; }
    /// <summary>
    /// The three page links have defaults and are therefore filled even when their columns are
    /// missing.
    /// </summary>
    public string HelpCenterUrl { get; init; } = "https://tidecall.example.com/help";
    public string PrivacyPolicyUrl { get; init; } = "https://tidecall.example.com/privacy";
    public string TermsOfServiceUrl { get; init; } = "https://tidecall.example.com/terms";

    /// <summary>
    /// The defaults of the three activity thresholds rise from 1 day (recently active) over 3 days
    /// (kick) to 30 days (inactive). A member away for 5 days is past the kick threshold but not
    /// yet past the inactive one. The order isn't enforced here, so keep it in mind when changing
    /// one of them.
    /// </summary>
    public TimeSpan TeamManagementKickThreshold { get; init; } = TimeSpan.FromDays(3);
    public TimeSpan TeamManagementInactiveThreshold { get; init; } = TimeSpan.FromDays(30);
    public TimeSpan TeamManagementRecentlyActiveThreshold { get; init; } = TimeSpan.FromDays(1);
    public TimeSpan TeamManagementRefreshButtonCooldown { get; init; } = TimeSpan.FromSeconds(1.5);
    /// <summary>
    /// At 1 a single character is enough to search by.
    /// </summary>
    public int MinTeamIdSearchLength { get; init; } = 1;
    public int MinCharacterNameSearchLength { get; init; } = 1;
    /// <summary>
    /// Without their columns both result sizes are 0, as neither has an initializer.
    /// </summary>
    public int TeamSearchResultsSize { get; init; }
    public int TeamFindCharactersResultSize { get; init; }

    /// <summary>
    /// The high and low values form two presets. 60 frames a second leave about 16.7 ms for each
    /// frame, 30 leave about 33.3 ms.
    /// </summary>
    public int HighFpsCount { get; init; } = 60;
    public int LowFpsCount { get; init; } = 30;
    public float HighResolutionRenderScale { get; init; } = 1f;
    public float LowResolutionRenderScale { get; init; } = 0.5f;

    public int MaxPromoTriggersPerSession { get; init; } = 2;
    public string AccountLinkingRewardId { get; init; } = "";
    public TimeSpan StoreResponseTimeout { get; init; } = TimeSpan.FromSeconds(60);
    public string PurchaseConversionTag { get; init; } = "";
    public TimeSpan ChangeTeamRequestBattleDelay { get; init; } = TimeSpan.FromSeconds(1);
    /// <summary>
    /// Plain integers: the type doesn't carry a unit, as the TimeSpan members do.
    /// </summary>
    public List<int> AppsFlyerPlaytimeNotificationCheckpoints { get; init; } = [];
    public bool IsBlackSilhouetteEnemyIconClickable { get; init; }
    public int ConsumedRewardsListSize { get; init; } = 100;
    public int PriorBattleInfoListSize { get; init; } = 20;
    public TimeSpan EmphasizeElementWaitingTimeout { get; init; } = TimeSpan.FromSeconds(5);

    /// <summary>
    /// This flag and the next three start as true, so a missing column leaves them on and the
    /// document must say false to turn one off. The other flags of the class start as false.
    /// </summary>
    public bool SaveTutorialCheckpointWhenStarted { get; init; } = true;
    public bool SaveTutorialCheckpointWhenFinished { get; init; } = true;
    public bool ExplorationPageSkillsViewEnabled { get; init; } = true;
    public bool ExplorationPageTeammatesUiEnabled { get; init; } = true;

    // The rest is for the game server, which reads the same document.
    public string CharNamePattern { get; init; } = "";
    public int MaxCharacters { get; init; }
    /// <summary>
    /// A float without a unit in its type. StageEntry has a MinBattleGap of its own, an int, so the
    /// two aren't interchangeable without a conversion.
    /// </summary>
    public float MinBattleGap { get; init; }
    public float MaxBattleGap { get; init; }
    public TimeSpan BattleBossExpireTimeDelta { get; init; }

    [ModelProperty(DurationFormat = DurationFormat.DHM)]
    public TimeSpan CoreTimeEU { get; init; }

    [ModelProperty(DurationFormat = DurationFormat.DHM)]
    public TimeSpan CoreTimeUS { get; init; }

    public int EquipsPowerScale { get; init; }
    public int QuickBattlePriceHardCurrencyBase { get; init; }
    public int QuickBattlePriceHardCurrencyStep { get; init; }
    public TimeSpan QuickBattleConversionTestRewardsDuration { get; init; }
    public bool QuickBattleConversionTestEnabled { get; init; }
    public string QuickBattleConversionTestPrice { get; init; } = "";
    public int EnhancementRequiredMinLevel { get; init; }
    public string RemoteBundlePath { get; init; } = "";
    public int TeamSearchMaxStageDelta { get; init; }
    public string TeamSearchActiveDuration { get; init; } = "";
    public long RewardAvailableAtTimeBuffer { get; init; }
    public string BotsAlwaysOnlineBeforeTutorialStep { get; init; } = "";
    public TimeSpan BotUpdateInterval { get; init; }
    public float BotGoOfflineChance { get; init; }
    public float BotFirstBotGoOnlineChance { get; init; }
    public float BotFollowUpGoOnlineChance { get; init; }
    public TimeSpan DailyGoalsResetTime { get; init; }
    /// <summary>
    /// Kept as text, while MinBattleGap is a number. Several values from here on are strings even
    /// where the name speaks of a chance, a delay or a size; they pass through unparsed.
    /// </summary>
    public string DefaultMinBattleGap { get; init; } = "";
    public TimeSpan DefaultBattleCycleDuration { get; init; }
    /// <summary>
    /// Bots have stage bounds of their own further down, so changing this pair doesn't affect them.
    /// </summary>
    public int TeamFindCharactersMinStageDelta { get; init; }
    public int TeamFindCharactersMaxStageDelta { get; init; }
    public int TeamFindCharactersBotsMinStageDelta { get; init; }
    public int TeamFindCharactersBotsMaxStageDelta { get; init; }
    public int TeamFindCharactersBotsMinLevelDelta { get; init; }
    public int TeamFindCharactersBotsMaxLevelDelta { get; init; }
    public string TeamAutoKickInactiveDuration { get; init; } = "";
    public string BossIntroDelay { get; init; } = "";
    public string TeamSearchResultsFetchSize { get; init; } = "";
    public string TeamFindCharactersFetchSize { get; init; } = "";
    public string DefaultMinBattleGapBoss { get; init; } = "";
    public string BotMaxLevelGained { get; init; } = "";
    public string TeamSearchFetchSize { get; init; } = "";
    public string FakePlayerGoOnlineChance { get; init; } = "";
    public string FakePlayerGoOnlineMinDelay { get; init; } = "";
    public string FakePlayerGoOnlineMaxDelay { get; init; } = "";
    public string FakePlayerOnlineMinDuration { get; init; } = "";
    public string MaxCharacterInactiveDuration { get; init; } = "";
    public string UseFtueBotsBeforeTutorialStep { get; init; } = "";
    public string FakePlayerOnlineMaxDuration { get; init; } = "";
    public int NumSkillSlots { get; init; }
    /// <summary>
    /// Has an initializer, so a missing column gives 100, where NumSkillSlots would be 0.
    /// </summary>
    public int ActionManagerCacheSize { get; init; } = 100;
}
