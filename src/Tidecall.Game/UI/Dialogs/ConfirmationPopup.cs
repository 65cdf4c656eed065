namespace Tidecall.Game.UI;

/// <summary>A message with one button.</summary>
public sealed class ConfirmationPopup : StandardFlowPopup<ConfirmationPopup.Argument>
{
    [Inject] private UiElementsRegistry registry = null!;
    private bool confirmed;

    public UberUiComponent ConfirmButton { get; init; } = null!;

    public Label Title { get; init; } = null!;

    public Label MessageLabel { get; init; } = null!;

    public Label Confirm { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        ConfirmButton.OnClick += () =>
        {
            confirmed = true;
            HandleBackPressed();
        };
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        (Title.Text, MessageLabel.Text, Confirm.Text, _) = CurrentArgument;
    }

    public override void OnFirstForeground(int foregroundIteration, bool goingForward)
    {
        base.OnFirstForeground(foregroundIteration, goingForward);
        confirmed = false;
        registry.Register(UiElementId.ConfirmationPopupChoice1, ConfirmButton);
    }

    public override void OnWaiting()
    {
        registry.Unregister(UiElementId.ConfirmationPopupChoice1);
        CurrentArgument?.OnConfirmed?.Invoke(confirmed);
        base.OnWaiting();
    }

    /// <param name="OnConfirmed">Called when the popup is hidden: true if its button closed it.</param>
    public sealed record Argument(string TitleText, string MessageText, string ConfirmText, Action<bool>? OnConfirmed);
}
