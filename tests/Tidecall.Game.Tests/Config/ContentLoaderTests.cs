/*
 * Runs the content loader and its model module against a fake server and the data folder of a test
 * host. A test sets the server's reply and calls Load, or Start and Finish where it must step in
 * between, then looks at the model, the files, the ids asked for and the logged problems. The
 * index on disk keeps the hash of the cached document, which the next request sends as its id, or
 * an empty id when there is nothing usable to build on. Files and model last through a whole test,
 * so the order of its loads matters.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Text;
using Google.Protobuf;
using Tidecall.Content.Tables;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class ContentLoaderTests : IDisposable
{
    private const string Index = "manifest/manifest.json", Cached = "manifest/model/data.json";

    private readonly TestHost host = new();
    private readonly DataServer server = new();
    private readonly ContentLoader loader = new();
    private readonly Model model = new();
    private ConnectionConfig config = new();

    public ContentLoaderTests() => loader.Subscribe(new ModelLoaderModule(model, new EngineLogger()));

    public void Dispose() => host.Dispose();

    [Fact]
    public void DownloadsOnceAndThenOnlyWhatChanged()
    {
        Assert.True(Load(Whole("v1")));
        Assert.Equal("""{"manifestEntries":{"model":{"data":{"filename":"data.json","hash":"v1"}}}}""", DataFolder.Files.ReadText(Index));

        // The diff becomes part of the cached document, while the patch counts for this load
        // alone. The model therefore shows version 3 now and version 2 after the next load, whose
        // reply is empty.
        Assert.True(Load(new GetDataReply { Id = "v2", Diff = SetVersion(2), Patch = SetVersion(3) }));
        Assert.Equal(3, model.ModelVersion);

        // A stray file beside the cached document has to be gone after the next load.
        DataFolder.Files.WriteText("manifest/model/old.json", "");
        Assert.True(Load(new GetDataReply()));
        Assert.Equal(2, model.ModelVersion);
        Assert.Equal(["", "v1", "v2"], server.AskedFor);
        Assert.Equal([Cached], DataFolder.Files.ListFiles("manifest/model"));
        Assert.Empty(host.Problems);

        Assert.True(loader.ClearSavedData());
        Assert.False(DataFolder.Files.FolderExists("manifest"));
    }

    /// <summary>
    /// A damaged index loses the hash, so one request with an empty id is enough. With a sound
    /// index and a damaged document, the loader first asks with v1, learns that nothing has
    /// changed, and must ask again for the whole document.
    /// </summary>
    [Theory]
    [InlineData(Index, """{"manifestEntr""", 1)]
    [InlineData(Index, """{"manifestEntries":{"model":null}}""", 1)]
    [InlineData(Cached, """{"stages":[""", 2)]
    [InlineData(Cached, "{}", 2)]
    public void ADamagedFileCostsOnlyADownload(string file, string text, int requests)
    {
        Load(Whole("v1"));
        DataFolder.Files.WriteText(file, text);
        // Forgets the request of the first load, so that the count below covers the second one
        // only.
        server.AskedFor.Clear();
        server.Answer = request => request.Id == "v1" ? new GetDataReply() : Whole("v1");

        Assert.True(Finish(Start()));
        Assert.Equal((requests, ""), (server.AskedFor.Count, server.AskedFor[^1]));
        Assert.Contains(host.Log, line => line.Text.Contains("is damaged"));
    }

    /// <summary>
    /// Each reply fails at a different step: no bytes, bytes that are not gzip, gzip cut short, 17
    /// &lt;&lt; 20 (17,825,792) spaces that pack small but are refused on unpacking, text that is
    /// not JSON, a patch whose path does not exist, and a patch that applies but takes away the
    /// settings.
    /// </summary>
    public static TheoryData<IMessage, string> BadReplies => new()
    {
        { new GetDataReply { Data = Blob("") }, "Data is empty for ModelLoaderModule" },
        { new GetDataReply { Data = new(Blob("plain text")) { Compressed = true } }, "Couldn't Decompress Data for ModelLoaderModule" },
        { new GetDataReply { Data = Zipped(ConfigurationDocument.Json, missingBytes: 9) }, "Couldn't Decompress Data for ModelLoaderModule" },
        { new GetDataReply { Data = Zipped(new string(' ', 17 << 20)) }, "Couldn't Decompress Data for ModelLoaderModule" },
        { new GetDataReply { Data = Blob("<html>Please pay for your Wi-Fi</html>") }, "The configuration document cannot be parsed" },
        { new GetDataReply { Patch = Blob("""[{"op":"remove","path":"/x"}]""") }, "Error while trying to apply patch on Model json" },
        { new GetDataReply { Patch = Blob("""[{"op":"remove","path":"/settings"}]""") }, "The configuration document cannot be parsed" },
    };

    [Theory]
    [MemberData(nameof(BadReplies), DisableDiscoveryEnumeration = true)]
    public void TheLastGoodDocumentServesInPlaceOfABadOne(IMessage reply, string problem)
    {
        Load(Whole("v1"));

        // The load still succeeds, from the document kept by the first load. Single makes sure
        // that the bad reply is reported just once, leaving aside the lines about parsing errors.
        Assert.True(Load(reply) && model.IsReady);
        Assert.StartsWith(problem, Assert.Single(host.Problems, line => !line.Text.StartsWith("Parsing errors")).Text);
        // The hash must stay v1, or the next request would claim a version that was never stored.
        Assert.Equal("v1", Manifest.Load().GetCachedHash("model", null));
    }

    [Theory]
    [InlineData("""[{"op":"remove","path":"/x"}]""")]
    [InlineData("""[{"op":"remove","path":"/settings"}]""")]
    public void ANewDocumentServesWithoutThePatchThatSpoilsIt(string patch)
    {
        Load(Whole("v1"));

        // Here the diff is good and only the patch is bad. The loader must keep version 2 without
        // the patch and not fall back to v1.
        Assert.True(Load(new GetDataReply { Id = "v2", Diff = SetVersion(2), Patch = Blob(patch) }));
        Assert.Equal((2, "v2"), (model.ModelVersion, Manifest.Load().GetCachedHash("model", null)));
    }

    [Fact]
    public void HalfAnEmojiCostsNoMoreThanItsCell()
    {
        var whole = ConfigurationDocument.Json.Insert(1, """ "note": "Cut \ud83d", """);
        var diff = """[{"op":"add","path":"/settings/maxCharacters","value":"\ud83d"}]""";
        Assert.True(Load(new GetDataReply { Id = "v1", Data = Blob(whole) }));
        Assert.True(Load(new GetDataReply { Id = "v2", Diff = Blob(diff) }));

        // Older versions have kept such documents as they came.
        DataFolder.Files.WriteText(Cached, whole);
        Assert.True(Load(new GetDataReply { Id = "v3", Diff = SetVersion(3) }));
        Assert.Equal((3, "v3"), (model.ModelVersion, Manifest.Load().GetCachedHash("model", null)));
        // An empty id after the first request would mean that a document had been thrown away and
        // downloaded again.
        Assert.Equal(["", "v1", "v2"], server.AskedFor);
    }

    [Fact]
    public void AByteOrderMarkIsNoPartOfADocument() =>
        Assert.True(Load(new GetDataReply { Id = "v1", Data = Blob('\ufeff' + ConfigurationDocument.Json) }) && model.IsReady);

    [Fact]
    public void ADocumentThatWasBrokenForAMinuteIsNotMissedWhenItIsMended()
    {
        // Both the result and IsReady must be false. The id v1 must not be kept either, which the
        // empty id of the second request shows.
        Assert.False(Load(new GetDataReply { Id = "v1", Data = Blob("{}") }) || model.IsReady);
        Assert.True(Load(Whole("v2")) && model.IsReady);
        Assert.Equal(["", ""], server.AskedFor);
    }

    [Fact]
    public void ChangesThatDoNotFitCostOnlyADownload()
    {
        Load(Whole("v1"));
        // The server answers by id: v1 gets a diff that cannot be applied, and the empty id that
        // must follow gets the whole document.
        server.Answer = request => request.Id == "v1" ? new GetDataReply { Diff = Blob("""[{"op":"remove","path":"/x"}]""") } : Whole("v2");

        Assert.True(Finish(Start()));
        Assert.Equal("v2", Manifest.Load().GetCachedHash("model", null));
    }

    [Fact]
    public void TheFirstFailureEndsTheLoadForAllModules()
    {
        // This module ends only when its token is cancelled, so HasEnded shows that the loader
        // cancelled it after the other module failed. The logged problem must name the module that
        // failed, not the one that was stopped.
        var other = new EndlessModule();
        loader.Subscribe(other);

        Assert.False(Load(new ServerError()));
        Assert.True(other.HasEnded);
        Assert.Equal("Failed to load content at ModelLoaderModule", host.Problems.Last().Text);
    }

    [Fact]
    public void ACancelledLoadLeavesNoIndexAndNoModel()
    {
        using var cancellation = new CancellationTokenSource();
        server.Answer = _ => Whole("v1");
        var load = Start(cancellation.Token);
        cancellation.Cancel();

        Assert.False(Finish(load));
        var watch = Stopwatch.StartNew();
        // Gives work that is still running 200 ms to finish, as a late write would show up as an
        // index or a ready model.
        host.RunInRealTimeUntil(() => watch.ElapsedMilliseconds > 200);
        Assert.False(DataFolder.Files.FileExists(Index) || model.IsReady);
    }

    [Fact]
    public void TheMockServersDocumentIsParsedWithoutARequest()
    {
        config = new ConnectionConfig { UseMockServer = true };
        // The mock flag without a document makes the load fail, still without a request.
        Assert.False(Finish(Start()));

        // The misspelt cells are only warned about and the model loads all the same. The count of
        // 30 follows from the built-in document and changes with it.
        var misspelt = ConfigurationDocument.Json.Replace("\"dot\"", "\"blot\"");
        config = new ConnectionConfig { OverrideModelJson = new TextAsset { Text = misspelt } };
        Assert.True(Finish(Start()));
        Assert.Contains(host.Log, line => line.Kind == LogKind.Warning && line.Text.StartsWith("Parsing errors (30): "));
        Assert.Empty(server.AskedFor);
    }

    private static GetDataReply.Types.Data Blob(string text) => new() { Data_ = ByteString.CopyFromUtf8(text) };

    private static GetDataReply.Types.Data SetVersion(int version) =>
        Blob($$"""[{"op":"replace","path":"/modelVersion","value":{{version}}}]""");

    private static GetDataReply Whole(string id) => new() { Id = id, Data = Zipped(ConfigurationDocument.Json) };

    /// <summary>
    /// The gzip stream must be closed before the bytes are taken, because it writes its end only
    /// then; the memory stream can still be read after that. Cutting 9 bytes removes the 8-byte
    /// trailer and one byte of the packed data, while 0 keeps everything.
    /// </summary>
    private static GetDataReply.Types.Data Zipped(string text, int missingBytes = 0)
    {
        var bytes = new MemoryStream();
        using (var zip = new GZipStream(bytes, CompressionLevel.Fastest))
            zip.Write(Encoding.UTF8.GetBytes(text));
        return new() { Data_ = ByteString.CopyFrom(bytes.ToArray()[..^missingBytes]), Compressed = true };
    }

    /// <summary>
    /// Gives the same reply whatever id is asked for. Tests that need a second, different answer
    /// within one load set Answer themselves and call Start and Finish.
    /// </summary>
    private bool Load(IMessage reply)
    {
        server.Answer = _ => reply;
        return Finish(Start());
    }

    private Task<bool> Start(CancellationToken cancellation = default) =>
        loader.LoadContent(server, config, new LoginReply(), null, cancellation);

    private bool Finish(Task<bool> load)
    {
        host.RunInRealTimeUntil(() => load.IsCompleted);
        host.Frames();
        return host.Finish(load);
    }

    /// <summary>
    /// Returns true once it is cancelled, so a failed load can only come from the other module.
    /// </summary>
    private sealed class EndlessModule : IContentLoaderModule
    {
        public bool HasEnded { get; private set; }

        public async Task<bool> LoadContent(IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation)
        {
            await Wait.Until(() => cancellation.IsCancellationRequested);
            return HasEnded = true;
        }

        public void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply)
        {
        }

        public bool ClearSavedData() => true;
    }

    /// <summary>
    /// Notes each id before answering, so requests that get an error count too. The answer comes as
    /// a finished task. The members that throw make a test fail if the loader starts to use them.
    /// </summary>
    private sealed class DataServer : IConnectionManager
    {
        public Func<GetDataRequest, IMessage> Answer { get; set; } = _ => new ServerError();
        public List<string> AskedFor { get; } = [];
        public Action<PylonClient.State, PylonClient.State>? OnStateChange { get; set; }
        public Action? OnSlowResponse { get; set; }
        public Action<IMessage, Asker>? OnMessageReceived { get; set; }

        public Task<IMessage?> SendRequestAsync(IMessage message, CancellationToken cancellationToken = default)
        {
            AskedFor.Add(((GetDataRequest)message).Id);
            return Task.FromResult<IMessage?>(Answer((GetDataRequest)message));
        }

        void IConnectionManager.Init(string configurationId, string host, ushort port, bool encrypted) => throw new NotSupportedException();
        void IConnectionManager.SendRequest(IMessage message, Action<IMessage>? callback) => throw new NotSupportedException();
        /// <summary>
        /// An explicit implementation has to repeat the class constraint, or T? would be taken for
        /// Nullable&lt;T&gt;.
        /// </summary>
        Task<T?> IConnectionManager.SendRequestAsync<T>(IMessage message, CancellationToken _) where T : class =>
            throw new NotSupportedException();
        Task<T?> IConnectionManager.SendNotificationAsync<T>(IMessage note, CancellationToken _) where T : class =>
            throw new NotSupportedException();
        void IConnectionManager.UnregisterAllHandlers(object owner) => throw new NotSupportedException();
        void IConnectionManager.UnregisterMsgHandler<T>(Action<T> callback, object owner) => throw new NotSupportedException();
        IConnectionManager IConnectionManager.RegisterMsgHandler<T>(Action<T> callback, object owner) => throw new NotSupportedException();
        void IDisposable.Dispose() => throw new NotSupportedException();
    }
}
