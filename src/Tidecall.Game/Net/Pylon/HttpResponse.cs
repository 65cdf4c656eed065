namespace Tidecall.Game.Net;

/// <summary>The server's answer to the upgrade handshake. Header names and values are all lower-cased.</summary>
public sealed class HttpResponse
{
    private readonly Dictionary<string, string> headers = [];

    private HttpResponse(string responseLine) => ResponseLine = responseLine;

    public string ResponseLine { get; }

    /// <summary>Null when the text is no HTTP response.</summary>
    public static HttpResponse? Parse(string data)
    {
        var lines = data.Trim().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length == 0 || !lines[0].StartsWith("HTTP/", StringComparison.Ordinal))
            return null;

        var response = new HttpResponse(lines[0].Trim());
        foreach (var line in lines.Skip(1))
        {
            if (line.ToLowerInvariant().Split(':', 2, StringSplitOptions.TrimEntries) is not [var name, var value])
                return null;
            response.headers[name] = value;
        }

        return response;
    }

    public string? GetHeader(string name) => headers.GetValueOrDefault(name.ToLowerInvariant());
}
