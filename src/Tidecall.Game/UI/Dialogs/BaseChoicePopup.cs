namespace Tidecall.Game.UI;

/// <param name="OnChose">
/// Called when the popup is hidden, with no choice if it was just closed, and with the popup's additional data.
/// </param>
public abstract record ChoicePopupArgument(
    string Title, IReadOnlyList<ChoiceDescription> Choices, Action<ChoiceDescription?, object?>? OnChose);

/// <summary>A popup with a button for each choice.</summary>
public abstract class BaseChoicePopup<T> : StandardFlowPopup<T> where T : ChoicePopupArgument
{
    private static readonly UiElementId[] ChoiceIds =
        [UiElementId.ConfirmationPopupChoice1, UiElementId.ConfirmationPopupChoice2, UiElementId.ConfirmationPopupChoice3];

    [Inject] private UiElementsRegistry registry = null!;
    private ChoiceDescription? selectedChoice;

    public ChoicePopupItemContainer ButtonsContainer { get; init; } = null!;

    public Label Title { get; init; } = null!;

    protected virtual object? AdditionalData { get; set; }

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        ButtonsContainer.OnItemInstantiated += item => item.Button.OnClick += () => Choose(item.Choice);
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        UpdateState();
    }

    public override void OnWaiting()
    {
        UnregisterChoices();
        var choice = selectedChoice;
        selectedChoice = null;
        CurrentArgument?.OnChose?.Invoke(choice, AdditionalData);
        base.OnWaiting();
    }

    protected virtual void UpdateState()
    {
        UnregisterChoices();
        ButtonsContainer.SetData(CurrentArgument.Choices.Index(), (item, choice) =>
        {
            if (choice.Index < ChoiceIds.Length)
                registry.Register(ChoiceIds[choice.Index], item.Button);
            item.Show(choice.Item, choice.Index, CurrentArgument.Choices.Count);
        });
        Title.Text = CurrentArgument.Title;
    }

    private void Choose(ChoiceDescription? choice)
    {
        selectedChoice = choice;
        MessageHub.PublishMessage(new Message.Tracking.ChoiceTaken(choice));
        HandleBackPressed();
    }

    private void UnregisterChoices() => Array.ForEach(ChoiceIds, id => registry.Unregister(id));
}
