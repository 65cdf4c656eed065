using System.Text.Json;

namespace Tidecall.Game.Bundles;

/// <summary>The bundles that a group has on the content server. Names carry their variants.</summary>
public sealed record GroupManifest(IReadOnlyList<GroupManifest.Entry> Bundles)
{
    // Of a group, and of what one bundle needs with all that those need.
    private const int MostBundles = 10_000, MostNeeds = 200;

    private static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    /// <summary>Null for anything that is no whole manifest, or one that the game could not cope with.</summary>
    public static GroupManifest? Parse(byte[] bytes)
    {
        try
        {
            var manifest = JsonSerializer.Deserialize<GroupManifest>(bytes, Json);
            var isWhole = manifest?.Bundles.All(entry => entry?.Dependencies.All(name => name is not null) == true) == true;
            if (!isWhole || manifest!.FindExcess() is not { } excess)
                return isWhole ? manifest : null;

            PlatformLog.Warning($"A manifest is refused. {excess}");
            return null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, Json);

    private static string NameOf(string fullName) => BundleFormat.SplitVariant(fullName).Name;

    private static bool NeedsTooMuch(string bundle, ILookup<string, string> needs)
    {
        var (known, waiting) = (new HashSet<string> { bundle }, new Queue<string>([bundle]));
        while (known.Count <= MostNeeds && waiting.TryDequeue(out var next))
        {
            foreach (var needed in needs[next].Where(known.Add))
                waiting.Enqueue(needed);
        }

        return known.Count > MostNeeds;
    }

    private string? FindExcess()
    {
        if (Bundles.Count > MostBundles)
            return $"It has more than {MostBundles} bundles.";

        var links = Bundles.SelectMany(entry => entry.Dependencies.Select(needed => (From: NameOf(entry.Name), To: NameOf(needed))));
        var needs = links.Distinct().ToLookup(link => link.From, link => link.To);
        return needs.Any(bundle => NeedsTooMuch(bundle.Key, needs)) ? $"One of its bundles needs more than {MostNeeds} others." : null;
    }

    public sealed record Entry(string Name, string Hash, IReadOnlyList<string> Dependencies);
}
