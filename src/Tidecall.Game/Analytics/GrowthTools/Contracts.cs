/*
 * Defines the data columns of the events and how they are checked. Event.SetAndValidate calls
 * PreSend, which copies the ids from AnalyticsService, and then Validate, which logs the first
 * rule that fails.
 */
using System.Text.Json.Serialization;

namespace Tidecall.Game.Analytics;

/// <summary>The columns of one row of an analytics table.</summary>
[LogSettings(AnalyticsService.LogTag, AnalyticsService.LogColor)]
public interface IContract
{
    void PreSend();

    bool Validate();
}

public abstract class GrowthToolsContract : IContract
{
    public string? GameId { get; private set; }

    public int PlayerId { get; private set; }

    /// <summary>
    /// Taken when the contract is created, so an event that waits for the backend keeps its own
    /// time.
    /// </summary>
    public long Ts { get; } = UnixTime.Now;

    public void PreSend() => (GameId, PlayerId) = (AnalyticsService.GameId, AnalyticsService.PlayerId);

    public virtual bool Validate() =>
        Require(!string.IsNullOrWhiteSpace(GameId), "Game ID can't be null or empty")
        && Require(PlayerId >= 0, "Player ID can't be negative");

    protected bool Require(bool holds, string complaint)
    {
        if (!holds)
            Logs.Logger.LogError(this, complaint);
        return holds;
    }
}

public sealed class TrackingStatusContract(int status) : GrowthToolsContract
{
    /// <summary>
    /// The inherited columns have the default order 0, so this one is written after them.
    /// </summary>
    [JsonPropertyOrder(1)]
    public int Status => status;

    public override bool Validate() => Require(status >= 0, "Status can't be negative") && base.Validate();
}

public sealed class ViralityInvitationLinkGeneratedContract : GrowthToolsContract;
