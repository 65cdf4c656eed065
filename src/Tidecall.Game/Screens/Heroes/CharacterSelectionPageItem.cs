/*
 * Shows one hero's summary, passes on the clicks of its button, and registers that button for
 * tutorials while the item is enabled. The page copies the item, calls SetIndex once, and then
 * Initialize and SetSelected on each update.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>One hero in the selection page's row.</summary>
public sealed class CharacterSelectionPageItem : Component
{
    private static readonly UiElementId[] Ids =
        [UiElementId.CharacterSelectionPageFirstCharacter, UiElementId.CharacterSelectionPageSecondCharacter];

    [Inject] private readonly UiElementsRegistry registry = null!;
    /// <summary>
    /// Stays -1 until SetIndex, and OnEnabled registers nothing for it.
    /// </summary>
    private int index = -1;

    public event Action OnClick
    {
        add => Button.OnClick += value;
        remove => Button.OnClick -= value;
    }

    public UberUiComponent Button { get; init; } = null!;

    public SceneObject SelectedPanel { get; init; } = null!;

    public CharacterSummaryView CharacterSummaryView { get; init; } = null!;

    public CharacterSummary CharacterSummary { get; private set; } = null!;

    public void Initialize(CharacterSummary summary) => CharacterSummaryView.Initialize(CharacterSummary = summary, reactToEvents: false);

    /// <summary>
    /// The chosen hero's button takes no clicks, so choosing it twice isn't possible.
    /// </summary>
    public void SetSelected(bool selected) => (Button.Interactable, SelectedPanel.Active) = (!selected, selected);

    /// <summary>Tutorials can point at the first two.</summary>
    public void SetIndex(int index)
    {
        this.index = index;
        // An item that was enabled before it had its index missed the registration, so it is made
        // up for here. Otherwise OnEnabled does it later.
        if (IsActiveAndEnabled)
            OnEnabled();
    }

    protected override void OnEnabled()
    {
        if (index >= 0 && index < Ids.Length)
            registry.Register(Ids[index], Button);
    }

    protected override void OnDisabled() => registry.Unregister(Button);
}
