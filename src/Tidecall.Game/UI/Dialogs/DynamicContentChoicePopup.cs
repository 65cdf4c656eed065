namespace Tidecall.Game.UI;

/// <summary>
/// A choice about something that the caller draws. The caller gets its content back with the choice, to read what was entered.
/// </summary>
public sealed class DynamicContentChoicePopup : BaseChoicePopup<DynamicContentChoicePopup.Argument>
{
    [Inject] private IResolver resolver = null!;

    public SceneObject ContentContainer { get; init; } = null!;

    protected override void UpdateState()
    {
        base.UpdateState();
        ContentContainer.DestroyChildren();
        var content = CurrentArgument.ContentTemplate.Copy(ContentContainer, resolver);
        AdditionalData = content;
        CurrentArgument.InitializeContent?.Invoke(content);
    }

    /// <param name="ContentTemplate">A scene object, or a component on one.</param>
    public record Argument(
        string Title, IDestroyable ContentTemplate, Action<object>? InitializeContent, Action<ChoiceDescription?, object?>? OnChose,
        IReadOnlyList<ChoiceDescription> Choices) : ChoicePopupArgument(Title, Choices, OnChose);

    public sealed record Argument<T> : Argument where T : class, IDestroyable
    {
        public Argument(
            string title, T template, Action<T>? initialize, Action<ChoiceDescription?, T>? onChose,
            IReadOnlyList<ChoiceDescription> choices)
            : base(title, template, made => initialize?.Invoke((T)made), (choice, made) => onChose?.Invoke(choice, (T)made!), choices)
        {
        }
    }
}
