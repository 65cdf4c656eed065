/*
 * Holds the smaller views of the cheat panel: tabs and choices, group headings and the canvas on
 * which a value is picked. The canvas draws its CheatPanelChoice lines from a ViewPool and fills
 * them anew at each Show; a click runs the callback that came with the line, and the canvas stays
 * open until Hide is called. ShowIfAny, which the group and the entry rows share, hides a label
 * that has no text.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

/// <summary>A tab, or one line of a list of choices.</summary>
public sealed class CheatPanelChoice : Component
{
    private Action? onSelection;

    public PressReleaseButton Button { get; init; } = null!;

    public Label Label { get; init; } = null!;

    public SceneObject SelectedView { get; init; } = null!;

    public void Init(string name, bool isSelected, Action onSelected) =>
        (Label.Text, SelectedView.Active, onSelection) = (name, isSelected, onSelected);

    /// <summary>
    /// Subscribed once for the life of the view; Init only swaps the callback, so a pooled view
    /// does not gather handlers.
    /// </summary>
    protected override void OnCreated() => Button.OnClick += () => onSelection?.Invoke();
}

public sealed class CheatPanelGroup : Component
{
    public Label Label { get; init; } = null!;

    public Label Description { get; init; } = null!;

    public UiRect ItemsContainer { get; init; } = null!;

    public void Init(CheatContainerDefinition definition)
    {
        Label.ShowIfAny(definition.Name);
        Description.ShowIfAny(definition.Description);
    }
}

public sealed class CheatPanelSelectValueCanvas : Component
{
    public UiRect ItemsContainer { get; init; } = null!;

    public CheatPanelChoice ItemTemplate { get; init; } = null!;

    public PressReleaseButton CloseButton { get; init; } = null!;

    /// <summary>
    /// Made at first use, since ItemTemplate has no value yet when field initializers run.
    /// </summary>
    private ViewPool<CheatPanelChoice> Items => field ??= new(ItemTemplate);

    public void Show(
        IEnumerable<CheatEntrySelectValue.Element> elements, CheatEntrySelectValue.Element? selected,
        Action<CheatEntrySelectValue.Element> onSelection)
    {
        Items.ReturnAll();
        foreach (var element in elements)
            Items.Take(ItemsContainer).Init(element.Name, Equals(element.Value, selected?.Value), () => onSelection(element));
        Object.Active = true;
    }

    public void Hide() => Object.Active = false;

    protected override void OnCreated() => CloseButton.OnClick += Hide;
}

internal static class OptionalLabel
{
    public static void ShowIfAny(this Label label, string? text) =>
        (label.Text, label.Object.Active) = (text ?? "", text is { Length: > 0 });
}
