namespace Tidecall.Game.Bundles;

/// <summary>What a running download shares with its owner.</summary>
public sealed class FileOperation
{
    public float Progress { get; set; }

    public bool Aborted { get; set; }

    /// <summary>Holds back the start and the report, but never a transfer that is running.</summary>
    public bool Paused { get; set; }
}

/// <summary>
/// Fetches one file. Time-outs, aborts and an answer without end are final at once; any other error is followed by another attempt.
/// </summary>
public sealed class DownloadHelper
{
    public static DownloadHelper Current => Host.Current.Get<DownloadHelper>();

    public int DownloadAttempts { get; set; } = 3;

    /// <summary>The longest wait for the first bytes, in seconds.</summary>
    public float MaxStartupDelay { get; set; } = 12;

    /// <summary>The longest stall after them; 0 or less for no limit.</summary>
    public float MaxStopDelay { get; set; } = 7;

    public bool IsTotallyPaused { get; set; }

    /// <summary>Null for success. A local file is copied inside the call.</summary>
    /// <param name="localPath">The target in the data folder.</param>
    public static async Task<ErrorReason?> WaitForDownloadedFile(
        string? localPath, string? remotePath, FileOperation? fileOperation = null, int attempts = -1, CancellationToken token = default)
    {
        var (helper, operation) = (Current, fileOperation ?? new FileOperation());
        await helper.WaitWhileIsPaused(operation, token);
        if (string.IsNullOrEmpty(localPath) || string.IsNullOrEmpty(remotePath))
            return ErrorReason.ArgumentError;

        var url = remotePath.StartsWith("file://", StringComparison.Ordinal) ? remotePath : NoCache(remotePath);
        var attemptsLeft = attempts < 1 ? helper.DownloadAttempts : attempts;
        ErrorReason? result;
        do
            result = await helper.Attempt(localPath, url, operation, token);
        while (--attemptsLeft > 0 && result is ErrorReason.NetworkError or ErrorReason.InternalError);

        await helper.WaitWhileIsPaused(operation, token);
        return operation.Aborted ? ErrorReason.Aborted : result;
    }

    public static string NoCache(string url) => $"{url}?p={Rng.Range(0, 999_999_999)}";

    public static ErrorReason? GetHttpError(Http request) => request switch
    {
        _ when Http.AddressOf(request.Url) is null => ErrorReason.InvalidRemoteUrl,
        { Status: >= 400 and <= 499 } => ErrorReason.InternalError,
        { Outcome: HttpOutcome.ProtocolError, Status: < 400 } => ErrorReason.ArgumentError,
        { Outcome: HttpOutcome.DataProcessingError } => ErrorReason.IOException,
        { Outcome: HttpOutcome.Success, Status: > 0 } => null,
        _ => ErrorReason.NetworkError,
    };

    private static string? PrepareTarget(string localPath) => Disk.Read(files =>
    {
        var target = files.FullPath(localPath);
        files.CreateFolder(Path.GetDirectoryName(target)!);
        return target;
    });

    private async Task WaitWhileIsPaused(FileOperation operation, CancellationToken token)
    {
        while (!operation.Aborted && (IsTotallyPaused || operation.Paused))
            await Wait.NextFrame(token);
    }

    private async Task<ErrorReason?> Attempt(string localPath, string url, FileOperation operation, CancellationToken token)
    {
        if (operation.Aborted)
            return ErrorReason.Aborted;
        if (PrepareTarget(localPath) is not { } target)
            return ErrorReason.IOException;

        using var request = Http.Get(url);
        request.TargetFile = target;
        request.Headers["Cache-Control"] = "max-age=0, no-cache, no-store";
        request.Headers["Pragma"] = "no-cache";
        request.Send().Forget();
        if (await Watch(request, operation, token) is not { } interruption)
        {
            operation.Progress = 1;
            return GetHttpError(request);
        }

        // The request removes its file as it ends, and must have done so before another one writes there.
        request.Abort();
        await Wait.Until(() => request.IsDone, token);
        return interruption;
    }

    private async Task<ErrorReason?> Watch(Http request, FileOperation operation, CancellationToken token)
    {
        var (received, idleSeconds) = (0L, 0f);
        while (!request.IsDone)
        {
            operation.Progress = request.Progress;
            var patience = received == 0 ? MaxStartupDelay : MaxStopDelay > 0 ? MaxStopDelay : float.PositiveInfinity;
            if (operation.Aborted)
                return ErrorReason.Aborted;
            if (idleSeconds >= patience)
                return ErrorReason.Timeout;

            await Wait.NextFrame(token);
            idleSeconds = request.ReceivedBytes > received ? 0 : idleSeconds + Clock.DeltaTime;
            received = request.ReceivedBytes;
        }

        return null;
    }
}
