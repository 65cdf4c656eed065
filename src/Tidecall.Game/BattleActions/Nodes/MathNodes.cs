/*
 * Value nodes that build, split, convert, remap and draw numbers, vectors and rotations. Nodes
 * with one result return it from Compute. The two split nodes have several outputs and so derive
 * from BaseValueNode and fill their output properties in OnProcess. Apart from the random nodes
 * and the culture used for text, results depend only on the inputs.
 */
using System.Globalization;

namespace Tidecall.Game.BattleActions;

public sealed class EulerToQuaternionNode : ValueNode<Quaternion>
{
    [Input, Authored] public Vector3 EulerAngles { get; set; }

    protected override Quaternion Compute(SceneActionContext context) => Rotations.Euler(EulerAngles);
}

public sealed class QuaternionToEulerNode : ValueNode<Vector3>
{
    [Input, Authored] public Quaternion Quaternion { get; set; }

    /// <summary>
    /// Quaternion here is the property, not the type, so this converts the input value.
    /// </summary>
    protected override Vector3 Compute(SceneActionContext context) => Quaternion.ToEuler();
}

public sealed class LookAtRotationNode : ValueNode<Quaternion>
{
    [Input, Authored] public Vector3 Source { get; set; }
    [Input, Authored] public Vector3 LookAtTarget { get; set; }
    [Input, Authored] public Vector3 UpVector { get; set; } = Vector3.UnitY;

    /// <summary>
    /// The direction runs from Source to the target: from (0, 0, 2) to (0, 0, 5) it is (0, 0, 3).
    /// The two points should differ, as equal ones give a direction of zero length.
    /// </summary>
    protected override Quaternion Compute(SceneActionContext context) => Rotations.Look(LookAtTarget - Source, UpVector);
}

public sealed class MakeVector2Node : ValueNode<Vector2>
{
    [Input, Authored] public float X { get; set; }
    [Input, Authored] public float Y { get; set; }

    protected override Vector2 Compute(SceneActionContext context) => new(X, Y);
}

public sealed class MakeVector3Node : ValueNode<Vector3>
{
    [Input, Authored] public float X { get; set; }
    [Input, Authored] public float Y { get; set; }
    [Input, Authored] public float Z { get; set; }

    protected override Vector3 Compute(SceneActionContext context) => new(X, Y, Z);
}

public sealed class SplitVector2Node : BaseValueNode
{
    [Input, Authored] public Vector2 Value { get; set; }
    [Output(allowMultiple: true)] public float X { get; set; }
    [Output(allowMultiple: true)] public float Y { get; set; }

    /// <summary>
    /// The outputs are set together from one input. The context plays no part, so null is fine.
    /// </summary>
    protected override void OnProcess(SceneActionContext? context) => (X, Y) = (Value.X, Value.Y);
}

public sealed class SplitVector3Node : BaseValueNode
{
    [Input, Authored] public Vector3 Value { get; set; }
    [Output(allowMultiple: true)] public float X { get; set; }
    [Output(allowMultiple: true)] public float Y { get; set; }
    [Output(allowMultiple: true)] public float Z { get; set; }

    protected override void OnProcess(SceneActionContext? context) => (X, Y, Z) = (Value.X, Value.Y, Value.Z);
}

public sealed class RemapFloats : ValueNode<float>
{
    [Input, Authored] public float Input { get; set; }
    public bool Clamped { get; init; }
    [Input, Authored] public float Range1Min { get; set; }
    [Input, Authored] public float Range1Max { get; set; } = 1;
    [Input, Authored] public float Range2Min { get; set; }
    [Input, Authored] public float Range2Max { get; set; } = 1;

    protected override float Compute(SceneActionContext context)
    {
        // A range without width would divide by zero below, so the lower end of the second range
        // is returned whatever the input.
        if (Range1Min == Range1Max)
            return Range2Min;

        // Without Clamped the input may lie outside the first range, and the result then lies
        // outside the second.
        var input = Clamped && Input < Range1Min ? Range1Min : Clamped && Input > Range1Max ? Range1Max : Input;
        // Mapping 0 to 10 onto 100 to 200, an input of 5 gives a share of 0.5 and so 150. An input
        // of 15 gives 250, or 200 when clamped.
        return float.Lerp(Range2Min, Range2Max, (input - Range1Min) / (Range1Max - Range1Min));
    }
}

public sealed class RandomFloatNode : ValueNode<float>
{
    [Input, Authored] public float MinInclusive { get; set; } = 1;
    [Input, Authored] public float MaxInclusive { get; set; } = 10;

    protected override float Compute(SceneActionContext context) => Rng.Range(MinInclusive, MaxInclusive);
}

public sealed class RandomIntNode : ValueNode<int>
{
    [Input, Authored] public int MinInclusive { get; set; } = 1;
    /// <summary>
    /// Going by its name this bound is not drawn itself, unlike MaxInclusive of the float node, so
    /// a die needs 1 and 7.
    /// </summary>
    [Input, Authored] public int MaxExclusive { get; set; } = 10;

    protected override int Compute(SceneActionContext context) => Rng.Range(MinInclusive, MaxExclusive);
}

public sealed class ConvertFloatToString : ValueNode<string>
{
    [Input, Authored] public float Input { get; set; }

    /// <summary>
    /// Follows the culture of the player: 1.5 may become 1,5. The text is for display and should
    /// not be parsed with a fixed format.
    /// </summary>
    protected override string Compute(SceneActionContext context) => Input.ToString(CultureInfo.CurrentCulture);
}
