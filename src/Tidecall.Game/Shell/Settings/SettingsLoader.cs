/*
 * Loads settings assets by type name, caches them, and registers them so that a missing asset
 * fails when it is resolved.
 */
namespace Tidecall.Game.Shell;

/// <summary>Finds each feature's settings asset by its type.</summary>
public sealed class SettingsLoader : IDisposable
{
    private readonly Dictionary<Type, Asset?> cache = [];

    public T? GetSettings<T>() where T : Asset
    {
        // A null result is cached too, so a missing asset is not searched for again until Dispose
        // clears the cache.
        if (!cache.TryGetValue(typeof(T), out var settings))
            cache[typeof(T)] = settings = Resources.Load<T>($"ResourcesAssets/GameSettings/{typeof(T).Name}");
        return (T?)settings;
    }

    public void Dispose() => cache.Clear();
}

public static class SettingsRegistration
{
    public static void RegisterSettings<T>(this ScopeBuilder builder) where T : Asset => builder.Register(
        di => di.Resolve<SettingsLoader>().GetSettings<T>() ?? throw new MissingContentException(typeof(T).Name), Lifetime.Scoped);
}
