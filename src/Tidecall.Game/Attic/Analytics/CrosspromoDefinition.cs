/*
 * Turns the backend's JSON answer into a record that holds everything but the picture. The caller
 * adds the texture afterwards with a copy and then checks IsValid, so a successful parse alone
 * does not mean that the promotion can be shown.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json;

namespace Tidecall.Game.Attic;

/// <summary>One showing of an icon for another game.</summary>
public sealed record CrosspromoDefinition(string TextureUrl, string ClickUrl, string CampaignId, string BannerId, float Duration)
{
    public Texture? Texture { get; init; }

    public bool IsValid => Texture is not null && ClickUrl.Length > 0;

    /// <summary>A promotion that is switched off gives false without a word; everything else that fails is logged.</summary>
    public static bool TryParseFromJson(string json, [NotNullWhen(true)] out CrosspromoDefinition? definition)
    {
        definition = null;
        try
        {
            var answer = JsonSerializer.Deserialize<JsonElement>(json);
            // An error member wins over any result. The exception thrown here is caught below, so
            // the server's own messages end up in the log and the method gives false.
            if (answer.TryGetProperty("error", out var error))
            {
                var lines = error.EnumerateObject().Select(member => $"{member.Name} --> {member.Value}");
                throw new FormatException($"Crosspromo response error:\n{string.Join('\n', lines)}");
            }

            var result = answer.GetProperty("result");
            // Only the JSON string "false" switches a promotion off; a missing flag, or one of
            // another kind, lets parsing go on.
            if (result.TryGetProperty("enabled", out var flag) && flag.ValueKind == JsonValueKind.String && flag.ValueEquals("false"))
                return false;

            // The invariant culture keeps the point as decimal separator on every device, so "2.5"
            // is two and a half everywhere.
            var duration = float.Parse(Text("duration"), CultureInfo.InvariantCulture);
            definition = new CrosspromoDefinition(Text("imageUrl"), Text("hrefUrl"), Text("campaignId"), Text("bannerId"), duration);
            return true;

            // Takes numbers as well as strings, so a duration may come as 5 or "5". A missing
            // member throws KeyNotFoundException, which is caught below.
            string Text(string member) => result.GetProperty(member).ToString();
        }
        catch (Exception failure) when (failure is JsonException or FormatException or KeyNotFoundException or InvalidOperationException)
        {
            PlatformLog.Warning($"Crosspromo parse exception: {failure.Message}");
            return false;
        }
    }

    public override string ToString() => (Texture is null ? "" : $"texture size: {Texture.Width} / {Texture.Height}")
        + $" url: {ClickUrl} duration: {Duration} crosspromoId: {CampaignId} bannerId: {BannerId}";
}
