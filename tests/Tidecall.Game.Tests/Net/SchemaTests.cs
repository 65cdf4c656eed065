/*
 * Guards the wire format of the messages against the schema. Fixed codes are checked for a few
 * types, and then each top-level message that has fields is filled with sample values, encoded
 * here and by protoc, and compared byte by byte. The two Sample methods call each other to fill
 * nested messages, and write the same values to a shared text that EncodeWithProtoc feeds to the
 * compiler.
 */
using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Text;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.Net;

public sealed class SchemaTests
{
    /// <summary>
    /// A code is the position of the message in the schema, as the use of type.Index below shows.
    /// Inserting or moving a message would shift the codes of those after it, and these cases would
    /// fail.
    /// </summary>
    [Theory]
    [InlineData(typeof(LoginTrackingData), 0)]
    [InlineData(typeof(ServerError), 1)]
    [InlineData(typeof(Ping), 2)]
    [InlineData(typeof(GetCurrentBattleReply), 38)]
    [InlineData(typeof(Proto.CharacterSummary), 45)]
    [InlineData(typeof(Proto.TeamSummary), 82)]
    [InlineData(typeof(DisconnectedNotification), 116)]
    [InlineData(typeof(PlaytimeCheckpointReachedNotification), 119)]
    public void MessagesKeepTheirCodes(Type type, int code)
    {
        Assert.Equal(code, MessageCodeMap.GetMessageCode(type));
        Assert.IsType(type, MessageCodeMap.Decode(code, []));
    }

    [Fact]
    public void NestedMessagesAndUnknownCodesAreRefused()
    {
        // Codes belong to top-level messages; a nested type has none.
        Assert.Throws<KeyNotFoundException>(() => MessageCodeMap.GetMessageCode(typeof(GetDataReply.Types.Data)));
        Assert.Throws<KeyNotFoundException>(() => MessageCodeMap.Decode(4095, []));
    }

    [Fact]
    public void EveryMessageWithEveryFieldSetAgreesWithTheSchemaCompiler()
    {
        Assert.All(ApiReflection.Descriptor.MessageTypes.Where(type => type.Fields.InDeclarationOrder().Count > 0), type =>
        {
            var text = new StringBuilder();
            var message = Sample(type, text);
            // Sample must have run by now, since it fills the text as a side effect.
            var expected = EncodeWithProtoc(type.Name, text.ToString());

            Assert.Equal(expected, message.ToByteArray());
            Assert.Equal(message, MessageCodeMap.Decode(type.Index, expected));
        });
    }

    /// <summary>Fills a message, and writes the same values in the compiler's text format.</summary>
    private static IMessage Sample(MessageDescriptor type, StringBuilder text)
    {
        var message = type.Parser.ParseFrom([]);
        foreach (var field in type.Fields.InDeclarationOrder())
        {
            // This test comes first because a map field also counts as repeated. One entry is
            // enough, and it avoids depending on the order in which entries are written.
            if (field.IsMap)
            {
                ((IDictionary)field.Accessor.GetValue(message))["Health"] = 340;
                text.Append($"{field.Name} {{ key: 'Health' value: 340 }} ");
            }
            else if (field.IsRepeated)
            {
                for (var i = 0; i < 2; i++)
                    ((IList)field.Accessor.GetValue(message)).Add(Sample(field, text));
            }
            else
            {
                field.Accessor.SetValue(message, Sample(field, text));
            }
        }

        return message;
    }

    /// <summary>
    /// Returns the value for one field and appends the same value to the text. A nested message
    /// must be complete before its closing brace is written.
    /// </summary>
    private static object Sample(FieldDescriptor field, StringBuilder text)
    {
        text.Append($"{field.Name}: ");
        if (field.FieldType == FieldType.Message)
        {
            var message = Sample(field.MessageType, text.Append("{ "));
            text.Append("} ");
            return message;
        }

        // The text grows with each field, so its length gives fields different values, and a swap
        // of two fields shows up. If the text so far is "key: ", the salt is 5 and a string
        // becomes "Möwe 5".
        var salt = text.Length;
        (object Value, FormattableString Text) sample = field.FieldType switch
        {
            FieldType.String => ($"Möwe {salt}", $"'Möwe {salt}'"),
            FieldType.Bytes => (ByteString.CopyFrom(0, 255), $@"'\000\377'"),
            FieldType.Bool => (true, $"true"),
            FieldType.Int32 => (-salt, $"{-salt}"),
            FieldType.Int64 => (1_700_000_000_000 + salt, $"{1_700_000_000_000 + salt}"),
            FieldType.Float => (salt / 4f, $"{salt / 4f}"),
            FieldType.Double => (salt / 7d, $"{salt / 7d}"),
            _ => (Enum.ToObject(field.EnumType.ClrType, field.EnumType.Values[^1].Number), $"{field.EnumType.Values[^1].Name}"),
        };
        // Formatting is put off until here so that it can use the invariant culture. A decimal
        // comma from the machine's own culture would not be valid in protoc's text format.
        text.Append(sample.Text.ToString(CultureInfo.InvariantCulture)).Append(' ');
        return sample.Value;
    }

    private static byte[] EncodeWithProtoc(string messageName, string text)
    {
        // The paths to protoc and to the schema folder are read from metadata in the test
        // assembly, so the build has to put them there. A missing key fails here.
        var paths = typeof(SchemaTests).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().ToDictionary(a => a.Key, a => a.Value!);
        var start = new ProcessStartInfo(paths["Protoc"], [$"--encode={messageName}", "api.proto"])
        {
            WorkingDirectory = paths["SchemaFolder"],
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        };
        using var protoc = Process.Start(start)!;
        protoc.StandardInput.BaseStream.Write(Encoding.UTF8.GetBytes(text));
        // protoc reads up to the end of its input, so without this Close it would wait forever.
        protoc.StandardInput.Close();
        using var bytes = new MemoryStream();
        // Reading to the end comes before WaitForExit, because a process whose output pipe is full
        // can't exit.
        protoc.StandardOutput.BaseStream.CopyTo(bytes);
        protoc.WaitForExit();
        Assert.Equal(0, protoc.ExitCode);
        return bytes.ToArray();
    }
}
