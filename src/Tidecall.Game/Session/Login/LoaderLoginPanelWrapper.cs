namespace Tidecall.Game.Session;

/// <summary>Shows the login panel on the loader screen when nobody is signed in. The panel must be on an object below this one.</summary>
public sealed class LoaderLoginPanelWrapper : Component
{
    public LoginPanel Panel { get; init; } = null!;

    [Inject]
    private AuthenticationHandler Authentication { get; set; } = null!;

    public void Show(Argument argument)
    {
        Panel.Object.Active = true;
        Panel.Initialize(AuthPlacement.LoginPage, result =>
        {
            Hide();
            argument.OnLoggedIn(result);
        });
    }

    public void Hide() => Panel.Object.Active = false;

    protected override void OnCreated()
    {
        Authentication.RequestShowLoginPanel += Show;
        Hide();
    }

    protected override void OnDestroyed() => Authentication.RequestShowLoginPanel -= Show;

    public sealed record Argument(Action<LoginResult> OnLoggedIn);
}
