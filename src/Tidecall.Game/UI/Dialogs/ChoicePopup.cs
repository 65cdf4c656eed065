namespace Tidecall.Game.UI;

public sealed class ChoicePopup : BaseChoicePopup<ChoicePopup.Argument>
{
    public Label MessageLabel { get; init; } = null!;

    protected override void UpdateState()
    {
        base.UpdateState();
        MessageLabel.Text = CurrentArgument.Message;
    }

    public sealed record Argument(
        string Title, string Message, IReadOnlyList<ChoiceDescription> Choices, Action<ChoiceDescription?, object?>? OnChose)
        : ChoicePopupArgument(Title, Choices, OnChose);
}
