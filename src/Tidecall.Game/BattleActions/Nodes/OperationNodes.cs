/*
 * Arithmetic, vector, logic and text operations as value nodes. Each concrete node only passes a
 * function to its base constructor; the base owns the operand ports A and B, and its sealed
 * Compute applies the function to them. A new operation therefore needs one line, unless it has
 * special cases as DivIntegers has.
 */
namespace Tidecall.Game.BattleActions;

public abstract class UnaryOperationNode<T>(Func<T, T> operation) : ValueNode<T>
{
    [Input, Authored] public T A { get; set; } = default!;

    protected sealed override T Compute(SceneActionContext context) => operation(A);
}

/// <summary>
/// The operand types may differ from each other and from the result, as in DotVectors. The form
/// with one type parameter below covers the common case.
/// </summary>
public abstract class BinaryOperationNode<TA, TB, TValue>(Func<TA, TB, TValue> operation) : ValueNode<TValue>
{
    [Input, Authored] public TA A { get; set; } = default!;
    [Input, Authored] public TB B { get; set; } = default!;

    protected sealed override TValue Compute(SceneActionContext context) => operation(A, B);
}

public abstract class BinaryOperationNode<T>(Func<T, T, T> operation) : BinaryOperationNode<T, T, T>(operation);

public sealed class AddFloats() : BinaryOperationNode<float>((a, b) => a + b);

public sealed class SubFloats() : BinaryOperationNode<float>((a, b) => a - b);

public sealed class MulFloats() : BinaryOperationNode<float>((a, b) => a * b);

/// <summary>
/// Float division by zero does not throw: it gives an infinity, or NaN for 0 / 0. Only the integer
/// node guards against it.
/// </summary>
public sealed class DivFloats() : BinaryOperationNode<float>((a, b) => a / b);

public sealed class MinFloats() : BinaryOperationNode<float>(MathF.Min);

public sealed class MaxFloats() : BinaryOperationNode<float>(MathF.Max);

public sealed class AddIntegers() : BinaryOperationNode<int>((a, b) => a + b);

public sealed class SubIntegers() : BinaryOperationNode<int>((a, b) => a - b);

public sealed class MulIntegers() : BinaryOperationNode<int>((a, b) => a * b);

public sealed class DivIntegers() : BinaryOperationNode<int>(Divide)
{
    private static int Divide(int a, int b)
    {
        // Widened to long because int.MinValue / -1 does not fit an int and would throw. The
        // quotient 2147483648 is then cast back, which in an unchecked context gives int.MinValue.
        // The result is cut toward zero: -7 / 2 is -3.
        if (b != 0)
            return (int)((long)a / b);

        // Integer division by zero would throw, so the graph gets a warning and 0 and carries on.
        PlatformLog.Warning($"A visual action divides {a} by zero.");
        return 0;
    }
}

public sealed class AddVectors() : BinaryOperationNode<Vector3>(Vector3.Add);

public sealed class SubVectors() : BinaryOperationNode<Vector3>(Vector3.Subtract);

/// <summary>
/// Component by component: (1, 2, 3) and (4, 5, 6) give (4, 10, 18). DotVectors gives the single
/// sum, 32.
/// </summary>
public sealed class MulVectors() : BinaryOperationNode<Vector3>(Vector3.Multiply);

/// <summary>
/// The order of the operands matters: X cross Y is (0, 0, 1), and swapping them flips the sign.
/// </summary>
public sealed class CrossVectors() : BinaryOperationNode<Vector3>(Vector3.Cross);

/// <summary>
/// Taken per component, so the result may be neither operand: (1, 5, 2) and (3, 4, 2) give (1, 4,
/// 2).
/// </summary>
public sealed class MinVectors() : BinaryOperationNode<Vector3>(Vector3.Min);

public sealed class MaxVectors() : BinaryOperationNode<Vector3>(Vector3.Max);

public sealed class DotVectors() : BinaryOperationNode<Vector3, Vector3, float>(Vector3.Dot);

public sealed class DistanceBetweenPoints() : BinaryOperationNode<Vector3, Vector3, float>(Vector3.Distance);

/// <summary>
/// A is the vector and B the rotation, in the order Vector3.Transform expects.
/// </summary>
public sealed class MultiplyQuaternionVector() : BinaryOperationNode<Vector3, Quaternion, Vector3>(Vector3.Transform);

public sealed class NormalizeVector() : UnaryOperationNode<Vector3>(a => a.Normalized());

/// <summary>
/// Both operands are already values when the function runs, so the short circuit spares no work in
/// the graph.
/// </summary>
public sealed class AndBoolean() : BinaryOperationNode<bool>((a, b) => a && b);

public sealed class OrBoolean() : BinaryOperationNode<bool>((a, b) => a || b);

public sealed class XORBoolean() : BinaryOperationNode<bool>((a, b) => a != b);

public sealed class NANDBoolean() : BinaryOperationNode<bool>((a, b) => !(a && b));

public sealed class NotBoolean() : UnaryOperationNode<bool>(a => !a);

/// <summary>
/// Concat treats null as empty text, so an unset operand does no harm.
/// </summary>
public sealed class CombineStrings() : BinaryOperationNode<string>(string.Concat);
