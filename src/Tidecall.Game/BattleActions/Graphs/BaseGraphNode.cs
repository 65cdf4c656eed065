namespace Tidecall.Game.BattleActions;

/// <summary>A node of a visual action. An error that it reports fails its run; lesser messages are dropped.</summary>
public abstract class BaseGraphNode : BaseNode
{
    public override void AddMessage(string message, NodeMessageType type)
    {
        if (type == NodeMessageType.Error)
            throw Error(message);
    }

    /// <summary>The thing, unless it is missing or destroyed.</summary>
    protected static T Need<T>(T? thing, string message) where T : class => Destroyable.IsMissing(thing) ? throw Error(message) : thing;

    protected static InvalidOperationException Error(string message) => new(message);
}

/// <summary>Computes its outputs anew for every step that needs them.</summary>
public abstract class BaseValueNode : BaseGraphNode
{
    protected sealed override void OnProcess(IGraphExecutionContext? context) => OnProcess(context as SceneActionContext);

    protected abstract void OnProcess(SceneActionContext? context);
}

public abstract class ValueNode<T> : BaseValueNode
{
    [Output(allowMultiple: true)] public T Value { get; set; } = default!;

    protected sealed override void OnProcess(SceneActionContext? context) => Value = Compute(context!);

    protected abstract T Compute(SceneActionContext context);
}
