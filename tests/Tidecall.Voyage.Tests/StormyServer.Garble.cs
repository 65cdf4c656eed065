/*
 * Passes news on to the client, after spoiling one value in about a quarter of the messages.
 * ValuesOf walks through a message and its nested parts and yields each value that can be spoiled
 * together with the message holding it; Garble picks one and overwrites it in place. The trail
 * records what was changed.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tidecall.Voyage.Tests;

// What it gets wrong: one value of an answer or of news.
public sealed partial class StormyServer
{
    /// <summary>Whether the client has been told anything wrong since its login. What it had to believe, only the next one puts right.</summary>
    public bool HasLied { get; private set; }

    public override void Tell(IMessage news)
    {
        // Garble alters the very message that is pushed below, so it has to run first.
        if (random.Next(4) == 0)
            Trail.Add($"{time:0.0} s: {news.Descriptor.Name} comes with {Garble(news)}");
        Server.Push(news);
    }

    /// <summary>Returns what is wrong now.</summary>
    private string Garble(IMessage message)
    {
        var values = ValuesOf(message).ToArray();
        if (values.Length == 0)
            return "nothing to garble";

        // Set even if the new value happens to equal the old one, as when a zero is negated.
        HasLied = true;
        var (holder, field) = OneOf(values);
        object value = field.Accessor.GetValue(holder) switch
        {
            string { Length: > 0 } text => text[..random.Next(text.Length)],
            ByteString { Length: > 0 } bytes => ByteString.CopyFrom(bytes.Span[..random.Next(bytes.Length)]),
            long number => OneOf(0, -number, number * 1000, number + 86_400_000, long.MaxValue, long.MinValue),
            int number => OneOf(0, -number, number + 1, int.MaxValue, int.MinValue),
            float number => OneOf(-number, float.NaN, float.PositiveInfinity),
            var empty => empty,
        };
        field.Accessor.SetValue(holder, value);
        // Long texts and bytes are left out of the trail.
        return $"{field.FullName} = {(value is ByteString or string { Length: > 50 } ? "a part" : value)}";
    }

    private static IEnumerable<(IMessage Holder, FieldDescriptor Field)> ValuesOf(IMessage message)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            if (field.IsMap)
                continue;

            var value = field.Accessor.GetValue(message);
            if (field.FieldType == FieldType.Message)
            {
                // An unset nested message is null and yields nothing.
                var parts = field.IsRepeated ? ((IEnumerable)value).Cast<IMessage>() : value is IMessage part ? [part] : [];
                foreach (var found in parts.SelectMany(ValuesOf))
                    yield return found;
            }
            else if (!field.IsRepeated && value is string { Length: > 0 } or ByteString { Length: > 0 } or long or int or float)
            {
                yield return (message, field);
            }
        }
    }
}
