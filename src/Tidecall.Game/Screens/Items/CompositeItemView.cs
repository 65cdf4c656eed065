/*
 * Joins three parts into one grid cell by passing each call on to the part concerned: ItemView
 * shows the item, ClickableItemView handles taps, AnimatedView plays. Initialize must come before
 * the first tap, since it tells the button which view to report.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>An item view with a button and an animation.</summary>
public sealed class CompositeItemView : Component, IItemView, IClickableItemView, IAnimatedView
{
    public AnimatedView AnimatedView { get; init; } = null!;

    public ClickableItemView ClickableItemView { get; init; } = null!;

    public ItemView ItemView { get; init; } = null!;

    /// <summary>Switched on while the item is the chosen one of its grid.</summary>
    public SceneObject? SelectionMark { get; init; }

    public ItemContext CurrentContext => ItemView.CurrentContext;

    /// <summary>
    /// Becomes null when ItemView is disabled, not only through ResetData.
    /// </summary>
    public object? CurrentArgument => ItemView.CurrentArgument;

    public void Initialize(ItemContext itemContext)
    {
        ItemView.Initialize(itemContext);
        // Passes the whole composite, not the inner ItemView, so the click callback gets the same
        // view that the grid holds.
        ClickableItemView.Initialize(this);
    }

    public bool Handles(object? argument) => ItemView.Handles(argument);

    public void Setup(object? argument)
    {
        // A reused view may still be in the state its last animation left, so it is reset before
        // the next item is shown.
        ResetPlayable();
        ItemView.Setup(argument);
    }

    public void Refresh() => ItemView.Refresh();

    public void ResetData() => ItemView.ResetData();

    public void SetButtonCallback(Action<IItemView>? callback) => ClickableItemView.SetButtonCallback(callback);

    public void ClearButtonCallback() => ClickableItemView.ClearButtonCallback();

    public void SetButtonInteractable(bool interactable) => ClickableItemView.SetButtonInteractable(interactable);

    public void RegisterButton(UiElementId elementId, bool overrideId) => ClickableItemView.RegisterButton(elementId, overrideId);

    public void UnregisterButton() => ClickableItemView.UnregisterButton();

    public void ResetPlayable() => AnimatedView.ResetPlayable();

    public Task ExecuteAnimation(CancellationToken token) => AnimatedView.ExecuteAnimation(token);
}
