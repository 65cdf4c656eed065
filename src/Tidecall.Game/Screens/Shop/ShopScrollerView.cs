using Tidecall.Game.Bundles;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>The list of offers. Each look comes from a bundle of its own, and takes its place whenever it arrives.</summary>
public sealed class ShopScrollerView : Component, IBundleRequestor
{
    private readonly List<int> shownIndices = [];
    private readonly LatestRun build = new();

    [Inject] private PurchasesBundleService purchasesBundleService = null!;
    [Inject] private IResolver resolver = null!;
    [Inject] private Logger logger = null!;

    public UiRect OffersContainer { get; init; } = null!;

    /// <summary>Also while the offers are still arriving.</summary>
    public bool IsInitialized => build.IsActive;

    public async Task Setup(IReadOnlyList<Purchase> offers, Action<ShopPurchaseView, Purchase> onClick, CancellationToken token)
    {
        Clear();
        var buildToken = build.Start(token).Token;
        var timing = new PerformanceCheck("Shop Initialization");
        await Task.WhenAll(offers.Select((offer, index) => Add(offer, index, onClick, buildToken)));
        timing.Dispose();
    }

    public void Clear()
    {
        Release();
        shownIndices.Clear();
        OffersContainer.DestroyChildrenImmediate();
        OffersContainer.AnchoredPosition = Vector2.Zero;
    }

    protected override void OnDestroyed() => Release();

    private void Release()
    {
        build.Cancel();
        purchasesBundleService.FreeAllLoadedAssets(this);
    }

    private async Task Add(Purchase offer, int index, Action<ShopPurchaseView, Purchase> onClick, CancellationToken token)
    {
        var look = await purchasesBundleService.WaitForLoadedAsset(this, offer.ShopOfferEntry!, token);
        token.ThrowIfCancellationRequested();
        if (look is null)
        {
            logger.LogRelease(LogLevel.Warning, $"The offer '{offer.ShopOfferEntry!.Id}' has no view and is left out");
            return;
        }

        var view = look.PurchaseView.Copy(OffersContainer, resolver);
        view.Setup(offer, onClick);
        view.Object.SiblingIndex = shownIndices.Count(shown => shown < index);
        shownIndices.Add(index);
    }
}
