/*
 * Compares the size and speed of a framed Protobuf message with those of JSON. One plain battle is
 * the source of both: the message is filled from it, and the serializer takes it as it is. Both
 * are then encoded and decoded through Measure, with the frame as the candidate and JSON as the
 * baseline.
 */
using System.Text.Json;
using Google.Protobuf;
using Tidecall.Game.Net;
using Tidecall.Proto;
using EntityData = Tidecall.Proto.GetCurrentBattleReply.Types.EntityData;

namespace Tidecall.Bench;

/// <summary>A battle with a crew of four on its way into a frame and out of it, beside the same values as JSON.</summary>
public sealed class MessageEncodingBenchmark : IBenchmark
{
    public string Name => "messages";

    public void Run()
    {
        // The values only have to be the same on both sides: a stat with a name of six letters
        // gets 600.
        var stats = Enum.GetNames<Battle.StatType>().ToDictionary(name => name, name => name.Length * 100);
        var team = Enumerable.Repeat(new PlainMember("member", stats), 4).ToArray();
        var plain = new PlainBattle($"{Guid.NewGuid()}", 1_900_000_000_000, 42, team);
        var message = new GetCurrentBattleReply
        {
            Id = plain.Id,
            StartTime = plain.StartTime,
            RngSeed = plain.RngSeed,
            TeamEntities = { plain.Team.Select(member => new EntityData { Id = member.Id, Stats = { member.Stats } }) },
        };
        // Encoded once up front, so that the decoding below is timed without any encoding.
        var (frame, json) = (Encode(), JsonSerializer.SerializeToUtf8Bytes(plain));

        Console.WriteLine($"{frame.Length} bytes as a frame, {json.Length} as JSON");
        Measure.Compare("encode", 20_000, () => Encode(), () => JsonSerializer.SerializeToUtf8Bytes(plain));
        Measure.Compare(
            "decode", 20_000, () => MessageCodeMap.GetMessageType(FrameCodec.Decode(frame, out _)!),
            () => JsonSerializer.Deserialize<PlainBattle>(json));

        // Looking up the code and making the inner byte array are part of the measured cost.
        byte[] Encode() => FrameCodec.Encode(new Frame(MessageCodeMap.GetMessageCode(message.GetType()), 1, 1, message.ToByteArray()));
    }

    private sealed record PlainBattle(string Id, long StartTime, int RngSeed, PlainMember[] Team);

    private sealed record PlainMember(string Id, Dictionary<string, int> Stats);
}
