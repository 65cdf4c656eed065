/*
 * Supplies the values that tutorial conditions and texts are built from. Nothing is stored: each
 * Evaluate computes afresh, so a later call sees the current character data. An operation
 * evaluates its two operands first, which lets evaluators nest into a tree.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Tutorial;

public enum IntOperation { Sum, Subtract, Multiply, Divide }

public sealed class ReturnValueEvaluator<T>(Func<T> function) : IValueEvaluator<T>
{
    public T Evaluate() => function();
}

/// <summary>Wraps around. A division without a result throws, which leaves the comparison above it not valid.</summary>
public sealed class IntOperationValueEvaluator(IntOperation type, IValueEvaluator<long> left, IValueEvaluator<long> right)
    : IValueEvaluator<long>
{
    public long Evaluate()
    {
        var (a, b) = (left.Evaluate(), right.Evaluate());
        // Long.MaxValue + 1 wraps to long.MinValue. Division drops the fraction, so -7 / 2 gives
        // -3; it throws for a divisor of zero and for long.MinValue / -1.
        return type switch
        {
            IntOperation.Sum => unchecked(a + b),
            IntOperation.Subtract => unchecked(a - b),
            IntOperation.Multiply => unchecked(a * b),
            IntOperation.Divide => a / b,
            _ => throw new InvalidOperationException($"Unexpected operation '{type}'"),
        };
    }
}

public sealed class CharacterStatsValueEvaluator(string fieldName) : IValueEvaluator<long>
{
    [Inject] private readonly CharacterStatsService service = null!;

    /// <summary>
    /// Looks up a public property by its exact name. A missing property, a null value and a type
    /// other than int all end in the exception.
    /// </summary>
    public long Evaluate() => typeof(CharacterStats).GetProperty(fieldName)?.GetValue(service.Stats) as int?
        ?? throw new KeyNotFoundException($"The character has no counter '{fieldName}'");
}

public sealed class CharacterStateStatsValueEvaluator(string propertyName) : IValueEvaluator<long>
{
    [Inject] private readonly CharacterStateStatsTracker tracker = null!;

    public long Evaluate() => tracker[propertyName];
}
