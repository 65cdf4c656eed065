/*
 * Collects the marked properties of an engine class and caches them by type, so that reflection
 * isn't repeated for each object read or written. Of is the way in; the constructor calls FieldsOf
 * once for each kind of marker. The arrays are shared by all callers, who must leave them
 * unchanged.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Battle;

/// <summary>What JSON sees of an engine class.</summary>
internal sealed class EngineClass
{
    private static readonly ConcurrentDictionary<Type, EngineClass> Known = new();

    private EngineClass(Type type)
    {
        Members = FieldsOf<ExposedObjectAttribute>(type);
        Inputs = FieldsOf<InputValueAttribute>(type);
        Outputs = FieldsOf<OutputValueAttribute>(type);
    }

    public EngineField[] Members { get; }
    public EngineField[] Inputs { get; }
    public EngineField[] Outputs { get; }

    public static EngineClass Of(Type type) => Known.GetOrAdd(type, newType => new EngineClass(newType));

    private static EngineField[] FieldsOf<TMarker>(Type? type) where TMarker : RPGEngineFieldAttribute
    {
        if (type is null)
            return [];

        // Reflection promises no order, so the token sorts a class's own properties; inherited
        // ones follow.
        var own =
            from property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            let marker = property.GetCustomAttribute<TMarker>()
            where marker is not null
            orderby property.MetadataToken
            select EngineField.For(property, marker.Key);
        return [.. own, .. FieldsOf<TMarker>(type.BaseType)];
    }
}
