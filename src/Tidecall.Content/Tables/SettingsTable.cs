/*
 * Writes the single settings object together with the rows that it refers to by id. Unlocks and
 * InfoPopups are evaluated as arguments of Set, so each adds its own rows first and returns the
 * columns that name them. Set then merges these columns with the plain values into one object. It
 * throws if the settings are already there, so Write runs once for a TableSet.
 */
using Tidecall.Game.Config;

namespace Tidecall.Content.Tables;

/// <summary>The global settings, and the unlock conditions, information popups and reward that they name.</summary>
internal static class SettingsTable
{
    public static void Write(TableSet tables)
    {
        // One constant for the reward's id and for accountLinkingRewardId below, so that the
        // setting can't point to a row that isn't there.
        const string LinkingReward = "reward_account_linking";
        tables.Add("rewards", new { id = LinkingReward, type = ItemType.StackableItem, itemId = Goods.Pearls.Id, quantity = 100 });
        // The item ids come from Goods and the conversion tag from ShopTables, so these settings
        // follow when an id or the tag changes there.
        tables.Set("settings", Unlocks(tables), InfoPopups(tables), new
        {
            softCurrencyItemId = Goods.Coins.Id,
            hardCurrencyItemId = Goods.Pearls.Id,
            dustItemId = Goods.TideDust.Id,
            experienceItemId = Goods.Experience.Id,
            appsFlyerPlaytimeNotificationCheckpoints = new[] { 300, 900, 1800, 3600 },

            // The mock server's clock is the device's, so there is no drift to follow every few seconds.
            timeSyncPeriod = "5m",
            minCharNameLength = 3,
            maxCharNameLength = 12,
            maxInventorySize = 100,
            newCharSoftCurrency = 100,
            newCharHardCurrency = 50,
            mapProgressionIncomeMultiplier = 1,

            quickBattlePriceHardCurrencyDailyCosts = new[] { 0, 10, 20, 40, 80 },
            quickBattleDuration = "20s",
            quickBattleRewardsDuration = "20m",
            quickBattleWavesCount = 4,
            quickBattleAutoBossChallenges = 3,
            battleRequestStartTimeDelta = "8s",
            requestNextBattleCooldown = "2s",

            teamStatusRefreshPeriod = "60s",
            teamManagementKickThreshold = "3d",
            teamManagementInactiveThreshold = "7d",
            teamManagementRecentlyActiveThreshold = "1h",
            teamManagementRefreshButtonCooldown = "1s",
            teamSearchResultsSize = 6,
            teamFindCharactersResultSize = 8,

            statsCollectorSaveDelay = "5s",
            tooltipAutoCloseTime = "7s",

            // Time to read ten values slowly, and less than the sea waits for an open card.
            exploreRewardAutoCloseThreshold = "25s",
            maxPromoTriggersPerSession = 1,
            showComicsBookIntro = true,
            showComicsBookOnlyForFirstCharacter = true,
            saveTutorialCheckpointWhenStarted = false,
            purchaseConversionTag = ShopTables.ConversionTag,
            accountLinkingRewardId = LinkingReward,
        });
    }

    // A new toy about every minute, never two at once.
    private static Dictionary<string, string> Unlocks(TableSet tables)
    {
        // Filled by the local functions below, from a mechanic's column name to the id of its
        // condition. Naming a mechanic twice keeps only the later condition.
        var columns = new Dictionary<string, string>();
        // One condition can open several mechanics: this adds one row, unlock_first_catch, and
        // puts its id in both CharacterPageUnlockCondition and QuickEquipUnlockCondition.
        Opens("first_catch", new { gearsCount = 1 }, "CharacterPage", "QuickEquip");
        Opens("second_catch", new { gearsCount = 2 }, "Challenge");
        AtStage(2, "Skills");
        AtStage(3, "Inventory", "AutoSmelt");
        AtStage(4, "Enhance", "QuickEnhance");
        AtStage(5, "DailyGoals");
        AtStage(6, "ShopPage", "NoItemsFlow");
        AtStage(7, "QuickBattle");
        AtStage(8, "MapProgression");
        AtStage(9, "Team");
        AtStage(11, "TeamManagementFull");
        return columns;

        // AtStage(2, "Skills") adds the row unlock_stage_2 with currentStage 2. Mechanics of the
        // same stage belong in one call, since a second one would add another row with the same
        // id.
        void AtStage(int stage, params string[] mechanics) => Opens($"stage_{stage}", new { currentStage = stage }, mechanics);

        void Opens(string moment, object condition, params string[] mechanics)
        {
            var id = $"unlock_{moment}";
            // The condition's properties become columns beside the id, so they have to be named
            // like columns of this table.
            tables.Add("availabilityConditions", new { id }, condition);
            foreach (var mechanic in mechanics)
                columns[$"{mechanic}UnlockCondition"] = id;
        }
    }

    private static object InfoPopups(TableSet tables)
    {
        return new
        {
            gearInfoPopup = Popup("Gear", paragraphs: 3),
            inventoryInfoPopup = Popup("Inventory", paragraphs: 2),
            enhanceInfoPopup = Popup("Enhance", paragraphs: 3),
            teamManagementInfoPopup = Popup("Team", paragraphs: 2),
            skillsInfoPopup = Popup("Skills", paragraphs: 3),
        };

        // Adds the popup's row and returns its id for the settings. Popup("Gear", 3) writes
        // info_gear with the items Info_Gear_1 to Info_Gear_3. These are translation keys, so a
        // higher count needs a text for each new number.
        string Popup(string topic, int paragraphs)
        {
            var id = $"info_{topic.ToLowerInvariant()}";
            var items = Enumerable.Range(1, paragraphs).Select(number => $"Info_{topic}_{number}");
            tables.Add("infoPopups", new { id, title = $"Info_{topic}_Title", items });
            return id;
        }
    }
}
