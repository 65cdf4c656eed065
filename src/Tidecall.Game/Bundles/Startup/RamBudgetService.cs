/*
 * Chooses a memory budget in megabytes by the device's RAM and hands it to the managers of four
 * bundle groups. Initialize picks the budget from the model's DeviceRamEntry rows and passes it to
 * SetRamBudget, which can also be called with a budget of the caller's own. When no row accepts
 * the size, no criteria are set.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Bundles;

/// <summary>Lets the groups that are used again and again keep their bundles while the device has memory to spare.</summary>
public sealed class RamBudgetService(Model model, Logger logger) : IInitializable
{
    private static readonly string[] BudgetedGroups =
        [BundleGroups.Entities, BundleGroups.BattleActions, BundleGroups.Items, BundleGroups.Icons];

    public static void SetRamBudget(int megabytes)
    {
        var criteria = new RAMHandlingCriteria(UnloadingCriteria.IfExceedMemoryBudget, megabytes);
        // A group for which GetManager gives null is skipped.
        foreach (var group in BudgetedGroups)
            AssetBundlesControl.GetManager(group)?.SetRamHandlingCriteria(criteria);
    }

    public void Initialize()
    {
        // The order of the rows matters: the first that accepts the size wins.
        var (size, rows) = (Device.Current.MemoryMegabytes, model.GetAll<DeviceRamEntry>());
        if (size < 1 && rows.Count > 0)
        {
            var largest = rows.Max(row => row.Budget);
            logger.LogRelease(LogLevel.Warning, $"Device has no RAM info, setting bundles RAM budget to {largest} MB!");
            SetRamBudget(largest);
        }
        else if (rows.FirstOrDefault(row => row.DeviceRam.Evaluate(size)) is { Budget: var budget })
        {
            logger.LogRelease(LogLevel.Log, $"Setting bundles RAM budget to {budget} MB");
            SetRamBudget(budget);
        }
    }
}
