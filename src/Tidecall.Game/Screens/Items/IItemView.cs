using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

public interface IItemView
{
    ItemContext CurrentContext { get; }

    object? CurrentArgument { get; }

    /// <summary>Once, right after the view is made.</summary>
    void Initialize(ItemContext itemContext);

    /// <summary>Also asked of templates, to find the one for an argument.</summary>
    bool Handles(object? argument);

    void Setup(object? argument);

    void Refresh();

    void ResetData();
}

public interface IClickableItemView
{
    void SetButtonCallback(Action<IItemView>? callback);

    void ClearButtonCallback();

    void SetButtonInteractable(bool interactable);

    /// <summary>Lets tutorials find the button; with <paramref name="overrideId"/> the id is also written onto it.</summary>
    void RegisterButton(UiElementId elementId, bool overrideId);

    void UnregisterButton();
}
