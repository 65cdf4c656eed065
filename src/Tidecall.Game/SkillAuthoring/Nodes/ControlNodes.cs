/*
 * Describes flow control, arithmetic and tests for skill graphs as port-only nodes, compiled by
 * the inherited Parse. The loop nodes have two kinds of successor: actions wired to LoopAction are
 * nested inside the loop's own JSON, while those wired to the inherited Out follow it in the
 * chain.
 */
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

public sealed class CalculateNode : RPGEngineActionBaseNode
{
    [Input("Input A")] public object? InputA { get; set; }
    [Input("Input B")] public object? InputB { get; set; }
    [Input, Authored] public MathOperationType Operation { get; set; }
    [Output("Result")] public object? OutParam { get; set; }
}

public sealed class DelayNode : RPGEngineActionBaseNode
{
    [Input, Authored] public double Seconds { get; set; }
}

public sealed class ForEachNode : RPGEngineActionBaseNode
{
    [Input] public IEnumerable<object>? Data { get; set; }
    [Output("Loop")] public SkillLink LoopAction { get; set; }
    /// <summary>
    /// As the first name handed out in a compilation this becomes "Objectitem0", and an action
    /// wired to it carries that name as its input.
    /// </summary>
    [Output("Value")] public object? Item { get; set; }
}

public sealed class ForNode : RPGEngineActionBaseNode
{
    [Input("Loop Count"), Authored] public int Loops { get; set; }
    [Output("Loop")] public SkillLink LoopAction { get; set; }
}

public sealed class GetRandomBoolNode : RPGEngineActionBaseNode
{
    [Input("Truth Probability"), Authored] public double TrueProb { get; set; }
    [Output("Result")] public bool OutParam { get; set; }
}

public sealed class IsEntityDeadNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Entity { get; set; }
    [Output("Result")] public bool Condition { get; set; }
}

public sealed class SetParameterNode : RPGEngineActionBaseNode
{
    [Input("Value")] public object? Input { get; set; }
    [Output("Value")] public object? Output { get; set; }
}

public sealed class SkipIterationIfNode : RPGEngineActionBaseNode
{
    [Input("Skip Condition"), Authored] public bool Condition { get; set; }
}
