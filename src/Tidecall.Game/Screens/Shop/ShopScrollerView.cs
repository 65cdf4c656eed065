/*
 * Builds the scrollable list of offers from looks that load side by side. Setup clears the list,
 * starts a cancellable build and waits until each offer is placed or left out. Since looks arrive
 * in any order, Add works out each position from the indices already shown. Clear and destruction
 * both cancel the running build and free the loaded assets.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>The list of offers. Each look comes from a bundle of its own, and takes its place whenever it arrives.</summary>
public sealed class ShopScrollerView : Component, IBundleRequestor
{
    private const float Margin = 8;

    /// <summary>
    /// Positions in the offer list, in order of arrival. Offers without a look never enter it.
    /// </summary>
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
        // The new token is tied to this build, so a later Clear can stop it even if the caller's
        // token stays active.
        var buildToken = build.Start(token).Token;
        var timing = new PerformanceCheck("Shop Initialization");
        await Task.WhenAll(offers.Select((offer, index) => Add(offer, index, onClick, buildToken)));
        timing.Dispose();
    }

    public void Clear()
    {
        // Comes before the views are destroyed, so that no load still under way adds to the
        // emptied container.
        Release();
        shownIndices.Clear();
        OffersContainer.DestroyChildrenImmediate();
        OffersContainer.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Brings the first offer that gives such goods to the top.</summary>
    public void ScrollToOfferOf(BaseInventoryItem goods)
    {
        var offers = OffersContainer.Tree().Select(item => item.Get<ShopPurchaseView>()).OfType<ShopPurchaseView>();
        if (offers.FirstOrDefault(offer => offer.ShopPurchase.PurchaseReward.Items.Exists(Matches))?.UiRect is not { } place)
            return;
        // Distance from the container's top edge down to the offer's top edge, with Y pointing up.
        // For a container top at 0 and an offer at -300 whose own top lies 50 higher, it is 0 +
        // 300 - 50 = 250, and the list moves to 242. For the first offer it is 0, and the lower
        // bound keeps the margin from pulling the list below its start.
        var above = OffersContainer.Rect.Max.Y - place.LocalPosition.Y - place.Rect.Max.Y;
        OffersContainer.AnchoredPosition = new Vector2(0, Math.Max(0, above - Margin));

        bool Matches(BaseInventoryItem item) => item.ModelId == goods.ModelId;
    }

    protected override void OnDestroyed() => Release();

    private void Release()
    {
        // Cancelled before the assets are freed, so a waiting Add doesn't go on to copy a look
        // that is gone.
        build.Cancel();
        purchasesBundleService.FreeAllLoadedAssets(this);
    }

    private async Task Add(Purchase offer, int index, Action<ShopPurchaseView, Purchase> onClick, CancellationToken token)
    {
        var look = await purchasesBundleService.WaitForLoadedAsset(this, offer.ShopOfferEntry!, token);
        // The wait may end normally although the build was cancelled in the meantime; without this
        // check a stale offer would land in the cleared list.
        token.ThrowIfCancellationRequested();
        if (look is null)
        {
            logger.LogRelease(LogLevel.Warning, $"The offer '{offer.ShopOfferEntry!.Id}' has no view and is left out");
            return;
        }

        var view = look.PurchaseView.Copy(OffersContainer, resolver);
        view.Setup(offer, onClick);
        // Counts the shown offers that belong before this one. If offers 2, 0 and 1 arrive in that
        // order, they are inserted at 0, 0 and 1, which leaves them standing as 0, 1, 2.
        view.Object.SiblingIndex = shownIndices.Count(shown => shown < index);
        shownIndices.Add(index);
    }
}
