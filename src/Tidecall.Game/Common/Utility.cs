using System.Diagnostics;
using System.IO.Compression;
using System.Text;

namespace Tidecall.Game;

/// <summary>Web requests with a time-out, packed text, and log lines with a time stamp.</summary>
public static class Utility
{
    private const int MostUnpackedBytes = 64 << 20;

    private static string? previousCallStackLog;

    /// <param name="timeout">Seconds of real time; negative for none.</param>
    public static Task<WebRequestResult> GetRequest(string url, CancellationToken token, float timeout = -1) =>
        ExecuteWebRequest(Http.Get(url), token, timeout);

    /// <inheritdoc cref="GetRequest"/>
    public static Task<WebRequestResult> PostRequestJson(string url, string rawJsonBody, CancellationToken token, float timeout = -1) =>
        ExecuteWebRequest(Http.Post(url, Encoding.UTF8.GetBytes(rawJsonBody), "application/json"), token, timeout);

    /// <summary>Sends the request and disposes of it. Only a cancellation during the wait ends it with an exception.</summary>
    public static async Task<WebRequestResult> ExecuteWebRequest(Http request, CancellationToken token, float timeout)
    {
        using (request)
        {
            var deadline = timeout < 0 ? double.PositiveInfinity : Clock.Seconds(TimeBase.Real) + timeout;
            bool IsOver() => request.IsDone || Clock.Seconds(TimeBase.Real) >= deadline;

            request.Send().Forget();
            if (!token.IsCancellationRequested && !IsOver())
                await Wait.Until(IsOver, token);
            return request.IsDone
                ? new WebRequestResult(true, request.Outcome, request.Outcome == HttpOutcome.Success ? request.Text : request.Error)
                : default;
        }
    }

    public static string CompressString(string text) => CompressBytes(Encoding.UTF8.GetBytes(text));

    /// <summary>Gzip, then base64.</summary>
    public static string CompressBytes(byte[] bytes)
    {
        using var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionMode.Compress))
            zip.Write(bytes);
        return Convert.ToBase64String(packed.ToArray());
    }

    /// <summary>Takes the UTF-8 bytes of what <see cref="CompressBytes"/> made.</summary>
    public static byte[] DecompressBytes(byte[] bytes) =>
        Gzip.Unpack(Convert.FromBase64String(Encoding.UTF8.GetString(bytes)), MostUnpackedBytes);

    public static void LogError(object? message, object? context = null) => PlatformLog.Error(Stamped(message), context);

    public static void LogWarning(object? message, object? context = null) => PlatformLog.Warning(Stamped(message), context);

    /// <summary>A message that repeats the previous one is dropped.</summary>
    public static void LogCallStack(string message, int fromIdx = 2)
    {
        if (message == previousCallStackLog)
            return;

        previousCallStackLog = message;
        var methods = new StackTrace().GetFrames().Skip(fromIdx).Select(frame => frame.GetMethod());
        PlatformLog.Warning(string.Join('\n', methods.Select(method => $"{method?.DeclaringType?.Name}.{method?.Name}").Prepend(message)));
    }

    public static string Log(this Vector2 vector) => $"{vector.X:F5},{vector.Y:F5}";

    public static string Log(this Vector3 vector) => $"{vector.X:F5},{vector.Y:F5},{vector.Z:F5}";

    /// <summary>Whether a bit is set.</summary>
    public static bool Set(int value, int bit) => (value & 1 << bit) != 0;

    public static string FullPath(this SceneObject item) => "/" + item.Path;

    private static string Stamped(object? message) => $"{Clock.UtcNow:HH:mm:ss.fff}: {message}";

    /// <param name="Completed">False after a time-out.</param>
    /// <param name="Content">The answer's text, or the text of the error.</param>
    public readonly record struct WebRequestResult(bool Completed, HttpOutcome? Result, string? Content);
}
