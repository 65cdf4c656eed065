using System.Collections;

namespace Tidecall.Game.Config;

/// <summary>One shared empty collection for each type. Nobody may change them.</summary>
public sealed class EmptyCollectionFactory
{
    private readonly Dictionary<Type, object> empties = [];

    public static IList NewList(Type element) => (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(element))!;

    public IList List(Type element) => (IList)Of(typeof(List<>).MakeGenericType(element));

    /// <summary>The empty array, list, set or map of exactly this type.</summary>
    public object Of(Type collection)
    {
        if (empties.TryGetValue(collection, out var empty))
            return empty;
        return empties[collection] =
            collection.IsArray ? Array.CreateInstanceFromArrayType(collection, 0) : Activator.CreateInstance(collection)!;
    }
}
