using Tidecall.Game.Common;
using Tidecall.Game.Conditions;

namespace Tidecall.Game.Tutorial;

/// <summary>Pushes itself through its output, so that after one run of the graph every input holds the node that feeds it.</summary>
public abstract class BaseTutorialNode : BaseNode
{
    protected sealed override void OnProcess(IGraphExecutionContext? context) => OnProcess();

    protected abstract void OnProcess();
}

/// <summary>A step or an action: a link of the tutorial's one line.</summary>
public abstract class SequentialNode : BaseTutorialNode
{
    [Input] public SequentialNode? In { get; set; }

    [Output(allowMultiple: true)] public SequentialNode? Out { get; set; }

    /// <summary>Only the first edge leads on.</summary>
    public SequentialNode? ConnectedTo => GetPort(nameof(Out))?.ConnectedNodes.FirstOrDefault() as SequentialNode;

    protected override void OnProcess() => Out = this;
}

public abstract class ActionNode : SequentialNode
{
    public abstract IActionExecutor GetExecutor(TutorialGraphParser parser);
}

public abstract class TriggerNode : BaseTutorialNode
{
    [Output(allowMultiple: true)] public TriggerNode? Out { get; set; }

    public abstract IConditionalTrigger GetTrigger(TutorialGraphParser parser);

    protected override void OnProcess() => Out = this;
}

public abstract class PrerequesiteNode : BaseTutorialNode
{
    [Output(allowMultiple: true)] public PrerequesiteNode? Out { get; set; }

    public abstract IPrerequisite GetPrerequisite(TutorialGraphParser parser);

    protected override void OnProcess() => Out = this;
}

public abstract class ValueNode<T> : BaseTutorialNode
{
    [Output(allowMultiple: true)] public ValueNode<T>? Out { get; set; }

    public abstract IValueEvaluator<T> GetValueEvaluator(TutorialGraphParser parser);

    protected override void OnProcess() => Out = this;
}
