using System.Diagnostics;
using System.Text;

namespace Tidecall.Game.Net;

/// <summary>One plain web request, timed from sending until it ends or is disposed.</summary>
public sealed class WebRequest(Http request) : IDisposable
{
    private readonly Stopwatch stopwatch = new();

    /// <summary>For headers, the certificate check and the answer's bytes.</summary>
    public Http PlatformRequest => request;

    public bool IsDone => request.IsDone;

    public bool IsNetworkError => request.Outcome == HttpOutcome.ConnectionError;

    public bool IsHttpError => request.Outcome == HttpOutcome.ProtocolError;

    /// <summary>Null on success.</summary>
    public string? Error => request.Error;

    public long ResponseCode => request.Status;

    public string Text => request.Text;

    public byte[] Bytes => request.Bytes;

    public TimeSpan Elapsed => stopwatch.Elapsed;

    public static WebRequest Get(string url) => new(Http.Get(url));

    public static WebRequest Delete(string url) => new(new Http("DELETE", url));

    public static WebRequest Head(string url) => new(new Http("HEAD", url));

    public static WebRequest Put(string url, byte[] body) => new(new Http("PUT", url) { Body = body });

    public static WebRequest Put(string url, string body) => Put(url, Encoding.UTF8.GetBytes(body));

    public static WebRequest Post(string url, string body) => new(Http.Post(url, Encoding.UTF8.GetBytes(body), "text/plain"));

    public static WebRequest Post(string url, IReadOnlyDictionary<string, string> fields) => Post(url, new FormUrlEncodedContent(fields));

    /// <summary>For any form, such as the sections of a <see cref="MultipartFormDataContent"/> with or without a boundary.</summary>
    public static WebRequest Post(string url, HttpContent form) => new(Http.Post(url, form));

    /// <summary>Ends without an exception whatever happens to the request: see <see cref="Error"/>.</summary>
    public async Task SendWebRequest()
    {
        stopwatch.Start();
        await request.Send();
        stopwatch.Stop();
    }

    public void Abort() => request.Abort();

    public void Dispose()
    {
        stopwatch.Stop();
        request.Dispose();
    }
}
