/*
 * Collects headers and writes them behind the request line as an HTTP/1.1 request without a body.
 */
using System.Globalization;
using System.Text;

namespace Tidecall.Game.Net;

/// <summary>The text that opens the upgrade handshake. Header names and values are all lower-cased.</summary>
public sealed class HttpRequest(string method, string url)
{
    /// <summary>
    /// Setting a name again, in whatever case, replaces the value but keeps its first position.
    /// </summary>
    private readonly OrderedDictionary<string, string> headers = [];

    public void SetHeader(string name, string value) => headers[name.ToLowerInvariant()] = value.ToLowerInvariant();

    public string FormatString()
    {
        var text = new StringBuilder($"{method.ToUpperInvariant()} {url} HTTP/1.1\r\n");
        foreach (var (name, value) in headers)
            text.Append(CultureInfo.InvariantCulture, $"{name}: {value}\r\n");
        // The empty line tells the server that the headers are complete.
        return text.Append("\r\n").ToString();
    }

    public byte[] FormatBytes() => Encoding.UTF8.GetBytes(FormatString());
}
