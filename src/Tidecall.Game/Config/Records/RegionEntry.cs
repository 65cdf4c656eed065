/*
 * Describes a region of the map and the environment it is set in, and gathers the names of the
 * bundles that the two refer to.
 */
namespace Tidecall.Game.Config;

public sealed class RegionEntry : BaseModelItem, IDisplayItem
{
    public string Continent { get; init; } = "";
    public EnvironmentEntry? Environment { get; init; }

    [ModelProperty("name"), TextKey]
    public string Title { get; init; } = "";

    [TextKey]
    public string Description { get; init; } = "";

    public string AssetBundle { get; init; } = "";
    public string AssetName { get; init; } = "";

    public void RetrieveBundleNames(ISet<string> names)
    {
        // A region without an environment yields two nulls, which OfType drops; the length check
        // then drops blank names. With AssetBundle "a" and no environment, only "a" is added.
        // Names already in the caller's set stay.
        string?[] bundles = [AssetBundle, Environment?.AssetBundle, Environment?.SceneBundle];
        names.UnionWith(bundles.OfType<string>().Where(name => name.Length > 0));
    }
}

public sealed class EnvironmentEntry : BaseModelItem, IBundleEntry
{
    public string AssetBundle { get; init; } = "";
    public string AssetName { get; init; } = "";
    public string SceneBundle { get; init; } = "";
}
