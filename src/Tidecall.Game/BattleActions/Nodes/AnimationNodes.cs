/*
 * Steps and one query that work on a character's animator. BaseAnimatorNode.GetExecutor finds the
 * animator, stops if it or its controller is missing, and only then lets the subclass build the
 * executor, so a subclass can count on a usable animator. The setter nodes act once and finish,
 * while the two wait nodes first check that the event or state exists. HasAnimationEventNode asks
 * that same event question as a value, so a graph can branch before it waits.
 */
using Tidecall.Game.Common;
using Tidecall.Game.UI;

namespace Tidecall.Game.BattleActions;

/// <summary>The first animator on or below the character is driven. Nothing is restored when the run ends.</summary>
public abstract class BaseAnimatorNode<T> : FlowNode
{
    [Input] public SceneObject? Character { get; set; }
    [Input, Authored] public T Value { get; set; } = default!;

    /// <summary>
    /// Sealed so that no subclass can skip these checks. They run when the executor is requested,
    /// before the step itself runs.
    /// </summary>
    public sealed override IActionExecutor GetExecutor()
    {
        var animator = Need(Need(Character, "Character was null.").GetBelow<Animator>(), "Character doesn't have an animator.");
        return animator.Controller is null ? throw Error("Animator lacks a controller!.") : GetExecutorInternal(animator);
    }

    protected abstract IActionExecutor GetExecutorInternal(Animator animator);
}

public abstract class BaseAnimatorParameterNode<T> : BaseAnimatorNode<T>
{
    public string ParameterName { get; init; } = "Parameter Name";
}

public sealed class BoolAnimationNode : BaseAnimatorParameterNode<bool>
{
    /// <summary>
    /// The lambda reads Value when the step runs, not when the executor is built.
    /// </summary>
    protected override IActionExecutor GetExecutorInternal(Animator animator) => AtOnce(() => animator.SetBool(ParameterName, Value));
}

public sealed class FloatAnimationNode : BaseAnimatorParameterNode<float>
{
    protected override IActionExecutor GetExecutorInternal(Animator animator) => AtOnce(() => animator.SetFloat(ParameterName, Value));
}

public sealed class IntAnimationNode : BaseAnimatorParameterNode<int>
{
    protected override IActionExecutor GetExecutorInternal(Animator animator) => AtOnce(() => animator.SetInteger(ParameterName, Value));
}

public sealed class TriggerAnimationNode : BaseAnimatorNode<string>
{
    /// <summary>
    /// The state goes in as a tuple so that the static lambda captures nothing and needs no
    /// closure. Value is still read from the node when the step runs.
    /// </summary>
    protected override IActionExecutor GetExecutorInternal(Animator animator) =>
        AtOnce((animator, node: this), static step => step.animator.SetTrigger(step.node.Value));
}

public sealed class SetAnimationSpeedNode : BaseAnimatorNode<string>
{
    [Input, Authored] public float Speed { get; set; }

    protected override IActionExecutor GetExecutorInternal(Animator animator) => AtOnce(() => animator.Speed = Speed);
}

public sealed class WaitForAnimEventNode : BaseAnimatorNode<string>
{
    /// <summary>
    /// The forwarder goes on the animator's own object, which may lie below Character, and GetOrAdd
    /// reuses one that is already there. Value is fixed here, when the executor is built.
    /// </summary>
    protected override IActionExecutor GetExecutorInternal(Animator animator) =>
        animator.HasEvent(nameof(AnimationEventForwarder.DispatchEvent), Value)
            ? new WaitForAnimationEventExecutor(animator.Object.GetOrAdd<AnimationEventForwarder>(), Value)
            : throw Error("Animator doesn't have configured event!");
}

public sealed class WaitForAnimStateExit : BaseAnimatorNode<string>
{
    /// <summary>
    /// An empty or null state name skips the check and is passed on to the executor as it is; any
    /// other name must be a state of the animator.
    /// </summary>
    protected override IActionExecutor GetExecutorInternal(Animator animator) => string.IsNullOrEmpty(Value) || animator.HasState(Value)
        ? new WaitForAnimatorStateExecutor(animator, Value)
        : throw Error("Animator doesn't have configured state!");
}

public sealed class HasAnimationEventNode : ValueNode<bool>
{
    [Input] public SceneObject? Character { get; set; }
    [Input, Authored] public string EventName { get; set; } = "";

    /// <summary>
    /// False means only that the animator lacks the event. A missing character or animator is an
    /// error, not false. Animators on inactive objects are searched too.
    /// </summary>
    protected override bool Compute(SceneActionContext context)
    {
        var animator = Need(Character, "SceneObject was missing.").GetBelow<Animator>(includeInactive: true);
        return Need(animator, "Character doesn't have an animator!").HasEvent(nameof(AnimationEventForwarder.DispatchEvent), EventName);
    }
}
