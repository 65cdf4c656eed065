using System.Collections;
using System.Runtime.CompilerServices;
using Tag = Tidecall.Engine.ContentFile.Tag;

namespace Tidecall.Engine;

/// <summary>Reads what <see cref="ContentEncoder"/> wrote, trusting nothing in it.</summary>
internal sealed class ContentDecoder(byte[] bytes, Func<string, object> loadResource, List<Asset> assets, bool isOwn)
{
    /// <summary>Data within data, and objects below objects. Whatever walks them later does so call by call.</summary>
    private const int DeepestData = 100;

    /// <summary>How many types make up one, such as a list of pairs. Large structures pass over the stack.</summary>
    private const int MostTypesInOne = 12;

    /// <summary>
    /// What all that a file makes may cost, in bytes of memory: so much for any file, and so much more for each of its bytes. The
    /// game's own files stay below a third of it.
    /// </summary>
    private const long Allowance = 8 << 20, AllowanceForByte = 8;

    /// <summary>What each costs at least. With a type it is mostly time, reckoned as the memory that is filled meanwhile.</summary>
    private const int BytesOfObject = 500, BytesOfValue = 50, BytesOfType = 20_000;

    /// <summary>Of all models in one content file, each time that they are drawn in a frame.</summary>
    private const long MostIndices = 1 << 21;

    private readonly BinaryReader input = new(new MemoryStream(bytes));
    private readonly List<object> known = [];
    private readonly List<long> costs = [];
    private readonly Dictionary<SceneObject, List<object>> partsOfTrees = [];
    private readonly List<string> texts = [];
    private readonly List<Type> types = [];
    private long purse = Allowance + AllowanceForByte * bytes.Length;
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
        var count = ReadCount(bytesOfEach: 1);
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
            Pay((part as ParticleSystem)?.MostBytes ?? 0);
            pixels += (part as Texture)?.PixelCount ?? 0;
            indices += (part as MeshRenderer)?.IndexCount ?? 0;
        }

        InvalidDataException.ThrowIf(pixels > Texture.MaxPixels);
        InvalidDataException.ThrowIf(indices > MostIndices);
    }

    private object ReadLink()
    {
        var index = input.Read7BitEncodedInt();
        Pay(costs[index]);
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

        Pay(BytesOfValue);
        if (type.IsValueType)
        {
            Pay(Plain.SizeOf(type));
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
            for (var left = ReadCount(Plain.SizeOf(type.GenericTypeArguments[0])); left > 0; left--)
                list.Add(Read());
            return list;
        }

        if (!DataTypes.IsMap(type))
            throw DataTypes.NoData(type.ToString());
        var map = (IDictionary)Activator.CreateInstance(type)!;
        for (var left = ReadCount(type.GenericTypeArguments.Sum(Plain.SizeOf)); left > 0; left--)
        {
            var key = Read()!;

            // All but texts can be chosen so that each new one meets all before it.
            Pay(key is string ? 0 : map.Count);
            map.Add(key, Read());
        }

        return map;
    }

    private Array ReadArray(Type element)
    {
        if (Plain.Of(element) is { } plain)
            return plain.ToArray(ReadBytes());
        var items = new object?[ReadCount(Plain.SizeOf(element))];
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
        Pay(BytesOfObject);
        known.Add(Schema.Of(type).Create());
        costs.Add(0);
        return (T)known[^1];
    }

    private object ReadMembers(int index)
    {
        var (owner, before) = (known[index], purse);
        var schema = Schema.Of(owner.GetType());
        for (var left = ReadCount(); left > 0; left--)
            schema.Require(ReadText()).Read(owner, this);
        if (owner is IData)
            costs[index] = before - purse;
        return owner;
    }

    private void Descend() => InvalidDataException.ThrowIf(++depth > DeepestData);

    private void Pay(long cost)
    {
        purse -= cost;
        if (purse < 0)
            throw new InvalidDataException("It makes more than its length allows.");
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
        Pay(type.HasElementType || type.IsGenericType ? BytesOfType : 0);
        types.Add(type);
        depth--;
        return type;
    }

    private string ReadText()
    {
        if (input.Read7BitEncodedInt() is var index and not 0)
        {
            Pay(texts[index - 1].Length);
            return texts[index - 1];
        }

        texts.Add(input.ReadString());
        Pay(texts[^1].Length);
        return texts[^1];
    }

    /// <summary>What is counted is paid for at once, which keeps forged counts from asking for gigabytes.</summary>
    private int ReadCount(int bytesOfEach = 0)
    {
        var count = input.Read7BitEncodedInt();
        InvalidDataException.ThrowIf(count < 0);
        Pay((long)count * bytesOfEach);
        return count;
    }
}
