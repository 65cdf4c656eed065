using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Engine;

/// <summary>The types that authored data may be made of. A content file can name no others, so it is data and never code.</summary>
internal static class DataTypes
{
    private const string OurAssemblies = "Tidecall.";

    private static readonly Dictionary<string, Type> Common = new[]
    {
        typeof(object), typeof(string), typeof(bool), typeof(char), typeof(byte), typeof(sbyte), typeof(short), typeof(ushort),
        typeof(int), typeof(uint), typeof(long), typeof(ulong), typeof(float), typeof(double), typeof(decimal), typeof(TimeSpan),
        typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Matrix4x4),
        typeof(List<>), typeof(IReadOnlyList<>), typeof(Dictionary<,>), typeof(Nullable<>),
        typeof(ValueTuple<,>), typeof(ValueTuple<,,>), typeof(ValueTuple<,,,>),
    }.ToDictionary(type => type.Name);

    private static readonly Type[] SchemaRoots = [typeof(IData), typeof(Component), typeof(SceneObject)];
    private static readonly ConcurrentDictionary<string, Type> Ours = new();

    public static bool HasSchema(Type type) =>
        type.IsClass && SchemaRoots.Any(type.IsAssignableTo);

    /// <summary>The name of a type that is no array, and of a generic one without its arguments.</summary>
    public static string NameOf(Type type)
    {
        if (Common.GetValueOrDefault(type.Name) == type)
            return type.Name;
        return IsOurs(type) ? $"{type.FullName},{type.Assembly.GetName().Name}" : throw NoData(type.ToString());
    }

    public static Type Find(string name) => Common.GetValueOrDefault(name) ?? Ours.GetOrAdd(name, name =>
    {
        var isPlainName = name.All(letter => char.IsAsciiLetterOrDigit(letter) || "._+`,".Contains(letter));
        if (!isPlainName || name.Split(',') is not [var typeName, var assembly] || !IsOurAssembly(assembly))
            throw NoData(name);
        return Assembly.Load(assembly).GetType(typeName) is { } type && IsOurs(type) ? type : throw NoData(name);
    });

    public static FieldInfo[] FieldsOf(Type structure) =>
        structure.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);

    public static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    /// <summary>Its keys are texts, numbers or values of an enum: whatever else a key can be may take long to compare.</summary>
    public static bool IsMap(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>)
        && type.GenericTypeArguments[0] is var key && (key == typeof(string) || key.IsPrimitive || key.IsEnum);

    /// <summary>Any other sequence, such as the hidden type behind a collection expression, stands for an array.</summary>
    public static Array AsArray(IEnumerable sequence)
    {
        var element = sequence.GetType().GetInterface(typeof(IEnumerable<>).Name)?.GenericTypeArguments[0] ?? typeof(object);
        var items = sequence.Cast<object?>().ToArray();
        var array = Array.CreateInstance(element, items.Length);
        for (var i = 0; i < items.Length; i++)
            array.SetValue(items[i], i);
        return array;
    }

    public static InvalidDataException NoData(string type) => new($"'{type}' is no type of authored data.");

    private static bool IsOurAssembly(string name) => name.StartsWith(OurAssemblies, StringComparison.Ordinal);

    private static bool IsOurs(Type type) =>
        IsOurAssembly(type.Assembly.GetName().Name!)
        && (type.IsValueType || type.IsInterface || type.IsAbstract || HasSchema(type));
}
