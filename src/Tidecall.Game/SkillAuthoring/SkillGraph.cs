namespace Tidecall.Game.SkillAuthoring;

/// <summary>A skill as a chain of action nodes. Battles never run it, only the texts that it compiles into.</summary>
public class SkillGraph : ParameterizedGraphBase
{
    public int RequiredEnergyPoints { get; init; }
    public float AttackSpeed { get; init; }

    public RPGEngineActionBaseNode? GetStartNode() =>
        Nodes.OfType<RPGEngineActionBaseNode>().FirstOrDefault(node => !node.GetAllInputNodes().Any());

    public override IEnumerable<GraphParameter> EnumerateAllParameters() =>
        base.EnumerateAllParameters().Concat(SkillGraphHelper.GetBuiltInParameters());
}

/// <summary>A part of several skills. The simulation finds its compiled form among the shared sequences, by the graph's name.</summary>
public sealed class SharedSkillGraph : SkillGraph;

/// <summary>Holds the graph of a visual action.</summary>
public abstract class GraphContainerAsset : Asset
{
    public abstract BaseGraph? GetGraph();
}
