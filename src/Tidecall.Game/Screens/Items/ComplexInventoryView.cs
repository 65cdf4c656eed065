using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A grid of items that can be tapped, animated and found by tutorials.</summary>
public class ComplexInventoryView : InventoryView<CompositeItemView>
{
    private Action<IItemView>? clickCallback;

    public virtual void Initialize(ItemContext context, Action<IItemView>? callback)
    {
        clickCallback = callback;
        Initialize(context);
    }

    public override void Setup(List<object> allItems)
    {
        UnregisterButtons();
        base.Setup(allItems);
    }

    public override void Release()
    {
        UnregisterButtons();
        base.Release();
    }

    public override void Clear()
    {
        UnregisterButtons();
        base.Clear();
    }

    public override void Dispose()
    {
        UnregisterButtons();
        base.Dispose();
    }

    /// <summary>Registers the view at a position that counts from 1, or the last one if there are fewer.</summary>
    public bool RegisterUIElement(UiElementId elementId, int position)
    {
        var view = VisibleItems.Take(position).LastOrDefault();
        view?.RegisterButton(elementId, overrideId: false);
        return view is not null;
    }

    /// <summary>Null marks none.</summary>
    public void MarkSelected(object? argument)
    {
        foreach (var view in VisibleItems)
            view.SelectionMark?.Active = argument is not null && argument.Equals(view.CurrentArgument);
    }

    /// <summary>The views of these items that are in sight play together.</summary>
    public Task ExecuteAnimation(List<object>? items, CancellationToken token) => items is null or []
        ? Task.CompletedTask
        : Task.WhenAll(VisibleItems
            .Where(view => items.Contains(view.CurrentArgument!) && IsInSight(view))
            .Select(view => view.ExecuteAnimation(token)));

    protected virtual bool IsInSight(CompositeItemView view) =>
        ScrollerContent.GetAbove<RectMask>()?.UiRect.Contains(view.UiRect) ?? true;

    protected override CompositeItemView CreateItemFunction(CompositeItemView template)
    {
        var view = base.CreateItemFunction(template);
        view.SetButtonCallback(clickCallback);
        return view;
    }

    private void UnregisterButtons()
    {
        foreach (var view in VisibleItems)
            view.UnregisterButton();
    }
}
