using Tidecall.Game.Bundles;
using Tidecall.Game.Config;

namespace Tidecall.Game.Screens;

/// <summary>Holds the icons of a grid, so that the cells which scroll into sight have nothing to load.</summary>
public sealed class ItemIconShelf(ItemsBundleService bundleService) : IBundleRequestor
{
    private readonly Dictionary<IBundleEntry, ItemBundleData?> icons = [];

    public ItemBundleData? Find(IBundleEntry entry) => icons.GetValueOrDefault(entry);

    public Task Hold(IEnumerable<IBundleEntry> entries, CancellationToken token) =>
        Task.WhenAll(entries.Where(entry => icons.TryAdd(entry, null)).Select(entry => Load(entry, token)));

    public void Clear()
    {
        icons.Clear();
        bundleService.FreeAllLoadedAssets(this);
    }

    private async Task Load(IBundleEntry entry, CancellationToken token)
    {
        var icon = await bundleService.WaitForLoadedAsset(this, entry, token);
        if (icons.ContainsKey(entry))
            icons[entry] = icon;
    }
}
