using System.Collections;
using System.Runtime.CompilerServices;
using Tag = Tidecall.Engine.ContentFile.Tag;

namespace Tidecall.Engine;

/// <summary>Reads what <see cref="ContentEncoder"/> wrote, trusting nothing in it.</summary>
internal sealed class ContentDecoder(byte[] bytes, Func<string, object> loadResource, List<Asset> assets, bool isOwn)
{
    /// <summary>Data within data, and objects below objects. Whatever walks them later does so call by call.</summary>
    private const int DeepestData = 100;

    /// <summary>How many types make up one, such as a list of pairs.</summary>
    private const int MostTypesInOne = 12;

    /// <summary>
    /// In bytes, as if each link were written out, since whoever walks the data meets what is linked to as often. It is what the largest
    /// file may have without any.
    /// </summary>
    private const long MostUnfolded = Http.MostBytesInFile;

    /// <summary>Even one that takes three bytes of a file takes about so many of the memory.</summary>
    private const int BytesOfObject = 500;

    /// <summary>Of all models in one content file, each time that they are drawn in a frame.</summary>
    private const long MostIndices = 1 << 21;

    private readonly BinaryReader input = new(new MemoryStream(bytes));
    private readonly List<object> known = [];
    private readonly List<long> sizes = [];
    private readonly Dictionary<SceneObject, List<object>> partsOfTrees = [];
    private readonly List<string> texts = [];
    private readonly List<Type> types = [];
    private long bytesBeyondFile;
    private int depth, countable = bytes.Length;

    private long Unfolded => input.BaseStream.Position + bytesBeyondFile;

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
            Tag.Known => ReadLink(),
            Tag.Resource => loadResource(ReadText()),
            Tag.InTree => ReadPartOfTree(),
            Tag.NewTree => ReadTree(),
            Tag.Value => ReadValue(ReadType()),
            var tag => throw new InvalidDataException($"Unknown tag {tag}."),
        };
        depth--;
        return value;
    }

    private static int CountTypesIn(Type type) =>
        1 + (type.GetElementType() is { } element ? CountTypesIn(element) : type.GenericTypeArguments.Sum(CountTypesIn));

    private void Verify()
    {
        var (pixels, indices) = (0L, 0L);
        foreach (var part in known)
        {
            (part as IVerified)?.Verify();
            pixels += (part as Texture)?.PixelCount ?? 0;
            indices += (part as MeshRenderer)?.IndexCount ?? 0;
        }

        InvalidDataException.ThrowIf(pixels > Texture.MaxPixels);
        InvalidDataException.ThrowIf(indices > MostIndices);
    }

    private object ReadLink()
    {
        var index = input.Read7BitEncodedInt();
        Unfold(sizes[index]);
        return known[index];
    }

    private object ReadPartOfTree()
    {
        var (index, root) = (input.Read7BitEncodedInt(), ((SceneObject)Read()!).Root);
        if (!partsOfTrees.TryGetValue(root, out var parts))
            partsOfTrees[root] = parts = ContentFile.Flatten(root);
        return parts[index];
    }

    private SceneObject ReadTree()
    {
        var first = known.Count;
        var root = ReadShape();
        for (int i = first, end = known.Count; i < end; i++)
            ReadMembers(i);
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
        {
            Create<IData>(type);
            return ReadMembers(known.Count - 1);
        }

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
        var items = new object?[ReadCount()];
        for (var i = 0; i < items.Length; i++)
            items[i] = Read();

        // Made when its elements are there, which may be large structures.
        var array = Array.CreateInstance(element, items.Length);
        items.CopyTo(array, 0);
        return array;
    }

    private T Create<T>(Type type)
    {
        if (!type.IsAssignableTo(typeof(T)))
            throw new InvalidDataException($"{type.Name} is no {typeof(T).Name}.");
        Unfold(BytesOfObject);
        known.Add(Schema.Of(type).Create());
        sizes.Add(0);
        return (T)known[^1];
    }

    private object ReadMembers(int index)
    {
        var (owner, start) = (known[index], Unfolded);
        var schema = Schema.Of(owner.GetType());
        for (var left = ReadCount(); left > 0; left--)
            schema.Require(ReadText()).Read(owner, this);
        if (owner is IData)
            sizes[index] = Unfolded - start;
        return owner;
    }

    private void Descend() => InvalidDataException.ThrowIf(++depth > DeepestData);

    private void Unfold(long size)
    {
        bytesBeyondFile += size;
        InvalidDataException.ThrowIf(Unfolded > MostUnfolded);
    }

    private Type ReadType()
    {
        if (input.Read7BitEncodedInt() is var index and not 0)
            return types[index - 1];
        Descend();
        var name = ReadText();
        var type = name == "[]" ? ReadType().MakeArrayType() : DataTypes.Find(name);
        if (type.IsGenericTypeDefinition)
            type = type.MakeGenericType(Array.ConvertAll(type.GetGenericArguments(), _ => ReadType()));
        if (CountTypesIn(type) > MostTypesInOne)
            throw new InvalidDataException("A type is made of too many.");
        types.Add(type);
        depth--;
        return type;
    }

    private string ReadText()
    {
        if (input.Read7BitEncodedInt() is var index and not 0)
        {
            Unfold(texts[index - 1].Length);
            return texts[index - 1];
        }

        texts.Add(input.ReadString());
        return texts[^1];
    }

    /// <summary>Everything counted takes a byte of its own, which keeps forged counts from asking for gigabytes.</summary>
    private int ReadCount()
    {
        var count = input.Read7BitEncodedInt();
        if (count < 0 || count > countable)
            throw new InvalidDataException("More is counted than the content holds.");
        countable -= count;
        return count;
    }
}
