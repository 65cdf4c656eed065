/*
 * Shows a long inventory through a scroll rect that asks for a cell by index when a row comes into
 * sight and hands it back when the row leaves. Setup filters the items into a list, and the scroll
 * rect's indexes point into that list. Icons are held apart from the cells, on one shelf that the
 * cells share. Initialize has to run before Setup, because it makes the shelf and connects the
 * scroll rect.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A grid of any length: only the rows in sight have views.</summary>
public sealed class OptimizedComplexInventoryView : ComplexInventoryView
{
    [Inject] private ItemsBundleService bundleService = null!;
    [Inject] private GetMainScopeCancellationToken getToken = null!;
    [Inject] private Model model = null!;
    private ItemIconShelf shelf = null!;
    private List<object> models = [];

    public OptimizedScrollRect OptimizedScrollRect { get; init; } = null!;

    public override void Initialize(ItemContext context, Action<IItemView>? callback)
    {
        // Meant to run once for a view, since each call makes a new shelf and adds the scroll
        // handlers again.
        base.Initialize(context, callback);
        shelf = new ItemIconShelf(bundleService);
        OptimizedScrollRect.OnAddItemRequested += index => Show(models[index]).UiRect;
        OptimizedScrollRect.OnRemoveItemRequested += cell => Free(cell.Require<CompositeItemView>());
    }

    /// <summary>Loads the icons of these items, and keeps them until the grid is released.</summary>
    public Task HoldIcons(IEnumerable<BaseInventoryItem> items) =>
        shelf.Hold(items.Select(item => item.Model(model)).OfType<IBundleEntry>(), getToken());

    /// <summary>The first row in sight stays the first.</summary>
    public override void Setup(List<object> allItems)
    {
        // FindAll makes a new list, so later changes to the caller's list don't shift the indexes.
        // It must be in place before the scroll rect is set up, which may ask for cells by index.
        models = allItems.FindAll(CanShow);
        // Covers the whole list, not only the rows in sight, and isn't awaited, so the grid
        // appears without waiting for its icons.
        HoldIcons(models.OfType<BaseInventoryItem>()).Forget();
        OptimizedScrollRect.Setup(models.Count, OptimizedScrollRect.FirstVisibleElementIndex);
    }

    public override void Release()
    {
        OptimizedScrollRect.ResetView();
        base.Release();
        // Cleared last, because the views refer to this shelf for as long as the grid uses them.
        shelf.Clear();
    }

    /// <summary>
    /// Views exist just for the rows in sight, so a view that exists counts as seen.
    /// </summary>
    protected override bool IsInSight(CompositeItemView view) => true;

    protected override CompositeItemView CreateItemFunction(CompositeItemView template)
    {
        var view = base.CreateItemFunction(template);
        view.ItemView.Shelf = shelf;
        return view;
    }
}
