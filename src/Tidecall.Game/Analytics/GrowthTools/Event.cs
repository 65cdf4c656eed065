/*
 * Pairs a table name with a contract and turns both into the body that AnalyticsService posts.
 * Send passes the event to the service without waiting for the result; the service calls back
 * SetAndValidate and then ToBody.
 */
using System.Text.Json;

namespace Tidecall.Game.Analytics;

/// <summary>One row for a table of the analytics backend, sent as a JSON-RPC call.</summary>
public abstract class Event<TC>(string appName, string tableName, TC data) where TC : IContract
{
    /// <summary>
    /// Applies to the envelope and the columns alike: Jsonrpc becomes jsonrpc and GameId becomes
    /// game_id. Values such as the method name are left as they are.
    /// </summary>
    private static readonly JsonSerializerOptions Json = new() { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower };

    public string AppName => appName;

    public string TableName => tableName;

    public TC Data => data;

    public void Send() => AnalyticsService.Send(this).Forget();

    public bool SetAndValidate()
    {
        // PreSend has to run first, since Validate checks the ids that it fills in.
        data.PreSend();
        if (data.Validate())
            return true;

        AnalyticsService.Log($"Data for \"{tableName}\" event  failed to validate! This event will be dropped", Logs.Level.Error);
        return false;
    }

    public override string ToString() => $"[{tableName}] ({appName}) - {JsonSerializer.Serialize(data, Json)}";

    internal byte[] ToBody() => JsonSerializer.SerializeToUtf8Bytes(
        new { Jsonrpc = "2.0", Method = "trackPublicEvent", Params = new { App = appName, Table = tableName, Columns = data } }, Json);
}

public abstract class GrowthToolsEvent<TC>(string tableName, TC data) : Event<TC>("growth_tools", tableName, data) where TC : IContract;

public sealed class TrackingStatusEvent(int status) : GrowthToolsEvent<TrackingStatusContract>("tracking_status_event", new(status));

public sealed class ViralityInvitationLinkGeneratedEvent()
    : GrowthToolsEvent<ViralityInvitationLinkGeneratedContract>("virality_invitation_link_generated_event", new());
