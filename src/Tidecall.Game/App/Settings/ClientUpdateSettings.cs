/*
 * Clears outdated local data when a newer version of the program runs. MigrateLocalData compares
 * the stored version with the running one, and PerformVersionUpdate merges the operations of the
 * entries newer than the stored version, so that each kind of data is cleared at most once.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.App;

/// <summary>Which local data no longer fits after an update to which version.</summary>
public sealed class ClientUpdateSettings : Asset
{
    private const string VersionKey = "currentVersion", FirstVersion = "1.0.0";

    /// <summary>
    /// The values are powers of two because PerformVersionUpdate joins them with a bitwise or.
    /// </summary>
    [Flags]
    public enum Operation
    {
        ClearAssetBundles = 1,
        ClearConfigurationFiles = 2,
        ClearAuthToken = 4,
        ClearPreferences = 8,
    }

    public List<VersionUpdate> CompatibilityList { get; init; } = [];

    /// <summary>Migrates if this version is newer than the one that ran last, and notes that this one has run.</summary>
    public void MigrateLocalData(ClientLocalStorageHelper helper, IClientDataStorage device, Logger logger)
    {
        var storedText = device.GetString(VersionKey, FirstVersion);
        // A stored version that can't be read counts as 1.0.0, so the entries above that become
        // due.
        if (!Version.TryParse(storedText, out var stored))
        {
            logger.LogRelease(LogLevel.Warning, $"Could not parse version number {storedText}");
            stored = Version.Parse(FirstVersion);
        }

        var running = Version.Parse(Device.Current.ProgramVersion);
        if (running > stored)
            PerformVersionUpdate(helper, logger, stored, running);
        // Written only after the migration, so one that throws is tried again at the next start.
        // An older program writes its version too, and a later return to the newer one migrates
        // again.
        device.SetString(VersionKey, running.ToString());
        device.Flush();
    }

    public void PerformVersionUpdate(ClientLocalStorageHelper helper, Logger logger, Version localVersion, Version newVersion)
    {
        // With 1.2.0 stored, an entry for 1.2.0 is skipped, while 1.3.0 with ClearAssetBundles (1)
        // and 1.4.0 with ClearAuthToken (4) add up to 5.
        Operation due = 0;
        foreach (var entry in CompatibilityList)
        {
            if (!Version.TryParse(entry.Version, out var version))
                logger.LogRelease(LogLevel.Warning, $"Could not parse version number {entry.Version}");
            else if (version > localVersion)
                due |= entry.Operation;
        }

        if (due.HasFlag(Operation.ClearAssetBundles))
            helper.ClearAssetBundles();
        if (due.HasFlag(Operation.ClearConfigurationFiles))
            helper.ClearModel();
        if (due.HasFlag(Operation.ClearAuthToken))
            helper.ClearAuthToken();
        if (due.HasFlag(Operation.ClearPreferences))
            helper.ClearPreferences();
        logger.LogRelease(LogLevel.Log, $"Migration from {localVersion} to {newVersion} Complete!");
    }

    public sealed class VersionUpdate : IData
    {
        public string Version { get; init; } = FirstVersion;

        public Operation Operation { get; init; }
    }
}
