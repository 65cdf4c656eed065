/*
 * Asks a replaceable platform function for the advertising identifier and posts it, with the app
 * and player ids, to the tracking address. Init has to come before TrackUserId, which otherwise
 * logs an error and sends nothing. An error in the answer, or tracking switched off, ends the call
 * before any request is made.
 */
using System.Net;

namespace Tidecall.Game.Attic;

/// <summary>What the platform answers when it is asked for the device's advertising identifier.</summary>
public sealed record AdvertisingId(string? Id, bool IsTrackingEnabled, string? Error = null);

/// <summary>Reports the device's advertising identifier, unless the user has forbidden it.</summary>
public sealed class AdvertisingIdTracking : Component
{
    private const string Tag = "[AdvertisingIdTracking]";

    private (string AppId, string Url)? target;

    /// <summary>
    /// Until it is replaced, this answers with an error, so TrackUserId stops at its warning.
    /// </summary>
    public Func<Task<AdvertisingId>> AskPlatform { get; set; } =
        () => Task.FromResult(new AdvertisingId(null, false, "this platform has no advertising identifier"));

    public void Init(string appId, string trackingUrl) => target = (appId, trackingUrl);

    public async Task TrackUserId(string userId)
    {
        if (target is not var (appId, url))
        {
            PlatformLog.Error($"{Tag} called trackUserId before initialization");
            return;
        }

        var answer = await AskPlatform().Shared(DestroyToken);
        PlatformLog.Info($"{Tag} id: {answer.Id}");
        if (!string.IsNullOrEmpty(answer.Error) || !answer.IsTrackingEnabled)
        {
            PlatformLog.Warning($"{Tag} {(string.IsNullOrEmpty(answer.Error) ? "tracking disabled by user" : answer.Error)}");
            return;
        }

        // A null id only warns: the post still goes out, with advertisingId left empty, since
        // encoding null gives null.
        if (answer.Id is null)
            PlatformLog.Warning($"{Tag} advertiser id is null");
        var query = $"app={WebUtility.UrlEncode(appId)}&playerId={WebUtility.UrlEncode(userId)}"
            + $"&advertisingId={WebUtility.UrlEncode(answer.Id)}";
        using var request = Http.PostForm($"{url}?{query}", [new("ensurePost", "")]);
        await request.Send().Shared(DestroyToken);
        PlatformLog.Info(request.Outcome == HttpOutcome.Success ? $"{Tag} OK!" : $"{Tag} Error: {request.Error}");
    }
}
