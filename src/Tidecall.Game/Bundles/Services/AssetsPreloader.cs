namespace Tidecall.Game.Bundles;

/// <summary>The assets of a group that the program carries itself. They are served without a bundle.</summary>
public abstract class AssetsPreloader<T> : Component where T : Asset
{
    /// <summary>By asset name alone.</summary>
    public Dictionary<string, T> Entries { get; init; } = [];

    /// <summary>Bundles that count as present.</summary>
    public List<string> BundlesList { get; init; } = [];

    public T? Get(string key) => Entries.GetValueOrDefault(key);

    public bool HasBundle(string bundleName) => BundlesList.Contains(bundleName);
}
