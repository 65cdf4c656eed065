/*
 * Compares two long values, evaluated afresh at each read of IsValid, so the result follows the
 * state behind the evaluators. The constructor asserts that both are present.
 */
namespace Tidecall.Game.Conditions;

public enum CompareType { Equal, NotEqual, More, MoreOrEqual, Less, LessOrEqual }

public interface IValueEvaluator<out T>
{
    T Evaluate();
}

public sealed class CompareIntPrerequisite : StatePrerequisite
{
    private readonly CompareType type;
    private readonly IValueEvaluator<long> left, right;

    public CompareIntPrerequisite(CompareType type, IValueEvaluator<long> left, IValueEvaluator<long> right)
    {
        (this.type, this.left, this.right) = (type, left, right);
        Assert.That(left is not null, "CompareIntPrerequisite: left can not be null");
        Assert.That(right is not null, "CompareIntPrerequisite: right can not be null");
    }

    public override bool IsValid => DoComparison();

    public bool DoComparison()
    {
        // Only the sign of the order matters: 3 against 5 gives a negative one, so Less,
        // LessOrEqual and NotEqual hold and the other three do not.
        var order = left.Evaluate().CompareTo(right.Evaluate());
        return type switch
        {
            CompareType.Equal => order == 0,
            CompareType.NotEqual => order != 0,
            CompareType.More => order > 0,
            CompareType.MoreOrEqual => order >= 0,
            CompareType.Less => order < 0,
            CompareType.LessOrEqual => order <= 0,
            _ => throw new InvalidOperationException($"Unexpected operation '{type}'"),
        };
    }
}
