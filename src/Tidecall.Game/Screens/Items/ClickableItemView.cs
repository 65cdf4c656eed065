using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The button of an item view.</summary>
public sealed class ClickableItemView : Component, IClickableItemView
{
    [Inject] private UiElementsRegistry uiElementsRegistry = null!;
    private Action<IItemView>? clickCallback;
    private IItemView targetItemView = null!;

    public UberUiComponent Button { get; init; } = null!;

    /// <summary>The view that the callback gets.</summary>
    public void Initialize(IItemView itemView) => targetItemView = itemView;

    public void SetButtonCallback(Action<IItemView>? callback) => clickCallback = callback;

    public void ClearButtonCallback() => clickCallback = null;

    public void SetButtonInteractable(bool interactable) => Button.Interactable = interactable;

    public void RegisterButton(UiElementId elementId, bool overrideId)
    {
        // Items pass an id on to one another as a matter of course, which the registry would warn of.
        uiElementsRegistry.Unregister(elementId, overrideId);
        uiElementsRegistry.Register(elementId, Button, overrideId);
    }

    public void UnregisterButton() => uiElementsRegistry.Unregister(Button);

    protected override void OnCreated() => Button.OnClick += () => clickCallback?.Invoke(targetItemView);
}
