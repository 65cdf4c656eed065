/*
 * Turns short lists of goals, lessons, memory budgets and error reactions into table rows. Write
 * goes through the lists in order and ends with WriteErrorRules, where Rule adds a reaction to one
 * enum value and Default adds one for a whole enum type under the value "default". Rows take their
 * columns from the names of locals and parameters, so renaming one of those also renames a column
 * in the document.
 */
using System.Text.Json;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Content.Tables;

/// <summary>Daily goals, tutorial checkpoints, reactions to errors and memory budgets.</summary>
internal static class RuleTables
{
    /// <summary>
    /// The position in this list becomes the slot, so moving a goal renumbers others. The later
    /// FromStage values go with SettingsTable, which opens Enhance at stage 4 and QuickBattle at
    /// stage 7; change them together.
    /// </summary>
    private static readonly (GoalType Type, int Steps, int FromStage, string Text)[] Goals =
    [
        (GoalType.CollectGoals, 6, 1, "Complete {count} goals today"),
        (GoalType.DefeatCreatures, 30, 1, "Send {count} monsters home"),
        (GoalType.ChallengeBoss, 5, 1, "Wake {count} bosses"),
        (GoalType.DefeatBoss, 3, 1, "Defeat {count} bosses"),
        (GoalType.AdvanceStages, 2, 1, "Sail {count} stages on"),
        (GoalType.EquipGear, 3, 1, "Put on {count} new things"),
        (GoalType.Login, 1, 1, "Come and say hello"),
        (GoalType.AdvanceLevels, 1, 1, "Reach a new level"),
        (GoalType.QuickBattle, 1, 7, "Rush through a quick battle"),
        (GoalType.SmeltGear, 8, 4, "Smelt {count} items"),
        (GoalType.EnhanceSlot, 5, 4, "Enhance your gear {count} times"),
    ];

    /// <summary>
    /// In megabytes. The first row that holds wins. At sea the game takes 600, and one that is above its budget reads everything anew for
    /// each fight.
    /// </summary>
    private static readonly (int DeviceRam, int Budget)[] MemoryBudgets = [(8000, 1024), (4000, 896), (0, 768)];

    public static void Write(TableSet tables)
    {
        // Index counts from 0, so the first goal has slot 0. FromStage is renamed to unlockStage
        // here because that is the column.
        foreach (var (slot, (type, steps, unlockStage, text)) in Goals.Index())
        {
            // CollectGoals becomes goal_collect_goals. A type can be listed only once, since its
            // text key is built from it and Text throws on a repeat.
            var id = $"goal_{JsonNamingPolicy.SnakeCaseLower.ConvertName(type.ToString())}";
            tables.Add("dailyGoals", new { id, type, slot, steps, unlockStage, descriptionTag = tables.Text($"Goal_{type}", text) });
        }

        foreach (var lesson in Tutorial.Lessons.All)
            tables.Add("tutorialCheckpoints", new { id = lesson.Name });
        // Written in the order of the list, which has to run from large to small: with 0 first,
        // that row would hold for every device.
        foreach (var (deviceRam, budget) in MemoryBudgets)
            tables.Add("deviceRamBudget", new { deviceRam, budget });
        WriteErrorRules(tables);
    }

    // No rule logs out: a guest has nothing to sign in with again.
    private static void WriteErrorRules(TableSet tables)
    {
        var restart = new
        {
            visible = true, needRestart = true, severity = LogLevel.Warning, title = "error_title", message = "Error_Restart",
        };
        var otherDevice = new
        {
            visible = true,
            needRestart = true,
            severity = LogLevel.Warning,
            title = "DisconnectPopup_Text_Title",
            message = "Error_OtherDevice",
        };
        // Has no title or message, as nothing is shown.
        var hasOwnPopup = new { visible = false, severity = LogLevel.Log };

        Default<ServerError.Types.Code>("Error_Default");
        Rule(ServerError.Types.Code.IllegalToken, restart);
        Rule(ServerError.Types.Code.ReconnectionRequired, restart);
        Rule(ServerError.Types.Code.LoggedInOnAnotherDevice, otherDevice);
        Rule(ServerError.Types.Code.TeamNoLongerAvailable, hasOwnPopup);
        Rule(ServerError.Types.Code.CharacterAlreadyInTeam, hasOwnPopup);
        Default<Message.State.PurchaseFailed.Reason>("purchase_failed");
        Default<StoreFailureReason>("purchase_failed");

        // GetType finds the actual enum behind the Enum parameter, so its FullName matches the one
        // that Default takes from T. Moving or renaming such an enum changes the type column.
        void Rule(Enum value, object reaction) =>
            tables.Add("errorRules", new { type = value.GetType().FullName, value = $"{value}" }, reaction);

        void Default<T>(string message) => tables.Add("errorRules", new
        {
            type = typeof(T).FullName, value = "default", visible = true, severity = LogLevel.Warning, title = "error_title", message,
        });
    }
}
