namespace Tidecall.Game.Bundles;

/// <summary>
/// Downloads files into the data folder, where each appears whole or not at all. Requestors of one path and address share a
/// download; another address for a busy path waits, and the last one asked for wins.
/// </summary>
public sealed class Downloader(CancellationToken lifetime = default)
{
    private const string TempExtension = ".tmp";

    private readonly Dictionary<string, DownloadRequest> running = [], waiting = [];

    /// <summary>The callback gets null for success, and may be called before this returns.</summary>
    public void RequestDownload(string localFilePath, string remoteUrl, object requestor, Action<ErrorReason?> callback)
    {
        var registration = new Registration(requestor, callback);
        if (!running.TryGetValue(localFilePath, out var current))
        {
            Run(localFilePath, new DownloadRequest(remoteUrl, registration)).Forget();
            return;
        }

        if (waiting.ContainsKey(localFilePath))
        {
            Enqueue(localFilePath, remoteUrl, registration);
        }
        else if (current.Remove(requestor) || current.Url != remoteUrl || current.Operation.Aborted)
        {
            current.Operation.Aborted |= current.Registrations.Count == 0;
            Enqueue(localFilePath, remoteUrl, registration);
        }
        else
        {
            current.Registrations.Add(registration);
        }
    }

    /// <summary>Unless forced, a download that others share goes on, and the requestor is still told of its end.</summary>
    public void AbortDownload(string localFilePath, object requestor, bool forceAbort = false)
    {
        if (running.TryGetValue(localFilePath, out var current) && MayAbort(current))
            current.Operation.Aborted = true;
        if (waiting.TryGetValue(localFilePath, out var next) && MayAbort(next))
        {
            waiting.Remove(localFilePath);
            next.Report(ErrorReason.Aborted);
        }

        bool MayAbort(DownloadRequest request) => request.Has(requestor) && (forceAbort || request.Registrations.Count == 1);
    }

    public float GetDownloadProgress(string localFilePath, object requestor)
    {
        if (running.TryGetValue(localFilePath, out var current) && current.Has(requestor))
            return current.Operation.Progress;
        if (waiting.TryGetValue(localFilePath, out var next) && next.Has(requestor))
            return 0;
        return Disk.Exists(localFilePath) ? 1 : 0;
    }

    private void Enqueue(string path, string url, Registration registration)
    {
        if (waiting.TryGetValue(path, out var earlier))
            earlier.Remove(registration.Requestor);
        if (earlier?.Url == url)
        {
            earlier.Registrations.Add(registration);
            return;
        }

        waiting[path] = new DownloadRequest(url, registration);
        earlier?.Report(ErrorReason.Aborted);
    }

    private async Task Run(string path, DownloadRequest request)
    {
        running[path] = request;
        var temporary = path + TempExtension;
        var error = await DownloadHelper.WaitForDownloadedFile(temporary, request.Url, request.Operation, token: lifetime);
        if (error is null && !Disk.Try(files => files.MoveFile(temporary, path)))
            error = ErrorReason.IOException;
        if (error is not null)
            Disk.Delete(temporary);

        // The path stays busy for the one that waits, whatever the callbacks ask for.
        if (waiting.Remove(path, out var next))
            running[path] = next;
        else
            running.Remove(path);
        request.Report(error);
        if (next is not null)
            await Run(path, next);
    }

    private sealed record Registration(object Requestor, Action<ErrorReason?> Callback);

    private sealed class DownloadRequest(string url, Registration first)
    {
        public string Url => url;

        public FileOperation Operation { get; } = new();

        public List<Registration> Registrations { get; } = [first];

        public bool Has(object requestor) => Registrations.Exists(registration => registration.Requestor == requestor);

        public bool Remove(object requestor) => Registrations.RemoveAll(registration => registration.Requestor == requestor) > 0;

        public void Report(ErrorReason? error) => Registrations.ForEach(registration => Host.Guard(error, registration.Callback));
    }
}
