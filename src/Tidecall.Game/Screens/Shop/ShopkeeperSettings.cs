/*
 * Links configuration to figures: GetData returns the first one whose AssetName equals the entry's
 * exactly, case included, or null if none does.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Screens;

/// <summary>The figures of the shopkeepers that the configuration names.</summary>
public sealed class ShopkeeperSettings : Asset
{
    public List<ShopkeeperData> Shopkeepers { get; init; } = [];

    public ShopkeeperData? GetData(ShopkeeperEntry entry) => Shopkeepers.Find(data => data.AssetName == entry.AssetName);

    public sealed class ShopkeeperData : IData
    {
        public string AssetName { get; init; } = "";

        public SceneObject Template { get; init; } = null!;
    }
}
