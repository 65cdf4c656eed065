/*
 * Supplies fixed values to other nodes and packs values for storage as text. The generic bases do
 * the work, and the sealed classes only settle the type.
 */
using System.Text.Json;

namespace Tidecall.Game.BattleActions;

public abstract class BaseValueProviderNode<T> : ValueNode<T>
{
    public T Source { get; init; } = default!;

    public override string Name => GetType().Name.Replace("Node", "").SplitCamelCase();

    protected override T Compute(SceneActionContext context) => Source;
}

public sealed class FloatValueNode : BaseValueProviderNode<float>;

public sealed class IntValueNode : BaseValueProviderNode<int>;

public sealed class BoolValueNode : BaseValueProviderNode<bool>;

public sealed class StringValueNode : BaseValueProviderNode<string>;

/// <summary>Wraps a value as its type's name and its JSON text.</summary>
public abstract class SerializeNode<T> : ValueNode<SerializedNode>
{
    /// <summary>
    /// The serializer skips public fields by default, so a type that keeps its data in them would
    /// lose it.
    /// </summary>
    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    [Input, Authored] public T Input { get; set; } = default!;

    /// <summary>
    /// A float of 1.5 becomes the name "System.Single" and the text "1.5".
    /// </summary>
    protected override SerializedNode Compute(SceneActionContext context) =>
        new(typeof(T).ToString(), JsonSerializer.Serialize(Input, WithFields));
}

public sealed class SerializeFloatNode : SerializeNode<float>;

public sealed class SerializeVector3Node : SerializeNode<Vector3>;
