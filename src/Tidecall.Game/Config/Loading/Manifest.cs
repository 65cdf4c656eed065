/*
 * Keeps server documents as files, in one folder per content id, beside a JSON index that maps
 * content id and entry id to a file name and the server's hash. Load reads the index once; after
 * that, lookups use the dictionary in memory, which is read and changed under one lock. A
 * document's file is written before its entry is set. InvalidateCurrentManifest removes the index
 * when a load begins, and Save must write it again at the end, or the next start finds an empty
 * cache. IO and access errors end as null, false or nothing done.
 */
using System.Text.Json;

namespace Tidecall.Game.Config;

/// <summary>
/// The server documents kept on disk from one start to the next, with an index of their versions. Any thread may use it.
/// A failing disk costs a download, never the session.
/// </summary>
public sealed class Manifest
{
    public const string ManifestFolder = "manifest";

    /// <summary>
    /// DefaultEntryId takes the place of a null or empty entry id, so content with a single
    /// document needs no id of its own: content "model" with the extension "json" lies in
    /// model/data.json.
    /// </summary>
    private const string ManifestName = "manifest.json", DefaultEntryId = "data";

    private static readonly TimeSpan LockPatience = TimeSpan.FromSeconds(2);
    private static readonly JsonSerializerOptions JsonSettings = new(JsonSerializerDefaults.Web);

    private readonly object gate = new();
    private readonly SafeFolder folder;
    /// <summary>
    /// The outer key is the content id, the inner key the entry id after OrDefault. Read or change
    /// it inside Locked.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, ManifestEntry>> manifestEntries;

    private Manifest(SafeFolder folder)
    {
        this.folder = folder;
        manifestEntries = ReadIndex() ?? [];
    }

    public static Manifest Load() => new(new SafeFolder(DataFolder.Files.FullPath(ManifestFolder)));

    public string? GetCachedHash(string contentId, string? entryId) => Find(contentId, entryId)?.Hash;

    /// <summary>
    /// The file is read outside the lock, so a slow disk doesn't hold up other callers. Null stands
    /// for no entry, no file and a failed read alike.
    /// </summary>
    public string? ReadFromCache(string contentId, string? entryId) =>
        Find(contentId, entryId) is { } entry ? ReadFile(Path.Combine(contentId, entry.Filename)) : null;

    public bool SaveToCache(string contentId, string? entryId, string hash, string content, string? extension)
    {
        var id = OrDefault(entryId);
        var filename = string.IsNullOrEmpty(extension) ? id : $"{id}.{extension}";
        // The file goes first. If writing fails, the old entry must go too, because what is on
        // disk may no longer match the old hash.
        if (!WriteFile(Path.Combine(contentId, filename), content))
        {
            Forget(contentId, id);
            return false;
        }

        Locked(() =>
        {
            // TryAdd leaves an inner dictionary that is already there, so the other entries of
            // this content survive and just the one for this id is replaced.
            manifestEntries.TryAdd(contentId, []);
            manifestEntries[contentId][id] = new ManifestEntry(filename, hash);
        });
        return true;
    }

    /// <summary>Drops a document from the index, so that it is asked for whole.</summary>
    public void Forget(string contentId, string? entryId) => Locked(() =>
    {
        // The content id goes once its last entry is gone, so that SynchCache sees its folder as
        // unknown and deletes it whole.
        if (manifestEntries.TryGetValue(contentId, out var entries) && entries.Remove(OrDefault(entryId)) && entries.Count == 0)
            manifestEntries.Remove(contentId);
    });

    /// <summary>Deletes the cached files that no entry names.</summary>
    public void SynchCache() => Locked(() => Quietly(() =>
    {
        // Subfolders alone are walked, so the index file beside them is left in peace. A missing
        // root throws a DirectoryNotFoundException, which is an IOException and ends in the outer
        // Quietly.
        foreach (var content in new DirectoryInfo(folder.Root).GetDirectories())
        {
            if (!manifestEntries.TryGetValue(content.Name, out var entries))
            {
                Quietly(() => content.Delete(recursive: true));
                continue;
            }

            // Names are compared without their extension: data.json stays while there is an entry
            // "data". Each deletion has its own Quietly, so a file in use doesn't keep the others
            // from being deleted.
            foreach (var file in content.GetFiles().Where(file => !entries.ContainsKey(Path.GetFileNameWithoutExtension(file.Name))))
                Quietly(file.Delete);
        }
    }));

    public void ClearCache()
    {
        Quietly(() => folder.Delete(folder.Root));
        Locked(manifestEntries.Clear);
    }

    /// <summary>Deletes the index file. The entries in memory stay.</summary>
    public void InvalidateCurrentManifest() => Quietly(() => folder.Delete(ManifestName));

    public bool Save()
    {
        string? json = null;
        // The text is made under the lock and written outside it. If the lock can't be had, json
        // stays null, nothing is written and the result is false.
        Locked(() => json = JsonSerializer.Serialize(new IndexFile(manifestEntries), JsonSettings));
        return json is not null && WriteFile(ManifestName, json);
    }

    private static string OrDefault(string? entryId) => string.IsNullOrEmpty(entryId) ? DefaultEntryId : entryId;

    private string? ReadFile(string path)
    {
        try
        {
            return folder.FileExists(path) ? folder.ReadText(path) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Error($"Error while reading from cache for file {path}; exception: {failure.Message}");
            return null;
        }
    }

    private bool WriteFile(string path, string content)
    {
        try
        {
            folder.WriteText(path, content);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Error($"Error while writing to cache for file {path}; exception: {failure.Message}");
            return false;
        }
    }

    private static void Quietly(Action delete)
    {
        try
        {
            delete();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // What is not there needs no deleting, and what stays is tried again at the next load.
        }
    }

    private Dictionary<string, Dictionary<string, ManifestEntry>>? ReadIndex()
    {
        if (ReadFile(ManifestName) is not { Length: > 0 } json)
            return null;

        try
        {
            var index = JsonSerializer.Deserialize<IndexFile>(json, JsonSettings)?.ManifestEntries;
            // An index without the property gives null and an entry without a hash gives false;
            // both end in the JsonException caught below. An index that lists no content passes,
            // since All is true for an empty set.
            var isWhole = index?.Values.All(entries =>
                entries?.Values.All(entry => entry is { Filename: not null, Hash: not null }) == true);
            return isWhole == true ? index : throw new JsonException("It lacks entries.");
        }
        catch (JsonException failure)
        {
            PlatformLog.Warning($"The content cache starts empty because its index {ManifestName} is damaged: {failure.Message}");
            return null;
        }
    }

    private ManifestEntry? Find(string contentId, string? entryId)
    {
        ManifestEntry? entry = null;
        // The lambda fills the captured local, which stays null if nothing is found or the lock
        // can't be had.
        Locked(() => manifestEntries.GetValueOrDefault(contentId)?.TryGetValue(OrDefault(entryId), out entry));
        return entry;
    }

    /// <summary>Does nothing if the index stays busy: callers then behave as if the cache were empty.</summary>
    private void Locked(Action action)
    {
        if (!Monitor.TryEnter(gate, LockPatience))
            return;

        try
        {
            action();
        }
        finally
        {
            Monitor.Exit(gate);
        }
    }

    private sealed record ManifestEntry(string Filename, string Hash);

    /// <summary>
    /// The property's name is part of the file format: after a rename, an index already on disk
    /// would read as null and be dropped as damaged.
    /// </summary>
    private sealed record IndexFile(Dictionary<string, Dictionary<string, ManifestEntry>>? ManifestEntries);
}
