/*
 * Fetches sets of files so that no target is replaced before its whole set is there.
 * RequestMultiDownload starts a download per file to a staging path, OnFileEnded gathers the
 * results, and Finish closes the unit, has Commit move the files, and calls back. A unit is open
 * as long as it is in the ongoing list; results that come in for a closed one are ignored.
 */
namespace Tidecall.Game.Bundles;

/// <summary>Downloads files as a unit: they wait under staging names until all have arrived, and then replace their targets.</summary>
public sealed class MultiDownloadRequestor(Downloader downloader)
{
    public const string StagingSuffix = "_md_";

    private readonly List<Unit> ongoing = [];

    /// <summary>The callback gets null for success. It is called once, and may be before this returns.</summary>
    /// <param name="isSound">If given, a file for which it doesn't hold replaces nothing.</param>
    public void RequestMultiDownload(
        string id, Action<ErrorReason?> callback, Predicate<byte[]>? isSound, params (string LocalPath, string RemoteUrl)[] files)
    {
        var unit = new Unit(id, Array.ConvertAll(files, file => new UnitFile(file.LocalPath, file.RemoteUrl)), callback, isSound);
        ongoing.Add(unit);
        // A download may end inside the request and close the unit, so membership is asked again
        // before each further file.
        foreach (var file in unit.Files.TakeWhile(_ => ongoing.Contains(unit)))
            downloader.RequestDownload(file.StagingPath, file.RemoteUrl, this, error => OnFileEnded(unit, file, error));
        if (files.Length == 0)
            Finish(unit, null);
    }

    public void AbortMultiDownload(string id)
    {
        if (Find(id) is { } unit)
            AbortOutstanding(unit);
    }

    /// <summary>0 for a unit that is not running.</summary>
    public float GetMultiDownloadProgress(string id) => Find(id) is { } unit && !unit.Files.Any(file => file.IsAborted)
        ? unit.Files.Average(file => file.IsDone ? 1 : downloader.GetDownloadProgress(file.StagingPath, this))
        : 0;

    private static ErrorReason? Commit(Unit unit)
    {
        if (!unit.Files.All(file => Disk.Exists(file.StagingPath)))
            return ErrorReason.IOException;
        // When nothing could be read, isSound judges an empty array.
        if (unit.IsSound is { } isSound && !unit.Files.All(file => isSound(Disk.Read(files => files.ReadBytes(file.StagingPath)) ?? [])))
            return ErrorReason.InternalError;
        // The moves stop at the first that fails. If that is the second of three, the first target
        // is already new and the third still old.
        if (unit.Files.All(file => Disk.Try(files => files.MoveFile(file.StagingPath, file.LocalPath))))
            return null;

        // Old and new files must not stand side by side.
        Array.ForEach(unit.Files, file => Disk.Delete(file.LocalPath));
        return ErrorReason.IOException;
    }

    private Unit? Find(string id) => ongoing.Find(unit => unit.Id == id);

    private void AbortOutstanding(Unit unit)
    {
        foreach (var file in unit.Files.Where(file => !file.IsDone && !file.IsAborted))
            downloader.AbortDownload(file.StagingPath, this);
    }

    private void OnFileEnded(Unit unit, UnitFile file, ErrorReason? error)
    {
        if (!ongoing.Contains(unit))
            return;

        (file.IsDone, file.IsAborted) = (error is null, error == ErrorReason.Aborted);
        // An abort doesn't close the unit while other files are running, but any other error does
        // so at once. With one file done and one aborted, the unit ends as Aborted and its staging
        // files are deleted.
        if (error is not (null or ErrorReason.Aborted))
            Finish(unit, error);
        else if (unit.Files.All(other => other.IsDone || other.IsAborted))
            Finish(unit, unit.Files.All(other => other.IsDone) ? null : ErrorReason.Aborted);
    }

    private void Finish(Unit unit, ErrorReason? error)
    {
        // Removed first, because aborting the rest may lead back into OnFileEnded, which would
        // otherwise finish the unit a second time.
        ongoing.Remove(unit);
        AbortOutstanding(unit);
        error ??= Commit(unit);
        if (error is not null)
            Array.ForEach(unit.Files, file => Disk.Delete(file.StagingPath));
        unit.Callback(error);
    }

    private sealed record Unit(string Id, UnitFile[] Files, Action<ErrorReason?> Callback, Predicate<byte[]>? IsSound);

    private sealed record UnitFile(string LocalPath, string RemoteUrl)
    {
        public string StagingPath { get; } = LocalPath + StagingSuffix;

        public bool IsDone { get; set; }

        public bool IsAborted { get; set; }
    }
}
