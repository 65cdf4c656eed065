/*
 * Turns a graph of authored objects into the bytes that ContentDecoder reads back. Encode writes
 * the magic number and the root; Write picks a tag for each value, and WriteValue and WriteMembers
 * come back to it for whatever lies inside. Objects, texts and types are numbered in the order in
 * which the decoder meets them, so the order of writing is part of the format. The tables and the
 * stream are never reset, so one encoder serves one Encode.
 */
using System.Collections;
using Tag = Tidecall.Engine.ContentFile.Tag;

namespace Tidecall.Engine;

/// <summary>Writes one content file. Texts, types and whatever has an identity are written once and counted afterwards.</summary>
internal sealed class ContentEncoder(Func<object, string?> resourcePathOf)
{
    private readonly BinaryWriter output = new(new MemoryStream());
    private readonly Dictionary<object, int> known = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<string, int> texts = [];
    private readonly Dictionary<Type, int> types = [];
    /// <summary>
    /// The members being written, innermost on top. A failure skips the Pop, so Encode still finds
    /// the way to the bad value here and adds it to the message.
    /// </summary>
    private readonly Stack<string> trail = new();

    public byte[] Encode(object root)
    {
        try
        {
            output.Write(ContentFile.Magic);
            Write(root);
            return ((MemoryStream)output.BaseStream).ToArray();
        }
        catch (Exception failure) when (trail.Count > 0)
        {
            throw new InvalidDataException($"{failure.Message} At {string.Join(" in ", trail)}.", failure);
        }
    }

    public void WriteBytes(ReadOnlySpan<byte> bytes)
    {
        WriteCount(bytes.Length);
        output.Write(bytes);
    }

    /// <summary>
    /// The order of the tests matters: texts have a table of their own, and something already taken
    /// in is linked by its number before anyone asks for its path. A resource gets no number, so
    /// each link to it repeats the tag and the path's index.
    /// </summary>
    public void Write(object? value)
    {
        if (value is null)
        {
            Begin(Tag.Null);
        }
        else if (value is string text)
        {
            Begin(Tag.Text).WriteText(text);
        }
        else if (known.TryGetValue(value, out var index))
        {
            Begin(Tag.Known).WriteCount(index);
        }
        else if (value is Asset or SceneObject && resourcePathOf(value) is { } path)
        {
            Begin(Tag.Resource).WriteText(path);
        }
        else if (value is SceneObject or Component)
        {
            WritePartOfTree(value);
        }
        else
        {
            Begin(Tag.Value).WriteValue(value);
        }
    }

    private ContentEncoder Begin(Tag tag)
    {
        output.Write((byte)tag);
        return this;
    }

    private void WritePartOfTree(object part)
    {
        var root = ContainerExtensions.GetSceneObject(part)?.Root
            ?? throw new InvalidDataException($"A {part.GetType().Name} is on no object.");
        var parts = ContentFile.Flatten(root);
        if (part != root)
        {
            // The decoder reads the index, then the root, and counts through the root's tree. The
            // root may itself become a path or a whole new tree.
            Begin(Tag.InTree).WriteCount(parts.IndexOf(part));
            Write(root);
            return;
        }

        // The shape comes first, so that properties can link to any part of the tree.
        parts.ForEach(each => known[each] = known.Count);
        Begin(Tag.NewTree).WriteShape(root);
        parts.ForEach(WriteMembers);
    }

    /// <summary>
    /// Goes through a node, its components and then its children, as the decoder creates them. The
    /// numbers given from Flatten hold only while both orders agree.
    /// </summary>
    private void WriteShape(SceneObject node)
    {
        WriteType(node.GetType());
        WriteCount(node.Components.Count);
        foreach (var component in node.Components)
            WriteType(component.GetType());
        WriteCount(node.Children.Count);
        foreach (var child in node.Children)
            WriteShape(child);
    }

    private void WriteValue(object value)
    {
        if (value is IEnumerable sequence and not (IData or Array or IDictionary or ValueType) && !DataTypes.IsList(value.GetType()))
            value = DataTypes.AsArray(sequence);
        var type = value.GetType();
        WriteType(type);
        switch (value)
        {
            case ValueType when Plain.Of(type) is { } plain:
                var one = Array.CreateInstance(type, 1);
                one.SetValue(value, 0);
                WriteBytes(plain.BytesOfArray(one));
                break;
            case ValueType:
                // Fields carry neither names nor a count, so the decoder relies on FieldsOf giving
                // the same fields in the same order.
                Array.ForEach(DataTypes.FieldsOf(type), field => Write(field.GetValue(value)));
                break;
            case IData:
                // Numbered before its members are written, so that a circle leading back here ends
                // in a link. Lists, arrays and maps get no number: one that is held twice is
                // written twice.
                known[value] = known.Count;
                WriteMembers(value);
                break;
            case Array array when Plain.Of(type.GetElementType()!) is { } plain:
                WriteBytes(plain.BytesOfArray(array));
                break;
            case IDictionary map when DataTypes.IsMap(type):
                WriteCount(map.Count);
                foreach (DictionaryEntry entry in map)
                {
                    Write(entry.Key);
                    Write(entry.Value);
                }

                break;
            case IList list:
                WriteCount(list.Count);
                foreach (var item in list)
                    Write(item);
                break;
            default:
                throw DataTypes.NoData(type.ToString());
        }
    }

    private void WriteMembers(object owner)
    {
        var schema = Schema.Of(owner.GetType());
        // What equals the blank is left out, and the decoder leaves it as Create made it.
        var changed = Array.FindAll(schema.Members, member => !member.IsSame(owner, schema.Blank));
        WriteCount(changed.Length);
        foreach (var member in changed)
        {
            trail.Push($"{owner.GetType().Name}.{member.Name}");
            WriteText(member.Name);
            member.Write(owner, this);
            trail.Pop();
        }
    }

    /// <summary>
    /// Zero announces a new type, any other count is its index plus one. The arguments get their
    /// indices first, as in the decoder: a first List of float gives float 0 and the list 1, so the
    /// list is written as 2 from then on.
    /// </summary>
    private void WriteType(Type type)
    {
        if (types.TryGetValue(type, out var index))
        {
            WriteCount(index + 1);
            return;
        }

        WriteCount(0);
        WriteText(type.IsArray ? "[]" : DataTypes.NameOf(type.IsGenericType ? type.GetGenericTypeDefinition() : type));
        Array.ForEach(type.IsArray ? [type.GetElementType()!] : type.GenericTypeArguments, WriteType);
        types[type] = types.Count;
    }

    private void WriteText(string text)
    {
        var isNew = texts.TryAdd(text, texts.Count);
        WriteCount(isNew ? 0 : texts[text] + 1);
        if (isNew)
            output.Write(text);
    }

    private void WriteCount(int count) => output.Write7BitEncodedInt(count);
}
