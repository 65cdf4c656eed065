/*
 * Deletes local data one kind at a time, folders through DataFolder and the rest through
 * Preferences. ClientUpdateSettings calls it when it migrates, and AssetBundlesStartupLogic when
 * the bundles' host has changed.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Session;

namespace Tidecall.Game.App;

/// <summary>Clears the kinds of data that the game keeps on the device.</summary>
public sealed class ClientLocalStorageHelper
{
    public void ClearAssetBundles() => ClearFolder(BundleGroups.CacheFolder);

    public void ClearModel() => ClearFolder("manifest");

    public void ClearAuthToken()
    {
        Preferences.DeleteKey(PreferencesAuthTokenProvider.PrefAuthToken);
        Preferences.DeleteKey(PreferencesAuthTokenProvider.PrefAuthProviderData);
        Preferences.Save();
    }

    public void ClearPreferences()
    {
        Preferences.DeleteAll();
        Preferences.Save();
    }

    private static void ClearFolder(string folder)
    {
        // A folder that can't be deleted is only logged, so the caller goes on with old files
        // possibly still there.
        try
        {
            DataFolder.Files.Delete(folder);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Error($"Can't clear folder {DataFolder.Files.FullPath(folder)} because {failure.Message}");
        }
    }
}
