using System.Text;

namespace Tidecall.Game;

public static partial class Utility
{
    /// <param name="timeout">In seconds of real time; negative for none.</param>
    public static Task<WebRequestResult> GetRequest(string url, CancellationToken token, float timeout = -1) =>
        ExecuteWebRequest(Http.Get(url), token, timeout);

    public static Task<WebRequestResult> PostRequestJson(string url, string rawJsonBody, CancellationToken token, float timeout = -1) =>
        ExecuteWebRequest(Http.Post(url, Encoding.UTF8.GetBytes(rawJsonBody), "application/json"), token, timeout);

    /// <summary>Sends the request and disposes of it. A time-out is a result; a cancellation is raised.</summary>
    public static async Task<WebRequestResult> ExecuteWebRequest(Http request, CancellationToken token, float timeout)
    {
        using (request)
        {
            var deadline = timeout < 0 ? double.MaxValue : Clock.Seconds(TimeBase.Real) + timeout;
            request.Send().Forget();
            await Wait.Until(() => request.IsDone || Clock.Seconds(TimeBase.Real) >= deadline, token);
            if (!request.IsDone)
                return default;
            return new WebRequestResult(true, request.Outcome, request.Outcome == HttpOutcome.Success ? request.Text : request.Error);
        }
    }

    /// <param name="Content">The body on success, otherwise the error text.</param>
    public readonly record struct WebRequestResult(bool Completed, HttpOutcome? Result, string? Content);
}
