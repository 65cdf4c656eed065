using Google.Protobuf;
using Google.Protobuf.Reflection;
using Tidecall.Proto;

namespace Tidecall.Game.Net;

/// <summary>The code of a message is its position among the top-level messages of the schema.</summary>
public static class MessageCodeMap
{
    private static readonly IList<MessageDescriptor> Messages = ApiReflection.Descriptor.MessageTypes;

    public static IReadOnlyDictionary<int, MessageParser> CodeToParser { get; } = Messages.ToDictionary(m => m.Index, m => m.Parser);

    public static IReadOnlyDictionary<Type, int> TypeToCode { get; } = Messages.ToDictionary(m => m.ClrType, m => m.Index);

    /// <exception cref="KeyNotFoundException">The type is not a top-level message.</exception>
    public static int GetMessageCode(Type type) => TypeToCode[type];

    // Both ways through spans: with an array the library makes a stream object for each message.
    public static byte[] Encode(IMessage message)
    {
        var payload = new byte[message.CalculateSize()];
        message.WriteTo(payload.AsSpan());
        return payload;
    }

    public static IMessage Decode(int code, byte[] payload) => CodeToParser[code].ParseFrom(payload.AsSpan());

    public static IMessage GetMessageType(Frame frame) => Decode(frame.Code, frame.Payload);
}
