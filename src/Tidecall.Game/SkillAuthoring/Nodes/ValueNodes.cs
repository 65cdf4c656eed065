/*
 * Supplies constants for action inputs. The compiler calls GetValue while it resolves an edge and
 * writes the result in place, so a constant never becomes an action of its own; when the graph is
 * processed instead, OnProcess copies the same value to Output. RPGEngineValueNode keeps one
 * stored value, and BaseVectorNode assembles its value from components.
 */
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

/// <summary>A constant for the inputs of actions.</summary>
public abstract class RPGEngineValueBaseNode : BaseNode
{
    public abstract object? GetValue();
}

public abstract class RPGEngineValueNode<T> : RPGEngineValueBaseNode
{
    [Output("Out", allowMultiple: true)] public T? Output { get; set; }

    /// <summary>
    /// An unset bool or number is false or 0 and is still written; an unset string is null, so the
    /// input's key is left out.
    /// </summary>
    public T? Value { get; init; }

    public override string Name => typeof(T).Name.SplitCamelCase();

    public override object? GetValue() => Value;

    protected override void OnProcess(IGraphExecutionContext? context) => Output = Value;
}

public sealed class BooleanValueNode : RPGEngineValueNode<bool>;

public sealed class DoubleValueNode : RPGEngineValueNode<double>;

public sealed class Int32ValueNode : RPGEngineValueNode<int>;

public sealed class StringValueNode : RPGEngineValueNode<string>;

public sealed class DamageTypeValueNode : RPGEngineValueNode<DamageType>;

public sealed class MathOperationTypeValueNode : RPGEngineValueNode<MathOperationType>;

public sealed class StatTypeValueNode : RPGEngineValueNode<StatType>;

public abstract class BaseVectorNode<T> : RPGEngineValueBaseNode where T : struct
{
    [Output("Out", allowMultiple: true)] public T Output { get; set; }
    [Input, Authored] public float X { get; set; }
    [Input, Authored] public float Y { get; set; }

    /// <summary>
    /// Built anew on each read, so GetValue and OnProcess both see the current components.
    /// </summary>
    protected abstract T Vector { get; }

    public override object GetValue() => Vector;

    protected override void OnProcess(IGraphExecutionContext? context) => Output = Vector;
}

public sealed class Vector2ValueNode : BaseVectorNode<Vector2>
{
    protected override Vector2 Vector => new(X, Y);
}

public sealed class Vector3ValueNode : BaseVectorNode<Vector3>
{
    [Input, Authored] public float Z { get; set; }

    protected override Vector3 Vector => new(X, Y, Z);
}

public sealed class Vector4ValueNode : BaseVectorNode<Vector4>
{
    [Input, Authored] public float Z { get; set; }
    [Input, Authored] public float W { get; set; }

    protected override Vector4 Vector => new(X, Y, Z, W);
}
