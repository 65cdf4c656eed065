using System.Text.Json;

namespace Tidecall.Game.Net;

/// <param name="Server">The game server's host name.</param>
/// <param name="HttpServer">The start of the time endpoint's address.</param>
public sealed record OndrelData(string Server, string HttpServer);

/// <param name="Data">Null unless the request succeeded and its answer names both hosts.</param>
public sealed record OndrelRequestResult(Utility.WebRequestResult WebRequestResult, OndrelData? Data = null);

/// <summary>Asks the discovery service which hosts serve this version of the game, and keeps the first good answer.</summary>
public sealed class Ondrel(string url, ApplicationVersion version)
{
    private OndrelRequestResult? cached;

    public string Url => url;

    public OndrelRequestResult? FetchCachedOnly() => cached;

    public void ClearCache() => cached = null;

    public async Task<OndrelRequestResult> Fetch(CancellationToken token, float timeout)
    {
        if (cached is not null)
            return cached;

        var answer = await Utility.GetRequest($"{url}/{version}", token, timeout);
        if (answer is not { Completed: true, Result: HttpOutcome.Success })
            return new OndrelRequestResult(answer);

        try
        {
            var data = JsonSerializer.Deserialize<OndrelData>(answer.Content ?? "", JsonSerializerOptions.Web);
            if (string.IsNullOrEmpty(data?.Server) || string.IsNullOrEmpty(data.HttpServer))
                throw new JsonException("The answer doesn't name both servers.");
            return cached = new OndrelRequestResult(answer, data);
        }
        catch (JsonException failure)
        {
            var content = $"{failure.GetType().Name}: {failure.Message}";
            return new OndrelRequestResult(answer with { Result = HttpOutcome.DataProcessingError, Content = content });
        }
    }
}
