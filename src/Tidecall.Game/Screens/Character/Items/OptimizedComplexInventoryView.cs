/*
 * Feeds a scroll rect that asks for cells by index, showing a view for a model when one is
 * requested and freeing it when the cell is removed.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A grid of any length: only the rows in sight have views.</summary>
public sealed class OptimizedComplexInventoryView : ComplexInventoryView
{
    /// <summary>
    /// Only the models that pass CanShow; the scroll rect's indices point into this list, so it is
    /// replaced before the rect is set up again.
    /// </summary>
    private List<object> models = [];

    public OptimizedScrollRect OptimizedScrollRect { get; init; } = null!;

    public override void Initialize(ItemContext context, Action<IItemView>? callback)
    {
        base.Initialize(context, callback);
        OptimizedScrollRect.OnAddItemRequested += index => Show(models[index]).UiRect;
        OptimizedScrollRect.OnRemoveItemRequested += cell => Free(cell.Require<CompositeItemView>());
    }

    /// <summary>The first row in sight stays the first.</summary>
    public override void Setup(List<object> allItems)
    {
        models = allItems.FindAll(CanShow);
        OptimizedScrollRect.Setup(models.Count, OptimizedScrollRect.FirstVisibleElementIndex);
    }

    public override void Release()
    {
        OptimizedScrollRect.ResetView();
        base.Release();
    }

    /// <summary>
    /// Views exist only for cells the scroll rect has asked for.
    /// </summary>
    protected override bool IsInSight(CompositeItemView view) => true;
}
