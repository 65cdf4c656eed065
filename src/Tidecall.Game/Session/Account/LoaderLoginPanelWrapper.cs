namespace Tidecall.Game.Session;

/// <summary>Shows the login panel on the loader screen when nobody is signed in. The panel must be on an object below this one.</summary>
public sealed class LoaderLoginPanelWrapper : Component
{
    [Inject] private readonly AuthenticationHandler authentication = null!;
    [Inject] private readonly AuthService authService = null!;

    public LoginPanel Panel { get; init; } = null!;

    /// <summary>Tells a guest of signing in later.</summary>
    public SceneObject GuestNote { get; init; } = null!;

    public void Show(Argument argument)
    {
        Panel.Object.Active = true;
        GuestNote.Active = authService.OffersAccounts(AuthPlacement.LoginPage);
        Panel.Initialize(AuthPlacement.LoginPage, result =>
        {
            Hide();
            argument.OnLoggedIn(result);
        });
    }

    public void Hide() => Panel.Object.Active = false;

    protected override void OnCreated()
    {
        authentication.RequestShowLoginPanel += Show;
        Hide();
    }

    protected override void OnDestroyed() => authentication.RequestShowLoginPanel -= Show;

    public sealed record Argument(Action<LoginResult> OnLoggedIn);
}
