namespace Tidecall.Content;

/// <summary>
/// Writes an animator's state machine. The first state of a layer is its entry; a state is named after its clip.
/// <code>
/// new ControllerBuilder("Banner").State("Hidden").Triggered(show).Triggered(hide, then: "Hidden")
/// </code>
/// </summary>
public sealed class ControllerBuilder(string name)
{
    private readonly List<AnimatorParameter> parameters = [];
    private readonly List<(string Name, List<AnimatorState> States, List<AnimatorTransition> Transitions)> layers =
        [(AnimatorLayer.BaseName, [], [])];

    public static implicit operator AnimatorController(ControllerBuilder builder) => builder.Build();

    public ControllerBuilder Float(string parameter, float value = 0) => Parameter(parameter, AnimatorParameterType.Float, value);

    public ControllerBuilder Integer(string parameter, int value = 0) => Parameter(parameter, AnimatorParameterType.Int, value);

    public ControllerBuilder Bool(string parameter, bool value = false) => Parameter(parameter, AnimatorParameterType.Bool, value ? 1 : 0);

    public ControllerBuilder Trigger(string parameter) => Parameter(parameter, AnimatorParameterType.Trigger, 0);

    /// <summary>The states that follow belong to a new layer.</summary>
    public ControllerBuilder Layer(string layer)
    {
        layers.Add((layer, [], []));
        return this;
    }

    /// <summary>A state in which everything is as it was authored.</summary>
    public ControllerBuilder State(string state) => State(new AnimatorState { Name = state });

    /// <summary>A state that holds its last pose, or goes on to another when its clip has played.</summary>
    public ControllerBuilder State(AnimationClip clip, string? then = null, float fade = 0, params StateBehaviour[] behaviours)
    {
        State(new AnimatorState { Name = clip.Name, Clip = clip, Behaviours = behaviours });
        return then is null ? this : Transition(new AnimatorTransition { From = clip.Name, To = then, ExitTime = 1, Duration = fade });
    }

    public ControllerBuilder State(AnimatorState state)
    {
        layers[^1].States.Add(state);
        return this;
    }

    /// <summary>A state that the trigger of the same name starts from anywhere.</summary>
    public ControllerBuilder Triggered(AnimationClip clip, string? then = null, float fade = 0, params StateBehaviour[] behaviours) =>
        State(clip, then, fade, behaviours).OnTrigger(clip.Name, clip.Name, fade);

    /// <summary>Declares the trigger too. It leads from any state, if the further conditions hold.</summary>
    public ControllerBuilder OnTrigger(string trigger, string to, float fade = 0, params AnimatorCondition[] conditions) =>
        Trigger(trigger).Transition(null, to, fade, [When.Set(trigger), .. conditions]);

    public ControllerBuilder Transition(string? from, string to, float fade, params AnimatorCondition[] conditions) =>
        Transition(new AnimatorTransition { From = from, To = to, Duration = fade, Conditions = conditions });

    public ControllerBuilder Transition(AnimatorTransition transition)
    {
        layers[^1].Transitions.Add(transition);
        return this;
    }

    public AnimatorController Build()
    {
        foreach (var (_, states, transitions) in layers)
        {
            Require("state", transitions.SelectMany(way => new[] { way.From, way.To }), states.Select(state => state.Name));
            var used = transitions.SelectMany(way => way.Conditions).Select(condition => condition.Parameter)
                .Concat(states.SelectMany(state => new[] { state.TimeParameter, state.CycleOffsetParameter }));
            Require("parameter", used, parameters.Select(parameter => parameter.Name));
        }

        return new AnimatorController
        {
            Name = name,
            Parameters = [.. parameters],
            Layers = [.. layers.Select(layer => new AnimatorLayer
            {
                Name = layer.Name,
                States = [.. layer.States],
                // What the game asks for goes before what merely follows.
                Transitions = [.. layer.Transitions.OrderBy(way => way.Conditions.Length == 0)],
            })],
        };
    }

    private void Require(string kind, IEnumerable<string?> used, IEnumerable<string> declared)
    {
        if (used.OfType<string>().Except(declared).FirstOrDefault() is { } dangling)
            throw new InvalidOperationException($"The controller '{name}' has no {kind} '{dangling}'.");
    }

    private ControllerBuilder Parameter(string parameter, AnimatorParameterType type, float value)
    {
        if (parameters.All(known => known.Name != parameter))
            parameters.Add(new AnimatorParameter { Name = parameter, Type = type, Default = value });
        return this;
    }
}

/// <summary>The conditions of transitions.</summary>
public static class When
{
    public static AnimatorCondition Set(string parameter) => new() { Parameter = parameter };

    public static AnimatorCondition NotSet(string parameter) => new() { Parameter = parameter, Test = AnimatorTest.IsNotSet };

    public static AnimatorCondition Equal(string parameter, int value) => Compare(parameter, AnimatorTest.Equal, value);

    public static AnimatorCondition Greater(string parameter, float value) => Compare(parameter, AnimatorTest.Greater, value);

    public static AnimatorCondition Less(string parameter, float value) => Compare(parameter, AnimatorTest.Less, value);

    private static AnimatorCondition Compare(string parameter, AnimatorTest test, float value) =>
        new() { Parameter = parameter, Test = test, Value = value };
}
