/*
 * Holds who the player is signed in as and decides what the game login sends. AuthCredentials is
 * read from the secrets once, at construction, and then kept in memory, while the guest token is
 * read from the secrets at each access. Initialize turns a lone guest token into guest
 * credentials, and later changes go through SetAuthCredentials, which settles the guest token,
 * stores the credentials and raises OnReadyChange in that order.
 */
using System.Text.Json;

namespace Tidecall.Game.Session;

/// <summary>Keeps the credentials among the device's secrets. A provider's own token lives in memory only.</summary>
public sealed class PreferencesAuthTokenProvider(Logger logger) : IAuthTokenProvider, IAuthTokenWriter, IInitializable
{
    public const string PrefAuthToken = "authToken";
    public const string PrefAuthProviderData = "authProviderData";

    /// <summary>One a line, the latest first.</summary>
    public const string PrefFormerAuthTokens = "formerAuthTokens";

    /// <summary>A server may hand out a new one with every login.</summary>
    private const int FormerTokensKept = 20;

    public event Action<bool>? OnReadyChange;

    public AuthProviderData? AuthCredentials { get; private set; } = ReadCredentials();

    /// <summary>It may be the only key to a profile, so the one that has to go is set aside, whoever asks.</summary>
    public string GuestAuthToken
    {
        get => Secrets.Get(PrefAuthToken) ?? "";
        private set
        {
            // With A current and "B\nC" set aside, setting D stores "A\nB\nC". Setting A again
            // sets nothing aside.
            if (GuestAuthToken is { Length: > 0 } former && former != value)
            {
                var others = (Secrets.Get(PrefFormerAuthTokens) ?? "").Split('\n').Where(token => token != former && token != "");
                Secrets.Set(PrefFormerAuthTokens, string.Join('\n', others.Prepend(former).Take(FormerTokensKept)));
            }

            Secrets.Set(PrefAuthToken, value);
        }
    }

    public AuthProviderData? GameLoginCredentials =>
        GuestAuthToken is { Length: > 0 } token ? AuthProviderData.Guest(token) : AuthCredentials;

    /// <summary>
    /// A guest passes on the flag alone. Credentials read back after a restart lack the provider's
    /// token, so this stays false until a new sign-in.
    /// </summary>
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
        // This must come before WriteCredentials, because HasUserIdOf compares with the
        // credentials still held. Null data also clears the token.
        if (data is { IsGuest: true, Token.Length: > 0 })
            GuestAuthToken = data.Token;
        else if (data is null || !data.HasUserIdOf(AuthCredentials))
            GuestAuthToken = "";

        WriteCredentials(data);
        OnReadyChange?.Invoke(Ready);
    }

    public void SetGuestAuthToken(string? token)
    {
        if (string.IsNullOrEmpty(token))
            return;

        // The setter stores the token, so guest credentials need replacing only in memory, and
        // OnReadyChange is not raised.
        GuestAuthToken = token;
        if (AuthCredentials is { IsGuest: true })
            AuthCredentials = AuthProviderData.Guest(token);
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

    private void WriteCredentials(AuthProviderData? data)
    {
        AuthCredentials = data;
        Secrets.Set(PrefAuthProviderData, data is null ? "" : JsonSerializer.Serialize(data.GetCopyForPreferences()));
    }
}
