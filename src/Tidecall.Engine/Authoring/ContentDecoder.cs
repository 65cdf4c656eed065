using System.Collections;
using System.Runtime.CompilerServices;
using Tag = Tidecall.Engine.ContentFile.Tag;

namespace Tidecall.Engine;

/// <summary>Reads what <see cref="ContentEncoder"/> wrote, trusting nothing in it.</summary>
internal sealed class ContentDecoder(byte[] bytes, Func<string, object> loadResource, List<Asset> assets, bool isOwn)
{
    /// <summary>Data within data, and objects below objects. Whatever walks them later does so call by call.</summary>
    private const int DeepestData = 100;

    private const int DeepestType = 8;

    private readonly BinaryReader input = new(new MemoryStream(bytes));
    private readonly List<object> known = [];
    private readonly List<string> texts = [];
    private readonly List<Type> types = [];
    private int depth;

    public object Decode()
    {
        if (input.ReadUInt32() != ContentFile.Magic)
            throw new InvalidDataException("This is no content file.");
        var root = Read() ?? throw new InvalidDataException("The content is empty.");
        if (!isOwn)
            Verify();
        foreach (var asset in known.OfType<Asset>().Reverse())
        {
            asset.OnLoaded();
            assets.Add(asset);
        }

        return root;
    }

    public ReadOnlySpan<byte> ReadBytes()
    {
        var count = ReadCount();
        return bytes.AsSpan((int)(input.BaseStream.Position += count) - count, count);
    }

    public object? Read()
    {
        Descend();
        object? value = (Tag)input.ReadByte() switch
        {
            Tag.Null => null,
            Tag.Text => ReadText(),
            Tag.Known => known[input.Read7BitEncodedInt()],
            Tag.Resource => loadResource(ReadText()),
            Tag.InTree => ReadPartOfTree(),
            Tag.NewTree => ReadTree(),
            Tag.Value => ReadValue(ReadType()),
            var tag => throw new InvalidDataException($"Unknown tag {tag}."),
        };
        depth--;
        return value;
    }

    private void Verify()
    {
        var pixels = 0L;
        foreach (var part in known)
        {
            (part as IVerified)?.Verify();
            pixels += (part as Texture)?.PixelCount ?? 0;
        }

        InvalidDataException.ThrowIf(pixels > Texture.MaxPixels);
    }

    private object ReadPartOfTree()
    {
        var index = input.Read7BitEncodedInt();
        return ContentFile.Flatten((SceneObject)Read()!)[index];
    }

    private SceneObject ReadTree()
    {
        var first = known.Count;
        var root = ReadShape();
        for (int i = first, end = known.Count; i < end; i++)
            ReadMembers(known[i]);
        return root;
    }

    private SceneObject ReadShape()
    {
        Descend();
        var node = Create<SceneObject>(ReadType());
        for (var left = ReadCount(); left > 0; left--)
            node.Add(Create<Component>(ReadType()));
        for (var left = ReadCount(); left > 0; left--)
            node.Add(ReadShape());
        depth--;
        return node;
    }

    private object ReadValue(Type type)
    {
        if (Plain.Of(type) is { } plain)
            return plain.ToArray(ReadBytes()).GetValue(0)!;
        if (type.IsValueType)
        {
            var structure = RuntimeHelpers.GetUninitializedObject(type);
            Array.ForEach(DataTypes.FieldsOf(type), field => field.SetValue(structure, Read()));
            return structure;
        }

        if (type.IsArray)
            return ReadArray(type.GetElementType()!);
        if (DataTypes.HasSchema(type))
            return ReadMembers(Create<IData>(type));
        if (DataTypes.IsList(type))
        {
            var list = (IList)Activator.CreateInstance(type)!;
            for (var left = ReadCount(); left > 0; left--)
                list.Add(Read());
            return list;
        }

        var map = (IDictionary)Activator.CreateInstance(type)!;
        for (var left = ReadCount(); left > 0; left--)
            map.Add(Read()!, Read());
        return map;
    }

    private Array ReadArray(Type element)
    {
        if (Plain.Of(element) is { } plain)
            return plain.ToArray(ReadBytes());
        var array = Array.CreateInstance(element, ReadCount());
        for (var i = 0; i < array.Length; i++)
            array.SetValue(Read(), i);
        return array;
    }

    private T Create<T>(Type type)
    {
        if (!type.IsAssignableTo(typeof(T)))
            throw new InvalidDataException($"{type.Name} is no {typeof(T).Name}.");
        known.Add(Schema.Of(type).Create());
        return (T)known[^1];
    }

    private object ReadMembers(object owner)
    {
        var schema = Schema.Of(owner.GetType());
        for (var left = ReadCount(); left > 0; left--)
            schema.Require(ReadText()).Read(owner, this);
        return owner;
    }

    private void Descend() => InvalidDataException.ThrowIf(++depth > DeepestData);

    private Type ReadType(int depth = 0)
    {
        if (input.Read7BitEncodedInt() is var index and not 0)
            return types[index - 1];
        if (depth > DeepestType)
            throw new InvalidDataException("A type is nested too deeply.");
        var name = ReadText();
        var type = name == "[]" ? ReadType(depth + 1).MakeArrayType() : DataTypes.Find(name);
        if (type.IsGenericTypeDefinition)
            type = type.MakeGenericType(Array.ConvertAll(type.GetGenericArguments(), _ => ReadType(depth + 1)));
        types.Add(type);
        return type;
    }

    private string ReadText()
    {
        if (input.Read7BitEncodedInt() is var index and not 0)
            return texts[index - 1];
        texts.Add(input.ReadString());
        return texts[^1];
    }

    /// <summary>Everything counted takes at least a byte, which keeps a forged count from asking for gigabytes.</summary>
    private int ReadCount() => input.Read7BitEncodedInt() is var count and >= 0 && count <= bytes.Length - input.BaseStream.Position
        ? count
        : throw new InvalidDataException("A count reaches beyond the end of the content.");
}
