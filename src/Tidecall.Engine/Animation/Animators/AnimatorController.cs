namespace Tidecall.Engine;

/// <summary>The state machine that animators follow. A later layer overrules an earlier one in what its clip drives.</summary>
public sealed class AnimatorController : Asset
{
    public AnimatorParameter[] Parameters { get; init; } = [];

    public AnimatorLayer[] Layers { get; init; } = [];

    public IEnumerable<AnimationClip> Clips => Layers.SelectMany(layer => layer.States).Select(state => state.Clip).OfType<AnimationClip>();
}

public enum AnimatorParameterType { Float, Int, Bool, Trigger }

public sealed class AnimatorParameter : IData
{
    public string Name { get; init; } = "";

    public AnimatorParameterType Type { get; init; }

    public float Default { get; init; }
}

public sealed class AnimatorLayer : IData
{
    public const string BaseName = "Base Layer";

    public string Name { get; init; } = BaseName;

    /// <summary>The first is the entry state.</summary>
    public AnimatorState[] States { get; init; } = [];

    /// <summary>The first one that is due is taken.</summary>
    public AnimatorTransition[] Transitions { get; init; } = [];
}

public sealed class AnimatorState : IData
{
    public string Name { get; init; } = "";

    /// <summary>Without a clip the state moves nothing and counts as one second long.</summary>
    public AnimationClip? Clip { get; init; }

    public float Speed { get; init; } = 1;

    /// <summary>A float parameter whose value shifts the clip by that share of its length.</summary>
    public string? CycleOffsetParameter { get; init; }

    /// <summary>A float parameter that holds the clip at that share of its length.</summary>
    public string? TimeParameter { get; init; }

    public StateBehaviour[] Behaviours { get; init; } = [];

    public float Length => Clip is { Length: > 0 } ? Clip.Length : 1;

    public bool IsLooping => Clip is { IsLooping: true };
}

/// <summary>Told when its state is entered. All animators of a controller share it, so it keeps no state of its own.</summary>
public abstract class StateBehaviour : IData
{
    public abstract void OnStateEntered(Animator animator);
}

public sealed class AnimatorTransition : IData
{
    /// <summary>None: from any state. The state it leads to counts too if a trigger is among the conditions.</summary>
    public string? From { get; init; }

    public string To { get; init; } = "";

    public AnimatorCondition[] Conditions { get; init; } = [];

    /// <summary>The normalised time that the state must have reached.</summary>
    public float ExitTime { get; init; }

    /// <summary>The seconds over which the old pose gives way.</summary>
    public float Duration { get; init; }
}

public enum AnimatorTest { IsSet, IsNotSet, Greater, Less, Equal, NotEqual }

public sealed class AnimatorCondition : IData
{
    public string Parameter { get; init; } = "";

    public AnimatorTest Test { get; init; }

    public float Value { get; init; }

    internal bool HoldsFor(float present) => Test switch
    {
        AnimatorTest.IsSet => present != 0,
        AnimatorTest.IsNotSet => present == 0,
        AnimatorTest.Greater => present > Value,
        AnimatorTest.Less => present < Value,
        AnimatorTest.Equal => present == Value,
        _ => present != Value,
    };
}
