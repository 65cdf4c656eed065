/*
 * Shows one bundled icon at a time. Initialize and Dispose both clear the last one, so a pooled
 * widget can be used again after Dispose.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Battles;

/// <summary>The icon of one status. It stays empty when its picture can't be had.</summary>
public sealed class StatusWidget : Component, IBundleRequestor, IDisposable
{
    [Inject] private readonly IBundleService<IconBundleData> iconService = null!;

    private BundleEntry? shown;

    public Image Icon { get; init; } = null!;

    public async Task Initialize(BundleEntry entry)
    {
        Dispose();
        shown = entry;
        var data = await iconService.WaitForLoadedAsset(this, entry, DestroyToken);
        // The widget may have been disposed or given another entry during the wait; the late
        // picture is then dropped.
        if (entry.Equals(shown))
            (Icon.Sprite, Icon.Enabled) = (data?.Sprite, data?.Sprite is not null);
    }

    public void Dispose()
    {
        (shown, Icon.Sprite, Icon.Enabled) = (null, null, false);
        iconService.FreeAllLoadedAssets(this);
    }

    protected override void OnDestroyed() => Dispose();
}
