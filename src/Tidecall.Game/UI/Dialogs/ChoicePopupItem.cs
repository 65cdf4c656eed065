namespace Tidecall.Game.UI;

public sealed class ChoicePopupItem : Component
{
    public UberUiComponent Button { get; init; } = null!;

    public Label Text { get; init; } = null!;

    /// <summary>For the last of several choices, which is the way out; the others wear <see cref="Skin"/>.</summary>
    public ButtonSkin? LastSkin { get; init; }

    public ButtonSkin? Skin { get; init; }

    public ChoiceDescription? Choice { get; private set; }

    public void Show(ChoiceDescription choice, int index, int count)
    {
        Choice = choice;
        Text.Text = choice.Label;
        if ((index > 0 && index == count - 1 ? LastSkin : Skin) is { } skin)
            Button.Object.Get<ButtonLook>()?.Skin = skin;
    }
}

public sealed class ChoicePopupItemContainer : PoolBasedItemsContainer<ChoicePopupItem>;
