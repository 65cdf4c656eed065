using System.Text.Json;

namespace Tidecall.Game.Session;

/// <summary>Keeps the credentials among the device's secrets. A provider's own token lives in memory only.</summary>
public sealed class PreferencesAuthTokenProvider(Logger logger) : IAuthTokenProvider, IAuthTokenWriter, IInitializable
{
    public const string PrefAuthToken = "authToken";
    public const string PrefAuthProviderData = "authProviderData";
    public const string PrefRefusedAuthToken = "refusedAuthToken";
    public const string PrefReplacedAuthToken = "replacedAuthToken";

    public event Action<bool>? OnReadyChange;

    public AuthProviderData? AuthCredentials { get; private set; } = ReadCredentials();

    public string GuestAuthToken => Secrets.Get(PrefAuthToken) ?? "";

    public AuthProviderData? GameLoginCredentials =>
        GuestAuthToken is { Length: > 0 } token ? AuthProviderData.Guest(token) : AuthCredentials;

    public bool Ready => AuthCredentials is { IsGuest: true } or { Token.Length: > 0 };

    public void Initialize()
    {
        if (AuthCredentials is null && GuestAuthToken is { Length: > 0 } token)
            SetAuthCredentials(AuthProviderData.Guest(token));
    }

    public void ResetAuthProviderData() => SetAuthCredentials(null);

    public void SetAuthCredentials(AuthProviderData? data)
    {
        logger.LogRelease(LogLevel.Log, $"PreferencesAuthTokenProvider: SetAuthCredentials({data})");
        if (data is { IsGuest: true, Token.Length: > 0 })
            Secrets.Set(PrefAuthToken, data.Token);
        else if (data is null || !data.HasUserIdOf(AuthCredentials))
            Secrets.Set(PrefAuthToken, "");

        WriteCredentials(data);
        OnReadyChange?.Invoke(Ready);
    }

    public void SetGuestAuthToken(string? token)
    {
        if (string.IsNullOrEmpty(token))
            return;

        if (token != GuestAuthToken)
            KeepGuestTokenAs(PrefReplacedAuthToken);
        Secrets.Set(PrefAuthToken, token);
        if (AuthCredentials is { IsGuest: true })
            AuthCredentials = AuthProviderData.Guest(token);
    }

    public void SetRefusedGuestTokenAside()
    {
        KeepGuestTokenAs(PrefRefusedAuthToken);
        ResetAuthProviderData();
    }

    private static AuthProviderData? ReadCredentials()
    {
        try
        {
            return Secrets.Get(PrefAuthProviderData) is { Length: > 0 } json ? JsonSerializer.Deserialize<AuthProviderData>(json) : null;
        }
        catch (JsonException)
        {
            PlatformLog.Warning("The stored credentials cannot be read and are ignored.");
            return null;
        }
    }

    private void KeepGuestTokenAs(string name)
    {
        if (GuestAuthToken is { Length: > 0 } token)
            Secrets.Set(name, token);
    }

    private void WriteCredentials(AuthProviderData? data)
    {
        AuthCredentials = data;
        Secrets.Set(PrefAuthProviderData, data is null ? "" : JsonSerializer.Serialize(data.GetCopyForPreferences()));
    }
}
