using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Every sign-in and sign-out goes through here. Callers who ask while one is under way share its result.</summary>
public sealed class AuthService(
    IReadOnlyList<IAuthProvider> allAuthProviders,
    Logger logger,
    IMessageHub messageHub,
    IAuthTokenWriter authTokenWriter,
    IApplicationConnectedLifecycleManager lifecycleManager) : IInitializable
{
    private readonly OrderedDictionary<AuthProviderType, IAuthProvider> providers = [];
    private readonly Dictionary<AuthProviderType, Task<LoginResult>> loginOperations = [];
    private readonly Dictionary<AuthProviderType, Task<LogoutResult>> logoutOperations = [];

    public IReadOnlyList<IAuthProvider> AvailableProviders => providers.Values;

    public void Initialize()
    {
        foreach (var provider in allAuthProviders.Where(provider => provider.IsAvailable()))
        {
            var type = provider.ProviderType;
            Log($"Setup auth provider '{provider.GetType().Name}({type})'");
            provider.Setup(Fake.CheatsEnabled);
            if (providers.ContainsKey(type))
                logger.LogRelease(LogLevel.Assert, $"Auth provider for type '{type}' is already registered");
            providers[type] = provider;
        }
    }

    public bool IsAvailable(AuthProviderType type) => providers.ContainsKey(type);

    public bool IsVisible(AuthProviderType type, AuthPlacement placement) =>
        Find(type) is { } provider && provider.IsAvailable() && provider.VisiblePlacements.Contains(placement);

    /// <summary>There is more to choose from than to play as a guest.</summary>
    public bool OffersAccounts(AuthPlacement placement) =>
        providers.Keys.Any(type => type != AuthProviderType.Guest && IsVisible(type, placement));

    public bool IsLoggedIn(AuthProviderType type) => Find(type)?.LoggedIn ?? false;

    public string? GetUserId(AuthProviderType type) => Find(type)?.UserId;

    public string? GetToken(AuthProviderType type) => Find(type)?.Token;

    /// <summary>Null for a provider that is not available. The token ends this caller's wait, not the sign-in.</summary>
    public Task<LoginResult?> Login(AuthProviderType type, CancellationToken token) =>
        JoinOrStart(nameof(Login), loginOperations, type, provider => provider.Login(silent: false), token);

    /// <summary>Null for a provider that is not available. The stored credentials stay until <see cref="AfterLogout"/>.</summary>
    public Task<LogoutResult?> Logout(AuthProviderType type, CancellationToken token) =>
        JoinOrStart(nameof(Logout), logoutOperations, type, provider => provider.Logout(), token);

    /// <summary>Unless the sign-out failed: forgets the credentials and starts a new session.</summary>
    public void AfterLogout(LogoutResult? result)
    {
        if (result is { Result: false })
            return;

        messageHub.PublishMessage(new Message.State.AuthLinkingChanged());
        authTokenWriter.ResetAuthProviderData();
        lifecycleManager.DestroyAndRestartLifeCycleTask();
    }

    private async Task<T?> JoinOrStart<T>(
        string name, Dictionary<AuthProviderType, Task<T>> operations, AuthProviderType type, Func<IAuthProvider, Task<T>> start,
        CancellationToken token) where T : class
    {
        if (Find(type) is not { } provider)
            return null;
        if (operations.GetValueOrDefault(type) is not { IsCompleted: false } operation)
            operations[type] = operation = Run();
        return await operation.Shared(token);

        async Task<T> Run()
        {
            Log($"{name} with '{type}'");
            var result = await start(provider);
            Log($"{name} with '{type}' finished with result='{result}'");
            return result;
        }
    }

    private IAuthProvider? Find(AuthProviderType type) => providers.GetValueOrDefault(type);

    private void Log(string text) => logger.LogRelease(LogLevel.Log, text);
}
