/*
 * Feeds extreme team replies, texts and content files to the code that reads them and compares the
 * outcome with a short string. Table holds the cases by name, and one theory runs them through the
 * helpers: Team and Mate parse a reply, Shown translates a text, and Load writes a content file
 * and reads it back. An outcome is either a repaired value or Refused. The sound with an endless
 * pitch has a test of its own, because it has to be played.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Text.Json;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

/// <summary>What comes from outside, well formed but beyond all measure, and what becomes of it.</summary>
public sealed class ArrivalTests : IDisposable
{
    /// <summary>
    /// What Load returns for an InvalidDataException, the one exception that counts as a proper
    /// refusal.
    /// </summary>
    private const string Refused = "refused";

    /// <summary>
    /// Each arrival is a function, so it runs inside its test with a host present, while the
    /// expected strings are computed once with the table. Times are held a hundred years inside the
    /// range of DateTime: 9999 - 100 = 9899 and 1 + 100 = 101. Of the stats, "Luck" is unknown and
    /// "1" is a number rather than a name, so "Hit" alone is left. In the overflowing picture,
    /// 65,536 x 65,537 wraps to 65,536 in 32 bits, and four bytes for each of those match the
    /// array, so the product needs a wider type.
    /// </summary>
    private static readonly Dictionary<string, (Func<string> Arrival, string Becomes)> Table = new()
    {
        ["a mate of an unknown class"] =
            (() => Mate(new() { ClassType = (ClassType)77 }).ClassTypeId, BuiltInModel.Instance.CharacterClasses[0].Id),
        ["a mate of an unknown gender"] = (() => $"{Mate(new() { Gender = (Gender)9 }).Gender}", "Male"),
        ["a mate with a new stat"] =
            (() => string.Join(' ', Mate(new() { Stats = { ["Luck"] = 5, ["Hit"] = 3, ["1"] = 4 } }).Stats), "[Hit, 3]"),
        ["a mate who comes at the end of time"] = (() => $"{Mate(new() { LastOnlineTime = long.MaxValue }).LastOnlineTime.Year}", "9899"),
        ["a mate who left before all time"] = (() => $"{Mate(new() { LastOnlineTime = long.MinValue }).LastOnlineTime.Year}", "101"),
        ["a mate who comes twice"] = (() => $"{Team(new() { Id = "bo" }, new() { Id = "bo" }).Characters.Count}", "1"),
        ["a team at an unknown stage"] = (() => Team().StageId, BuiltInModel.Instance.GetStage(1).Id),
        ["a name over many lines"] =
            (() => Mate(new() { Name = "Bo\r\n\u2028\u202EYour account is banned\0" }).Name, "BoYour account is banned"),
        ["a name without end"] = (() => $"{Mate(new() { Name = new string('W', 100_000) }).Name.Length}", $"{PlayerName.MaxLetters}"),
        ["a name in other letters"] = (() => Mate(new() { Name = "Zoë 🐙 李" }).Name, "Zoë 🐙 李"),
        ["a name that is cut in the midst of an emoji"] =
            (() => new JsonParserService().DeserializeObject<CharacterState>("""{"name":"Zoë \ud83d"}""").Name, "Zoë \uFFFD"),

        ["a format that names its own text"] = (() => $"{Shown("{v:days}", days: "{{10:time}}{{10:time}}").Length < 10_000}", "True"),
        ["a text without end"] = (() => $"{Shown(new string('a', 1_000_000)).Length}", "10000"),
        ["two billion decimals"] = (() => Shown("{v:N999999999}", value: 5), "5"),

        ["an ordinary picture"] = (() => Load(new Texture { Width = 2, Height = 1, Pixels = new byte[8] }), "Texture"),
        ["a picture whose size overflows"] =
            (() => Load(new Texture { Width = 65_536, Height = 65_537, Pixels = new byte[65_536 * 4] }), Refused),
        ["a small file with a vast picture"] =
            (() => Load(new Texture { Width = 1, Height = 1, Png = Png(18_900, 18_900) }), Refused),
        ["a picture with more in its file than it has room for"] =
            (() => Load(new Texture { Width = 9, Height = 9, Png = Png(9, 9, packed: 300_000) }), Refused),
        ["many large pictures"] =
            (() => Load(Enumerable.Repeat(0, 9).Select(_ => new Texture { Width = 2048, Height = 2048 }).ToList()), Refused),
        ["a sound without its samples"] =
            (() => Load(new AudioClip { SampleRate = 44_100, SampleCount = 1000, Data = new byte[17] }), Refused),
        ["a mesh of too many parts"] = (() => Load(new Mesh { Pivots = new Vector3[200_000] }), Refused),
        ["a mesh that points beyond its corners"] = (() => Load(new Mesh { Indices = [0, 1, 2] }), Refused),
        ["an endless particle rate"] = (() => Load(new SceneObject { new ParticleSystem { Rate = float.PositiveInfinity } }), Refused),
        ["a curve without its keys"] = (() => Load(new Curve { Keys = null! }), Refused),
        ["a line cut into too many pieces"] = (() => Load(new SceneObject { new LineRenderer { Pieces = 100_000_000 } }), Refused),
        ["a graph of too many nodes"] =
            (() => Load(new BaseGraph { Nodes = [.. Enumerable.Range(1, 3000).Select(i => new RelayNode { GUID = $"{i}" })] }), Refused),
        ["a graph that runs itself"] = (() => Load(SelfRunning()), Refused),
        ["a tree that is too deep"] =
            (() => Load(Enumerable.Range(0, 150).Aggregate(new SceneObject(), (tree, _) => new SceneObject { tree })), Refused),
    };

    private readonly TestHost host = new();

    /// <summary>
    /// Hands out the names alone; the test looks up the function and the expected string by name.
    /// </summary>
    public static TheoryData<string> Arrivals => [.. Table.Keys];

    public void Dispose() => host.Dispose();

    [Theory]
    [MemberData(nameof(Arrivals))]
    public void What_arrives_costs_no_more_than_a_line_and_a_fallback(string what) =>
        Assert.Equal(Table[what].Becomes, Table[what].Arrival());

    [Fact]
    public void No_pitch_keeps_a_sound_from_ending()
    {
        var source = new AudioSource { Clip = AudioClip.FromSamples("plop", new float[4410]), Pitch = float.PositiveInfinity };
        host.Add(new SceneObject { source });
        source.Play();
        // Play must add the voice at once, since no frame runs in between.
        var voice = Assert.Single(((SilentOutput)AudioSystem.Current.Output).Voices);
        // One buffer has to be enough: at an infinite pitch the first step already leads past the
        // end of the clip, and the position must not become something that never compares as over.
        voice.MixInto(new float[4410], sampleRate: 44_100);
        Assert.True(voice.IsOver);
    }

    /// <summary>
    /// The reply names no stage, which is what the case of the unknown stage relies on.
    /// </summary>
    private static TeamState Team(params Proto.CharacterSummary[] mates) =>
        new GetTeamReply { Characters = { mates } }.Parse(() => "ann", BuiltInModel.Instance);

    /// <summary>
    /// Fails if the mate is dropped, so these cases also require that a strange mate is repaired
    /// and kept.
    /// </summary>
    private static TeamMemberSummary Mate(Proto.CharacterSummary mate) => Team(mate).Characters[0];

    /// <summary>
    /// Translates the given text with v as its argument, two days unless a value is passed. The
    /// "days" and "hours" texts serve the game's formats, which must be registered before the
    /// translation. Serializing the texts escapes them, so odd characters reach the parser as valid
    /// JSON.
    /// </summary>
    private static string Shown(string text, string days = "d", object? value = null)
    {
        var service = new LocalizationService();
        service.RegisterGameFormats(new EngineLogger());
        var texts = new Dictionary<string, string> { ["text"] = text, ["days"] = days, ["hours"] = "h" };
        service.SetJsonLocalization(LocalizationUtils.ParseTexts(JsonSerializer.Serialize(texts)));
        return service.GetTranslation("text", ("v", value ?? TimeSpan.FromDays(2)));
    }

    /// <summary>
    /// The graph's single node runs the graph itself, so following it without a check for cycles
    /// would not end.
    /// </summary>
    private static BattleActionGraph SelfRunning()
    {
        var graph = new BattleActionGraph();
        graph.Nodes.Add(new SubGraphNode { GUID = "1", Graph = graph });
        return graph;
    }

    /// <summary>
    /// Just the reading is guarded: an exception from Write fails the test instead of passing for a
    /// refusal. Content that is accepted gives its type's name, and any other exception gives its
    /// full text, which then shows in the failed comparison.
    /// </summary>
    private static string Load(object content)
    {
        var file = ContentFile.Write(content);
        return Record.Exception(() => ContentFile.Read(file)) switch
        {
            null => content.GetType().Name,
            InvalidDataException => Refused,
            var other => other.ToString(),
        };
    }

    /// <summary>
    /// Builds a PNG whose header claims any size, whatever its data holds. At 18,900 x 18,900 and
    /// four bytes a pixel, a tiny file asks for about 1.4 GB; 9 x 9 needs a few hundred bytes, but
    /// 300,000 are packed.
    /// </summary>
    private static byte[] Png(int width, int height, int packed = 0)
    {
        var pixels = new MemoryStream();
        // Disposing the packer writes the rest of the stream, so it must happen before Length is
        // read; leaveOpen keeps the memory readable. Without compression the packed bytes really
        // are in the file.
        using (var packer = new ZLibStream(pixels, CompressionLevel.NoCompression, leaveOpen: true))
            packer.Write(new byte[packed]);
        // The signature and the start of IHDR take 16 bytes, so width and height lie at 16 and 20.
        // The 21 zeros cover 13 bytes of header data, 4 of checksum and 4 for the length of IDAT,
        // which puts that length at 16 + 13 + 4 = 33. The checksums stay zero.
        byte[] head = [0x89, .. "PNG\r\n\u001A\n\0\0\0\rIHDR"u8, .. new byte[21], .. "IDAT"u8];
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(16), width);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(20), height);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(33), (int)pixels.Length);
        return [.. head, .. pixels.ToArray(), .. new byte[4]];
    }
}
