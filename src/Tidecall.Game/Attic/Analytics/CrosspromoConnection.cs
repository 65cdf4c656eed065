/*
 * Talks to the backend through Call, which posts a JSON body naming the method to one address.
 * Download asks for a definition, parses it, then fetches its picture with a second request, and
 * gives null as soon as one step fails. Click posts the other method and ignores the answer.
 */
using System.Text;
using System.Text.Json;

namespace Tidecall.Game.Attic;

/// <summary>The two calls of the cross-promotion backend.</summary>
public sealed class CrosspromoConnection(string gamename, string homeUrl, string playerId)
{
    private const int LargestImageSide = 4096;

    /// <summary>Null unless a valid definition came, with its image.</summary>
    public async Task<CrosspromoDefinition?> Download()
    {
        using var view = await Call("view");
        if (view.Outcome != HttpOutcome.Success)
            return Warn($"downloading definition request error: {view.Error}");
        if (view.Bytes.Length == 0)
            return Warn("server sent empty response!");

        PlatformLog.Info($"Crosspromo response: {view.Text}");
        // The parser has already logged what went wrong, or kept silent for a promotion that is
        // switched off, so no warning is added here.
        if (!CrosspromoDefinition.TryParseFromJson(view.Text, out var definition))
            return null;

        // The parsed record has no picture yet. A null from DownloadImage makes IsValid false
        // below, and so does an empty click address.
        definition = definition with { Texture = await DownloadImage(definition.TextureUrl) };
        return definition.IsValid ? definition : Warn("non-valid texture downloaded!");
    }

    public async Task Click() => (await Call("click")).Dispose();

    /// <summary>
    /// The result is null in every case, which lets Download log and return in one expression.
    /// </summary>
    private static CrosspromoDefinition? Warn(string problem)
    {
        PlatformLog.Warning($"Crosspromo: {problem}");
        return null;
    }

    private static async Task<Texture?> DownloadImage(string url)
    {
        // The engine would also read a file:// address, which no server may make it do.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Warn($"downloading texture request error: '{url}' is no web address");
            return null;
        }

        using var request = Http.Get(url);
        await request.Send();
        if (request.Outcome == HttpOutcome.Success)
            return ReadPng(request.Bytes);

        Warn($"downloading texture request error: {request.Error}");
        return null;
    }

    private static Texture? ReadPng(byte[] file)
    {
        try
        {
            // A side of exactly 4096 passes; 4097 in width or height gives null, as does a file
            // that is no readable PNG.
            return Texture.FromPng(file) is { Width: <= LargestImageSide, Height: <= LargestImageSide } texture ? texture : null;
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>
    /// The request is handed over undisposed, whatever its outcome: the caller must check the
    /// outcome if it matters, and dispose it.
    /// </summary>
    private async Task<Http> Call(string method)
    {
        var body = JsonSerializer.Serialize(new { method, id = "foo", @params = new { app = gamename, platform = "android", playerId } });
        PlatformLog.Info($"Crosspromo request: {body}");
        var request = Http.Post(homeUrl, Encoding.UTF8.GetBytes(body), "application/json");
        await request.Send();
        return request;
    }
}
