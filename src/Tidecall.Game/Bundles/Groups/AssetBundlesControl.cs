/*
 * Keeps the list of bundle managers and tells subscribers when one comes or goes. The list and the
 * event handlers live in a Registry that is fetched from the current host at each access, so the
 * static class holds no state itself. Managers enter and leave through RegisterManager and
 * UnregisterManager, and the lookups search the same list.
 */
namespace Tidecall.Game.Bundles;

/// <summary>Finds the bundle groups of the running program.</summary>
public static class AssetBundlesControl
{
    public static event Action<AssetBundlesManager>? OnAssetBundlesManagerRegistered
    {
        add => Current.Registered += value;
        remove => Current.Registered -= value;
    }

    public static event Action<AssetBundlesManager>? OnAssetBundlesManagerUnregistered
    {
        add => Current.Unregistered += value;
        remove => Current.Unregistered -= value;
    }

    private static Registry Current => Host.Current.Get<Registry>();

    /// <summary>In the order of their registration.</summary>
    public static IReadOnlyList<AssetBundlesManager> GetAllManagers() => Current.Managers;

    public static AssetBundlesManager? GetManager(string identifier) => GetManager<AssetBundlesManager>(identifier);

    public static T? GetManager<T>() where T : AssetBundlesManager => Current.Managers.OfType<T>().FirstOrDefault();

    /// <summary>
    /// The type is checked before the name, so a manager of another type with the same name is
    /// passed over. Among equal names the earliest registered wins.
    /// </summary>
    public static T? GetManager<T>(string identifier) where T : AssetBundlesManager =>
        Current.Managers.OfType<T>().FirstOrDefault(manager => manager.IdentifierName == identifier);

    public static void RegisterManager(AssetBundlesManager manager)
    {
        if (Current.Managers.Contains(manager))
            return;
        // Added before the event, so that a handler can already find the manager.
        Current.Managers.Add(manager);
        Current.Registered?.Invoke(manager);
    }

    public static void UnregisterManager(AssetBundlesManager manager)
    {
        if (Current.Managers.Remove(manager))
            Current.Unregistered?.Invoke(manager);
    }

    private sealed class Registry
    {
        public List<AssetBundlesManager> Managers { get; } = [];

        public Action<AssetBundlesManager>? Registered { get; set; }

        public Action<AssetBundlesManager>? Unregistered { get; set; }
    }
}
