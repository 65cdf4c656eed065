namespace Tidecall.Game.Bundles;

/// <summary>The names of the game's bundle groups.</summary>
public static class BundleGroups
{
    public const string Environments = "environments", Entities = "entities", Items = "items", BattleActions = "battleActions";
    public const string Icons = "icons", Regions = "regions", Tutorials = "tutorials", Purchases = "purchases", ClassCards = "classCards";

    /// <summary>The folder in the data folder that holds a cache for each group.</summary>
    public const string CacheFolder = "AssetBundles";

    public static IReadOnlyList<string> All { get; } =
        [Environments, Entities, Items, BattleActions, Icons, Regions, Tutorials, Purchases, ClassCards];
}
