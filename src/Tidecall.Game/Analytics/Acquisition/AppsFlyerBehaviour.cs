/*
 * Turns the attribution service's callbacks into log lines and calls to listeners. Conversion and
 * app-open data arrive as JSON and go through Relay, which parses them and raises the matching
 * event; their failures are only logged. Invite links answer through the single
 * InviteLinkGenerated callback.
 */
using System.Text.Json.Nodes;

namespace Tidecall.Game.Analytics;

/// <summary>Receives the callbacks of the attribution service.</summary>
[LogSettings(UserAcquisitionSettings.LogTag, UserAcquisitionSettings.LogColor)]
public sealed class AppsFlyerBehaviour : Component
{
    public event Action<JsonObject>? ConversionDataSuccess, AppOpenAttribution;

    /// <summary>
    /// Gets null when no link could be made, so a waiting caller hears of failure too.
    /// </summary>
    public Action<string?>? InviteLinkGenerated { get; set; }

    public void OnConversionDataSuccess(string json) => Relay("Received AppsFlyer conversion data", json, ConversionDataSuccess);

    public void OnAppOpenAttribution(string json) => Relay("Received app open attribution data", json, AppOpenAttribution);

    public void OnConversionDataFail(string error) =>
        Logs.Logger.LogError(this, $"AppsFlyer conversion data failed with error: \"{error}\"");

    public void OnAppOpenAttributionFailure(string error) =>
        Logs.Logger.LogError(this, $"AppsFlyer app open attribution failed with error: \"{error}\"");

    public void OnInviteLinkGenerated(string link)
    {
        Logs.Logger.LogInfo(this, $"Generated an AppsFlyer OneLink: {link}");
        InviteLinkGenerated?.Invoke(link);
    }

    public void OnInviteLinkGeneratedFailure(string error)
    {
        Logs.Logger.LogError(this, $"An error occurred when trying to generate an AppsFlyer OneLink: {error}");
        InviteLinkGenerated?.Invoke(null);
    }

    private void Relay(string line, string json, Action<JsonObject>? listeners)
    {
        Logs.Logger.LogInfo(this, line);
        // The JSON text "null" becomes an empty object, so listeners never get null. Malformed
        // text or a JSON array throws here, before any listener is called.
        var data = JsonNode.Parse(json)?.AsObject() ?? [];
        foreach (var (key, value) in data)
            Logs.Logger.LogVerbose(this, $"KEY: {key} - VALUE: {value}");
        listeners?.Invoke(data);
    }
}
