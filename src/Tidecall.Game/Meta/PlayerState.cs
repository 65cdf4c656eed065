using System.Text.Json.Serialization;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>The player's profile, shared by every service and screen of a session and changed in place.</summary>
public sealed class PlayerState
{
    public string Id { get; set; } = "";
    public int FreeUnlockedCharacterSlotsCount { get; set; }
    public List<CharacterSummary> CharacterSummaries { get; init; } = [];

    /// <summary>Whether the source of this install has been reported.</summary>
    public bool AppsFlyerTracked { get; set; }

    public HashSet<AuthProviderType> LinkedAuthProviders { get; init; } = [];
    public AccountLinkingRewardState AccountLinkingRewardState { get; set; }

    /// <summary>The active character; null until one is selected.</summary>
    [JsonIgnore]
    public CharacterState? Character { get; set; }
}
