/*
 * Covers web requests from the form that is sent to the asset, file or error that comes back.
 * ScriptedHttp serves the answers, and a TestHost runs frames until a request is done, since
 * sending is started without being awaited. The cases concentrate on the edges: content of the
 * wrong kind or hash, a connection cut halfway, addresses outside the content folder and answers
 * that exceed the size limits.
 */
using System.Net.Sockets;
using System.Text;
using Tidecall.Game.Attic;
using Tidecall.Game.Bundles;
using Tidecall.Game.Net;

namespace Tidecall.Game.Tests.Net;

public sealed class WebRequestTests
{
    [Fact]
    public void FormsAreSentWithTheirOwnEncoding()
    {
        using var fields = WebRequest.Post("", new Dictionary<string, string> { ["a b"] = "1&2" });
        using var sections = WebRequest.Post("", new MultipartFormDataContent("edge") { { new StringContent("cod"), "fish" } });

        // Form encoding turns the space into "+" and "&" into %26, so the value can't be mistaken
        // for a second field.
        Assert.Equal(("application/x-www-form-urlencoded", "a+b=1%262"), Sent(fields));
        Assert.Equal("multipart/form-data; boundary=\"edge\"", Sent(sections).Type);
        Assert.EndsWith("name=fish\r\n\r\ncod\r\n--edge--\r\n", Sent(sections).Body);

        static (string Type, string Body) Sent(WebRequest request) =>
            (request.PlatformRequest.Headers["Content-Type"], Encoding.UTF8.GetString(request.PlatformRequest.Body!));
    }

    [Fact]
    public void AnAnswerBecomesOnlyTheAssetThatItIs()
    {
        using var host = new TestHost();
        using var server = new ScriptedHttp();
        var icon = Resources.Require<Texture>("Art/window-icon");
        var bundle = ContentFile.Write(new Dictionary<string, object> { ["note"] = new TextAsset() });

        var picture = Fetch(icon.Png!).GetTexture();
        Assert.Equal((icon.Width, icon.Height), (picture.Width, picture.Height));
        Assert.Equal(3, Fetch(ContentFile.Write(AudioClip.FromSamples("plop", [0, 1, 0]))).GetAudioClip().SampleCount);
        // The bundle is checked against the hash that the caller expects: the right one loads it,
        // and the hash of an empty array is refused although the bytes are intact.
        Assert.Equal(["note"], Fetch(bundle).GetAssetBundle(BundleFormat.HashOf(bundle)).LoadAllAssets().Keys);
        Assert.Throws<InvalidDataException>(() => Fetch(bundle).GetAssetBundle(BundleFormat.HashOf([])));
        Assert.Throws<InvalidDataException>(() => Fetch(bundle).GetTexture());
        Assert.Throws<InvalidDataException>(() => Fetch(bundle).GetAudioClip());

        // Each call puts a new answer under the same address, waits for the request to finish and
        // leaves the conversion to the caller, so a failure comes from the conversion.
        WebRequest Fetch(byte[] answer)
        {
            server.Answer("/asset", () => new HttpAnswer(200, answer));
            var request = WebRequest.Get($"{server.Url}/asset");
            request.SendWebRequest().Forget();
            host.RunInRealTimeUntil(() => request.IsDone);
            return request;
        }
    }

    [Fact]
    public void AnEncryptedAnswerThatIsCutIsATroubleOfTheConnectionAndNotOfTheDisk()
    {
        using var host = new TestHost();
        using var server = new ScriptedHttp(TestCertificates.For());
        server.Answer("/asset", () => new HttpAnswer(200, new byte[200_000]));
        using var relay = new TcpListener(System.Net.IPAddress.Loopback, 0);
        relay.Start();
        CutAnswer(relay, new Uri(server.Url).Port).Forget();

        using var request = Http.Get($"https://{relay.LocalEndpoint}/asset");
        (request.AcceptCertificate, request.TargetFile) = (_ => true, DataFolder.Files.FullPath("target"));
        request.Send().Forget();
        host.RunInRealTimeUntil(() => request.IsDone);
        // The status is 200 because the headers came through before the cut. It alone doesn't mean
        // success.
        Assert.Equal((200, HttpOutcome.ConnectionError), (request.Status, request.Outcome));

        static async Task CutAnswer(TcpListener relay, int port)
        {
            using var client = await relay.AcceptTcpClientAsync();
            using var server = new TcpClient();
            await server.ConnectAsync(System.Net.IPAddress.Loopback, port);
            client.GetStream().CopyToAsync(server.GetStream()).Forget();
            // The way back passes on at most 10 reads of 5000 bytes, 50,000 in all, while the body
            // alone has 200,000. Leaving the method then closes both connections in the middle of
            // the encrypted answer.
            var bytes = new byte[5000];
            for (var i = 0; i < 10; i++)
                await client.GetStream().WriteAsync(bytes.AsMemory(0, await server.GetStream().ReadAsync(bytes)));
        }
    }

    /// <summary>
    /// Files are readable inside the content folder and nowhere else, whether the address climbs
    /// out with "..", names a device, a network share or a bare path. A missing file is an error
    /// too, but not one that is logged as refused.
    /// </summary>
    [Theory]
    [InlineData("{content}/carried", HttpOutcome.Success)]
    [InlineData("{content}/missing", HttpOutcome.ProtocolError)]
    [InlineData("{content}/../precious", HttpOutcome.ProtocolError, true)]
    [InlineData("file:///dev/zero", HttpOutcome.ProtocolError, true)]
    [InlineData("file://neighbour/share/carried", HttpOutcome.ProtocolError, true)]
    [InlineData("/dev/zero", HttpOutcome.ProtocolError, true)]
    [InlineData("{server}/endless", HttpOutcome.ProtocolError, true)]
    [InlineData("{server}/endless", HttpOutcome.ProtocolError, true, "target")]
    public void AnAddressLeadsToTheWebOrToCarriedContentAndItsAnswerHasAnEnd(
        string url, HttpOutcome outcome, bool isRefused = false, string? targetFile = null)
    {
        using var host = new TestHost(contentFolder: "content");
        using var server = new ScriptedHttp();
        DataFolder.Files.WriteText("content/carried", "a crate");
        // This file lies beside the content folder, exactly where the "../precious" address leads.
        DataFolder.Files.WriteText("precious", "mine");
        // The body is one byte over the limit for files, but sending stops one byte over the limit
        // for memory. Both the request with a target file and the one without must end although
        // the full body never comes.
        server.Answer("/endless", () => new HttpAnswer(200, new byte[Http.MostBytesInFile + 1]) { StopsAfter = Http.MostBytesInMemory + 1 });

        var content = new Uri(host.Options.ContentFolder).AbsoluteUri;
        using var request = Http.Get(url.Replace("{content}", content).Replace("{server}", server.Url));
        request.TargetFile = targetFile is null ? null : DataFolder.Files.FullPath(targetFile);
        request.Send().Forget();
        host.RunInRealTimeUntil(() => request.IsDone);
        host.Frames();

        Assert.Equal((outcome, outcome == HttpOutcome.Success ? "a crate" : ""), (request.Outcome, request.Text));
        Assert.Equal(isRefused ? 1 : 0, host.Log.Count(line => line.Text.Contains("is refused")));
        // The list has no "target", so a refused download leaves no partial file behind.
        Assert.Equal(["content/carried", "precious"], DataFolder.Files.ListFiles(".", recursive: true).Order());
    }
}
