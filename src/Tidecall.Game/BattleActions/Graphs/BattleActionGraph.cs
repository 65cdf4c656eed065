namespace Tidecall.Game.BattleActions;

/// <summary>What is seen and heard of one deed in a battle. All runs share it; <see cref="BattleActionManager"/> starts them.</summary>
public class BattleActionGraph : ParameterizedGraphBase
{
    private const int MaxGraphsWithin = 100;

    private int? stepCount;

    /// <summary>How many of its nodes are steps, as of its first run.</summary>
    public int StepCount => stepCount ??= Nodes.Count(node => node is BaseFlowNode);

    /// <summary>For the end of a fight: the graph may live on, and its nodes would keep the fighters of their last run alive.</summary>
    public void ForgetValues() => Nodes.ForEach(node => node.ForgetValues());

    /// <summary>Also refuses a graph that runs itself, however many others lie between.</summary>
    public override void Verify()
    {
        base.Verify();
        InvalidDataException.ThrowIf(CountGraphsWithin(0) > MaxGraphsWithin);
    }

    public BattleActionParameter? GetParameter(string name) => GraphParameters.Find(each => each.Name == name) as BattleActionParameter;

    private int CountGraphsWithin(int count)
    {
        foreach (var node in Nodes.OfType<SubGraphNode>())
            count = count > MaxGraphsWithin ? count : node.Graph?.CountGraphsWithin(count + 1) ?? count;
        return count;
    }
}

/// <summary>The kind of graph that may mark the moment of a hit.</summary>
public sealed class BattleActionAttackGraph : BattleActionGraph;
