/*
 * Stores assets in two levels, first by the key's exact runtime type and then by the key itself.
 * Each T has its own registry.
 */
namespace Tidecall.Core.Attic;

/// <summary>A process-wide registry of assets of one type. Keys of different types never collide.</summary>
public static class DynamicAssetsContainer<T>
{
    private static readonly Dictionary<Type, Dictionary<object, T>> RawData = [];

    /// <summary>
    /// Adding under an existing key replaces its asset. The inner dictionary is made on first use
    /// of a key type.
    /// </summary>
    public static void Add(object key, T value) => (RawData[key.GetType()] = WithKeysLike(key) ?? [])[key] = value;

    public static T? Get(object key) => WithKeysLike(key) is { } assets ? assets.GetValue(key) : default;

    public static List<T> GetAll() => [.. RawData.Values.SelectMany(assets => assets.Values)];

    public static void Remove(object key) => WithKeysLike(key)?.Remove(key);

    public static void Clear() => RawData.Clear();

    private static Dictionary<object, T>? WithKeysLike(object key) => RawData.GetValue(key.GetType());
}
