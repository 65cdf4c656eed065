using System.Collections.Concurrent;
using System.Net.Security;
using System.Text;

namespace Tidecall.Testing;

public sealed record HttpAnswer(int Status, byte[] Body)
{
    public HttpAnswer(int status, string body = "") : this(status, Encoding.UTF8.GetBytes(body))
    {
    }

    /// <summary>Sends only this many bytes of the body that it has announced, and then falls silent.</summary>
    public int? StopsAfter { get; init; }

    /// <summary>Closes the connection without waiting for the client.</summary>
    public bool HangsUp { get; init; }
}

/// <summary>HTTP endpoints on loopback. A path without a script is answered with 404; the query does not count.</summary>
public sealed class ScriptedHttp : IDisposable
{
    private readonly ConcurrentDictionary<string, Func<HttpAnswer?>> scripts = new();
    private readonly ConcurrentQueue<string> requests = new(), posts = new();
    private readonly LoopbackListener listener;
    private int held;

    public ScriptedHttp(SslStreamCertificateContext? certificate = null)
    {
        listener = new LoopbackListener(Serve, certificate);
        Url = $"{(certificate is null ? "http" : "https")}://{ScriptedServer.Host}:{listener.Port}";
    }

    /// <summary>Without a closing slash.</summary>
    public string Url { get; }

    /// <summary>The paths asked for, in order.</summary>
    public IReadOnlyList<string> Requests => [.. requests];

    /// <summary>When set, it answers in place of every script.</summary>
    public Func<HttpAnswer?>? Outage { get; set; }

    /// <summary>How many clients are left waiting.</summary>
    public int Held => Volatile.Read(ref held);

    /// <summary>Each request that had a body: its path and query, a blank, and the body.</summary>
    public IReadOnlyList<string> Posts => [.. posts];

    public void Answer(string path, string body, int status = 200) => Answer(path, () => new HttpAnswer(status, body));

    /// <summary>The script runs on a server thread; when it yields null the client is left waiting.</summary>
    public void Answer(string path, Func<HttpAnswer?> script) => scripts[path] = script;

    public void Dispose() => listener.Dispose();

    private void Serve(Stream stream)
    {
        using var reader = new StreamReader(stream, Encoding.Latin1);
        if (reader.ReadLine()?.Split(' ') is not [_, var target, ..])
            return;

        var body = Array.Empty<char>();
        while (reader.ReadLine() is { Length: > 0 } header)
        {
            if (header.Split(':') is [var name, var length] && name.Equals("content-length", StringComparison.OrdinalIgnoreCase))
                body = new char[int.Parse(length)];
        }

        if (body.Length > 0)
            posts.Enqueue($"{target} {new string(body, 0, reader.ReadBlock(body))}");
        var path = target.Split('?')[0];
        requests.Enqueue(path);
        var script = Outage ?? scripts.GetValueOrDefault(path, () => new HttpAnswer(404));
        if (script() is { } answer)
        {
            var head = $"HTTP/1.1 {answer.Status} Scripted\r\ncontent-length: {answer.Body.Length}\r\nconnection: close\r\n\r\n";
            stream.Write([.. Encoding.ASCII.GetBytes(head), .. answer.Body.AsSpan(0, answer.StopsAfter ?? answer.Body.Length)]);
            if (!answer.HangsUp)
                reader.ReadToEnd();
            return;
        }

        // A client that is left waiting keeps its connection until it hangs up.
        Interlocked.Increment(ref held);
        try
        {
            reader.ReadToEnd();
        }
        finally
        {
            Interlocked.Decrement(ref held);
        }
    }
}
