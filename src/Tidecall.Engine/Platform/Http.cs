using System.Net;
using System.Net.Http.Headers;
using System.Security.Authentication;
using System.Text;

namespace Tidecall.Engine;

public enum HttpOutcome { InProgress, Success, ConnectionError, ProtocolError, DataProcessingError }

/// <summary>
/// One web request. It runs on worker threads; the main loop awaits <see cref="Send"/> or looks at it every frame. It never
/// fails with an exception: see <see cref="Outcome"/>. A <c>file://</c> address in the content folder answers like a server, with
/// 200 or 404.
/// </summary>
public sealed class Http(string method, string url) : IDisposable
{
    public const int MostBytesInMemory = 16 << 20, MostBytesInFile = 64 << 20;

    private const float FirstBytes = 0.02f;

    private static readonly Lazy<HttpClient> SharedClient = new(() => NewClient(null));
    private static int underWay;

    private readonly CancellationTokenSource abort = new();
    private volatile HttpOutcome outcome;
    private volatile float progress;
    private long received;
    private bool isAtDisk;

    /// <summary>The versions of TLS that requests may use; by default the system chooses.</summary>
    public static SslProtocols SecureProtocols { get; set; }

    /// <summary>How many have been sent and have not ended.</summary>
    public static int RequestsUnderWay => Volatile.Read(ref underWay);

    public string Method => method;

    public string Url => url;

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    public byte[]? Body { get; set; }

    /// <summary>A full path that takes the answer in place of <see cref="Bytes"/>; it is removed unless the request succeeds.</summary>
    public string? TargetFile { get; set; }

    /// <summary>Decides on the server's certificate (DER) in place of the system; called on a worker thread.</summary>
    public Func<byte[], bool>? AcceptCertificate { get; set; }

    public HttpOutcome Outcome => outcome;

    public bool IsDone => outcome != HttpOutcome.InProgress;

    /// <summary>Above 0.01 as soon as bytes flow, and 1 when it is over for whatever reason.</summary>
    public float Progress => progress;

    public long ReceivedBytes => Interlocked.Read(ref received);

    /// <summary>0 when no answer came.</summary>
    public int Status { get; private set; }

    public string? Error { get; private set; }

    public byte[] Bytes { get; private set; } = [];

    public string Text => Bytes.ToText();

    public Dictionary<string, string> ResponseHeaders { get; } = new(StringComparer.OrdinalIgnoreCase);

    private int MostBytes => TargetFile is null ? MostBytesInMemory : MostBytesInFile;

    /// <summary>Null for what leads neither to the web nor to a file in the content folder.</summary>
    public static Uri? AddressOf(string url)
    {
        if (!url.Contains("://") || !Uri.TryCreate(url, UriKind.Absolute, out var address))
            return null;

        // A file on another computer would be asked for with the player's login.
        var isContent = address is { IsFile: true, IsUnc: false }
            && new SafeFolder(Host.Current.Options.ContentFolder).Contains(address.LocalPath);
        return isContent || address.Scheme is "http" or "https" ? address : null;
    }

    public static Http Get(string url) => new("GET", url);

    public static Http Post(string url, byte[] body, string contentType) =>
        new("POST", url) { Body = body, Headers = { ["Content-Type"] = contentType } };

    public static Http Post(string url, HttpContent content)
    {
        using var body = new MemoryStream();
        content.CopyTo(body, context: null, CancellationToken.None);
        return Post(url, body.ToArray(), $"{content.Headers.ContentType}");
    }

    public static Http PostForm(string url, IEnumerable<KeyValuePair<string, string>> fields) => Post(
        url,
        Encoding.UTF8.GetBytes(string.Join('&', fields.Select(f => $"{WebUtility.UrlEncode(f.Key)}={WebUtility.UrlEncode(f.Value)}"))),
        "application/x-www-form-urlencoded");

    /// <summary>Starts it. A file is copied inside the call, so that carried content costs no frames of waiting.</summary>
    public Task Send() => url.StartsWith("file:", StringComparison.OrdinalIgnoreCase) ? Run() : Task.Run(Run);

    public void Abort() => abort.Cancel();

    public void Dispose() => Abort();

    private static HttpClient NewClient(Func<byte[], bool>? accept)
    {
        var handler = new SocketsHttpHandler { UseCookies = false, SslOptions = { EnabledSslProtocols = SecureProtocols } };
        if (accept is not null)
        {
            handler.SslOptions.RemoteCertificateValidationCallback =
                (_, certificate, _, _) => certificate is not null && accept(certificate.GetRawCertData());
        }

        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    private async Task Run()
    {
        Interlocked.Increment(ref underWay);
        var result = HttpOutcome.Success;
        try
        {
            var address = AddressOf(url) ?? throw new InvalidDataException("It is no address for the game.");
            if (address.IsFile)
                ReadFile(address.LocalPath);
            else
                await Exchange(address);
            if (Status >= 400)
                (result, Error) = (HttpOutcome.ProtocolError, $"HTTP/1.1 {Status} {(HttpStatusCode)Status}");
        }
        catch (InvalidDataException refusal)
        {
            (result, Error) = (HttpOutcome.ProtocolError, refusal.Message);
            PlatformLog.Warning($"The request to {url.Split('?')[0]} is refused. {Error}");
        }
        catch (Exception failure)
        {
            var isLocal = isAtDisk && failure is IOException or UnauthorizedAccessException;
            result = isLocal ? HttpOutcome.DataProcessingError : HttpOutcome.ConnectionError;
            Error = abort.IsCancellationRequested ? "Request aborted" : failure.Message;
        }

        if (result != HttpOutcome.Success && File.Exists(TargetFile))
            Host.Guard(TargetFile, File.Delete);
        outcome = result;
        progress = 1;
        Interlocked.Decrement(ref underWay);
    }

    private void ReadFile(string path)
    {
        isAtDisk = true;
        Status = File.Exists(path) ? 200 : 404;
        if (Status != 200)
            return;
        if (TargetFile is null)
            Bytes = File.ReadAllBytes(path);
        else
            File.Copy(path, TargetFile, overwrite: true);
        received = new FileInfo(path).Length;
    }

    private async Task Exchange(Uri address)
    {
        using var ownClient = AcceptCertificate is null ? null : NewClient(AcceptCertificate);
        using var request = new HttpRequestMessage(new HttpMethod(method), address);
        request.Content = Body is null ? null : new ByteArrayContent(Body);
        foreach (var (name, value) in Headers)
        {
            if (!request.Headers.TryAddWithoutValidation(name, value))
                request.Content?.Headers.TryAddWithoutValidation(name, value);
        }

        var client = ownClient ?? SharedClient.Value;
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, abort.Token);
        Status = (int)response.StatusCode;
        foreach (var (name, values) in response.Headers.Concat(response.Content.Headers))
            ResponseHeaders[name] = string.Join(", ", values);

        await using var source = await response.Content.ReadAsStreamAsync(abort.Token);
        await using var target = TargetFile is null ? new MemoryStream() : CreateFile(response.Content.Headers.ContentLength ?? 0);
        await Pump(source, target, response.Content.Headers);
        Bytes = (target as MemoryStream)?.ToArray() ?? [];
    }

    /// <summary>With room for all of it, so that a full disk is noticed before anything has been fetched.</summary>
    private Stream CreateFile(long length)
    {
        CheckLength(length);
        isAtDisk = true;
        var file = new FileStream(
            TargetFile!, new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, PreallocationSize = length });
        isAtDisk = false;
        return file;
    }

    private void CheckLength(long bytes)
    {
        if (bytes > MostBytes)
            throw new InvalidDataException($"The answer has more than {MostBytes:N0} bytes.");
    }

    private async Task Pump(Stream source, Stream target, HttpContentHeaders headers)
    {
        var buffer = new byte[64 * 1024];
        while (await source.ReadAsync(buffer, abort.Token) is var count and > 0)
        {
            isAtDisk = true;
            await target.WriteAsync(buffer.AsMemory(0, count), abort.Token);
            isAtDisk = false;
            var total = Interlocked.Add(ref received, count);
            CheckLength(total);
            var share = total / (headers.ContentLength ?? total + 1e6f);
            progress = FirstBytes + share * (0.99f - FirstBytes);
        }

        isAtDisk = true;
        await target.FlushAsync(abort.Token);
    }
}
