/*
 * Fetches a document by sending the hash of the cached copy, to which the server answers with the
 * whole document, a diff against that copy, or neither if nothing has changed. Load sends the
 * request and decides what to do when the answer is of no use; Use builds the document, passes it
 * to the subclass through OnContentLoaded and then caches it. A subclass must set DataType and
 * ManifestId in Setup, before LoadContent. If the cached copy turns out to be useless, Load calls
 * itself once more with an empty hash to get the document whole.
 */
using System.Text.Json;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>Keeps one JSON document of the server in the content cache, and asks only for what has changed in it.</summary>
public abstract class PatchableJsonLoaderModule : IContentLoaderModule
{
    /// <summary>
    /// 16 &lt;&lt; 20 is 16,777,216 bytes. It limits the plain size of a blob, whether it came
    /// compressed or not.
    /// </summary>
    private const int MostDocumentBytes = 16 << 20;

    protected DataType DataType { get; set; }
    /// <summary>
    /// ManifestId and EntryId together are the document's key in the cache. Changing either between
    /// reading and saving would part the hash from its text.
    /// </summary>
    protected string ManifestId { get; set; } = "";
    protected string? EntryId { get; set; }

    /// <summary>The part of the document that is asked for.</summary>
    protected string? Query { get; set; }

    protected string FileExtension { get; set; } = "json";

    private string ModuleName => GetType().Name;

    /// <exception cref="InvalidDataException">The blob is too large, or says that it is compressed and doesn't decompress.</exception>
    public static string Uncompress(GetDataReply.Types.Data blob)
    {
        // The length of a compressed blob says little about its content, so for that case the
        // limit is handed to Gzip.Unpack instead.
        if (!blob.Compressed && blob.Data_.Length > MostDocumentBytes)
            throw new InvalidDataException($"It has more than {MostDocumentBytes:N0} bytes.");

        var bytes = blob.Data_.ToByteArray();
        return JsonText.WithoutHalfPairs((blob.Compressed ? Gzip.Unpack(bytes, MostDocumentBytes) : bytes).ToText());
    }

    public abstract void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply);

    /// <summary>
    /// Without a cached entry the hash is "", which tells Load that there is no copy to build on
    /// and nothing to retry.
    /// </summary>
    public virtual Task<bool> LoadContent(
        IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation) =>
        Load(connection, manifest, manifest.GetCachedHash(ManifestId, EntryId) ?? "", cancellation);

    /// <summary>
    /// The document lies in the Manifest, which ContentLoader clears itself, so there is nothing of
    /// the module's own to delete.
    /// </summary>
    public virtual bool ClearSavedData() => true;

    /// <param name="patch">A JSON patch to be applied in memory only, if the server sent one.</param>
    protected abstract Task<bool> OnContentLoaded(string data, string? patch, CancellationToken cancellation);

    private static bool IsJson(string text)
    {
        try
        {
            // Parsed just to see whether it throws; disposing gives the pooled memory back. Empty
            // text is no JSON either.
            JsonDocument.Parse(text).Dispose();
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static bool Fail(string problem)
    {
        PlatformLog.Error(problem);
        return false;
    }

    private async Task<bool> Load(IConnectionManager connection, Manifest manifest, string cachedHash, CancellationToken cancellation)
    {
        GetDataReply? reply;
        try
        {
            var request = new GetDataRequest { Id = cachedHash, Type = DataType, Query = Query ?? "" };
            // A reply of another type becomes null through the cast and is reported below as
            // missing.
            reply = await connection.SendRequestAsync(request, cancellation) as GetDataReply;
        }
        catch (Exception failure)
        {
            return Fail(failure.Log());
        }

        if (reply is null)
            return Fail($"No GetDataReply received for {ModuleName}");

        var cached = await Task.Run(() => ReadIntact(manifest));
        // A diff or an "unchanged" needs the cached copy. With a hash "a1" sent, a diff received
        // and the file damaged, this is true, and the document is asked for again instead of
        // patching nothing.
        var isLost = reply.Data is null && cached is null && cachedHash.Length > 0;
        try
        {
            if (!isLost && await Use(reply, cached, manifest, cancellation))
                return true;
        }
        catch (Exception failure) when (cachedHash.Length > 0 && failure is FormatException or ArgumentException)
        {
            PlatformLog.Warning($"The changes to the document of {ModuleName} don't fit it; it is downloaded whole. {failure.Message}");
            // The entry is not forgotten here, so if the whole document can't be used either, the
            // old copy can still serve. The empty hash rules out a further retry, since each retry
            // requires a hash.
            return await Load(connection, manifest, "", cancellation);
        }

        var isUnchanged = reply is { Data: null, Diff: null };
        if (isLost || (isUnchanged && cachedHash.Length > 0))
        {
            // The server would go on answering "unchanged" for a copy that is of no use.
            PlatformLog.Warning($"The cached document of {ModuleName} is damaged; it is downloaded again.");
            manifest.Forget(ManifestId, EntryId);
            return await Load(connection, manifest, "", cancellation);
        }

        // Past this point the server sent something new that was rejected, and an intact older
        // copy exists. An "unchanged" reply has already had its cached copy tried in Use.
        if (cached is null || isUnchanged)
            return false;

        PlatformLog.Warning($"The last document of {ModuleName} that could be used serves in its place.");
        // An empty reply makes DocumentOf return the cached text and makes Use skip saving. The
        // old hash stays in the index, so the next load asks for the changes again.
        return await Use(new GetDataReply(), cached, manifest, cancellation);
    }

    /// <summary>Hands the server's document over, and caches it if it could be used.</summary>
    private async Task<bool> Use(GetDataReply reply, string? cached, Manifest manifest, CancellationToken cancellation)
    {
        try
        {
            // Unpacking and patching run on the thread pool, because a large document would hold
            // up the caller.
            var (document, patch) = await Task.Run(() => (DocumentOf(reply, cached), PatchOf(reply)));
            if (string.IsNullOrEmpty(document))
                return Fail($"Data is empty for {ModuleName}. This might possibly be caused by different protobuf package version.");

            // The document is better off without a patch that doesn't suit it than an old one is.
            if (!await OnContentLoaded(document, patch, cancellation)
                && (patch is null || !await OnContentLoaded(document, null, cancellation)))
                return false;
            // Saving waits until the document has been accepted, so a rejected one doesn't replace
            // a good copy. What is saved is the text without the patch, under the reply's new id,
            // so that the next diff has the right base.
            if (reply is not { Data: null, Diff: null })
                await Task.Run(() => manifest.SaveToCache(ManifestId, EntryId, reply.Id, document, FileExtension));
            return true;
        }
        catch (InvalidDataException failure)
        {
            return Fail($"Couldn't Decompress {(reply.Data is null ? "Diff" : "Data")} for {ModuleName}. {failure.Message}");
        }
        catch (JsonException failure)
        {
            return Fail($"Couldn't read the document for {ModuleName}. {failure.Message}");
        }
    }

    /// <summary>
    /// Null if there is no entry, the file can't be read or its text is no JSON; Load treats all of
    /// these as having no copy.
    /// </summary>
    private string? ReadIntact(Manifest manifest) =>
        manifest.ReadFromCache(ManifestId, EntryId) is { } text && IsJson(text) ? JsonText.WithoutHalfPairs(text) : null;

    private string? PatchOf(GetDataReply reply)
    {
        try
        {
            // A patch that can't be unpacked counts as none, since the document is of use without
            // it. A broken document or diff throws instead.
            return reply.Patch is null ? null : Uncompress(reply.Patch);
        }
        catch (InvalidDataException failure)
        {
            PlatformLog.Error($"Couldn't Decompress Patch for {ModuleName}. {failure.Message}");
            return null;
        }
    }

    /// <summary>
    /// Whole data wins over a diff if both are there. With neither, the cached text is the
    /// document; if that is null, Use reports empty data.
    /// </summary>
    private static string? DocumentOf(GetDataReply reply, string? cached) => reply switch
    {
        { Data: { } whole } => Uncompress(whole),
        { Diff: { } diff } => JsonPatch.Patch(cached ?? "", Uncompress(diff)),
        _ => cached,
    };
}
