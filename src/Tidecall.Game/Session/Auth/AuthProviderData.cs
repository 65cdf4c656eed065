using System.Text.Json.Serialization;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>The credentials of one provider. The text form masks the token, so it may be logged.</summary>
/// <param name="Token">The guest token, or the provider's server auth code.</param>
public sealed record AuthProviderData(AuthProviderType Type, string? UserId, string? Token)
{
    [JsonIgnore]
    public bool IsGuest => Type == AuthProviderType.Guest;

    [JsonIgnore]
    public string MaskedToken => Token.Mask() ?? "";

    public static AuthProviderData Authenticated(AuthProviderType type, string? userId, string? token) => new(type, userId, token);

    public static AuthProviderData Guest(string? authToken) => new(AuthProviderType.Guest, "", authToken ?? "");

    public AuthProviderData GetCopyForPreferences() => this with { Token = "" };

    /// <summary>No id and an empty id are the same: both are a guest's.</summary>
    public bool HasUserIdOf(AuthProviderData? other) => (UserId ?? "") == (other?.UserId ?? "");

    public AuthInfo ToAuthInfo() => new() { Type = Type, Token = Token ?? "", UserId = UserId ?? "" };

    public override string ToString() => $"AuthProviderData: Type={Type}, UserId='{UserId}', Token='{MaskedToken}'";
}
