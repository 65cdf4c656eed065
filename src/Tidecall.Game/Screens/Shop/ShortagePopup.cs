using Tidecall.Game.Localization;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Tells the player that something is lacking, with at most one way to get more.</summary>
public abstract class ShortagePopup<TArgument> : StandardFlowPopup where TArgument : class
{
    [Inject] private ILocalizationService localization = null!;
    [Inject] private Logger logger = null!;
    private TArgument? args;

    public UberUiComponent ConfirmButton { get; init; } = null!;

    public Label TitleText { get; init; } = null!;

    public Label MessageText { get; init; } = null!;

    public Label ButtonText { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        ConfirmButton.OnClick += HandleConfirmClicked;
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        if (argument is TArgument expected)
            args = expected;
        else if (goingForward)
            logger.LogRelease(LogLevel.Warning, $"{GetType().Name}: Unexpected argument '{argument}'");

        if (args is not null)
            Fill(args);
    }

    protected abstract void Fill(TArgument argument);

    /// <summary>The popup is closing already, so whatever this opens comes after it.</summary>
    protected abstract void Confirm(TArgument argument);

    protected void ShowTexts(string titleTag, string messageTag, string? buttonTag)
    {
        TitleText.Text = localization.GetTranslation(titleTag);
        MessageText.Text = localization.GetTranslation(messageTag);
        ConfirmButton.Object.Active = !string.IsNullOrEmpty(buttonTag);
        if (!string.IsNullOrEmpty(buttonTag))
            ButtonText.Text = localization.GetTranslation(buttonTag);
    }

    private void HandleConfirmClicked()
    {
        HandleBackPressed();
        if (args is not null)
            Confirm(args);
    }
}
