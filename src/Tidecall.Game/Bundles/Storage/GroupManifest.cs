using System.Text.Json;

namespace Tidecall.Game.Bundles;

/// <summary>The bundles that a group has on the content server. Names carry their variants.</summary>
public sealed record GroupManifest(IReadOnlyList<GroupManifest.Entry> Bundles)
{
    private static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    /// <summary>Null for anything that is no whole manifest.</summary>
    public static GroupManifest? Parse(byte[] bytes)
    {
        try
        {
            var manifest = JsonSerializer.Deserialize<GroupManifest>(bytes, Json);
            return manifest?.Bundles.All(entry => entry?.Dependencies.All(name => name is not null) == true) == true ? manifest : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, Json);

    public sealed record Entry(string Name, string Hash, IReadOnlyList<string> Dependencies);
}
