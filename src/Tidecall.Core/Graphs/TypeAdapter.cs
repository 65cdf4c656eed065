using System.Collections.Concurrent;

namespace Tidecall.Core;

/// <summary>Which types of port fit together, and the conversions between them.</summary>
public static class TypeAdapter
{
    private static readonly Dictionary<(Type From, Type To), Func<object, object>> Conversions = new()
    {
        [(typeof(float), typeof(Vector4))] = value => new Vector4((float)value),
        [(typeof(Vector4), typeof(float))] = value => ((Vector4)value).X,
    };

    private static readonly HashSet<(Type, Type)> Incompatible =
        [(typeof(FlowLink), typeof(object)), (typeof(PackedRelayData), typeof(object))];
    private static readonly ConcurrentDictionary<(Type, Type), bool> CustomTransfers = new();

    public static bool AreIncompatible(Type from, Type to) => Incompatible.Contains((from, to)) || Incompatible.Contains((to, from));

    public static bool AreAssignable(Type from, Type to) => !AreIncompatible(from, to) && Conversions.ContainsKey((from, to));

    /// <summary>Null when there is no such conversion.</summary>
    public static object? Convert(object value, Type to) => Conversions.GetValueOrDefault((value.GetType(), to))?.Invoke(value);

    public static bool TypesAreConnectable(Type? from, Type? to) => from is not null && to is not null && !AreIncompatible(from, to)
        && (to.IsAssignableFrom(from) || CustomTransfers.ContainsKey((from, to)) || Conversions.ContainsKey((from, to)));

    /// <summary>Also true where a port of a wide type feeds a narrower one, which is checked when the value arrives.</summary>
    internal static bool MayFit(Type? from, Type? to) => TypesAreConnectable(from, to) || TypesAreConnectable(to, from);

    internal static void AllowCustomTransfer(Type a, Type b) => CustomTransfers[(a, b)] = CustomTransfers[(b, a)] = true;
}
