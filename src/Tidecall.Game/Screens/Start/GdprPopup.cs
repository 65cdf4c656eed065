using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Asks for consent, with links to the two documents.</summary>
public sealed class GdprPopup : SMPopup
{
    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly Model model = null!;

    private Argument? argument;

    /// <summary>Lies over the popup while a document is open outside the game.</summary>
    public PressReleaseButton Cover { get; init; } = null!;

    /// <summary>On the cover, when a browser has opened.</summary>
    public SceneObject OpenedNote { get; init; } = null!;

    /// <summary>On the cover, when there is none: with the document's address.</summary>
    public SceneObject UnopenedNote { get; init; } = null!;

    public Label Address { get; init; } = null!;

    public PressReleaseButton TermsButton { get; init; } = null!;

    public PressReleaseButton PersonalDataButton { get; init; } = null!;

    public PressReleaseButton ConfirmButton { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        TermsButton.OnClick += () => Open(model.Settings.TermsOfServiceUrl);
        PersonalDataButton.OnClick += () => Open(model.Settings.PrivacyPolicyUrl);
        ConfirmButton.OnClick += Confirm;

        // A browser may open without taking the focus, or not at all.
        Cover.OnClick += () => Cover.Object.Active = false;
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        this.argument = argument as Argument;
        Cover.Object.Active = false;
    }

    protected override void OnFocusChanged(bool hasFocus) => Cover.Object.Active &= !hasFocus;

    private void Open(string link)
    {
        OpenedNote.Active = Device.Current.OpenLink(link);
        UnopenedNote.Active = !OpenedNote.Active;
        Address.Text = link;
        Cover.Object.Active = true;
    }

    private void Confirm()
    {
        argument?.OnAccepted();
        screenManager.EnqueueGoBack(TransitionType.FadeFromBottom);
    }

    public sealed record Argument(Action OnAccepted);
}
