using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

/// <summary>Something that a graph works out while it runs. Each use adds the nodes anew, so it is always fresh.</summary>
public record Value(Func<ActionScript, NodePort> Output)
{
    public static Value operator +(Value a, Value b) => Of(() => new AddVectors(), ("A", a), ("B", b));

    public static Value operator +(Value a, Vector3 b) => Of(() => new AddVectors { B = b }, ("A", a));

    public static Value operator *(Value a, Value b) => Of(() => new MulVectors(), ("A", a), ("B", b));

    public static Value operator *(Value a, Vector3 b) => Of(() => new MulVectors { B = b }, ("A", a));

    public static Value Of(Func<BaseNode> make, params (string Port, Value? Value)[] inputs) =>
        new(script => script.Port(script.Fed(make(), inputs), "Value"));

    public static Value Number(float value) => Of(() => new FloatValueNode { Source = value });

    public static Value Between(float min, float max) => Of(() => new RandomFloatNode { MinInclusive = min, MaxInclusive = max });
}
