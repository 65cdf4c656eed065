/*
 * Plays a controller's layers on one object tree. The parameter values and layer players are
 * assembled on first use, and the players share those values and one ClipMixer. Animate advances
 * the layers in order, which may run events, behaviours and transitions, and only then has them
 * sampled and the mixed pose written. Names become hashes on their way in, and a missing state or
 * parameter that is played or set leads to a warning, not an exception. Without a controller there
 * are simply no layers.
 */
namespace Tidecall.Engine;

/// <summary>Moves its object tree by a controller's state machine. Switched off and on, it is back in its entry states.</summary>
public sealed class Animator : Component
{
    private ClipMixer? mixer;
    private Machine? machine;

    public AnimatorController? Controller { get; init; }

    /// <summary>0 freezes the pose.</summary>
    [Authored]
    public float Speed { get; set; } = 1;

    public bool IgnoresTimeScale { get; init; }

    public Dictionary<HumanBone, SceneObject> Bones { get; init; } = [];

    public int LayerCount => Controller?.Layers.Length ?? 0;

    public IReadOnlyList<AnimatorParameter> Parameters => Controller?.Parameters ?? [];

    private ClipMixer Mixer => mixer ??= new ClipMixer(Object);

    private LayerPlayer[] Layers => (machine ??= Assemble()).Layers;

    private ParameterValues Values => (machine ??= Assemble()).Values;

    /// <summary>The number that stands for a state's or parameter's name; the same in every run.</summary>
    public static int Hash(string name)
    {
        // FNV-1a over the UTF-16 letters, in uint arithmetic that is meant to wrap. Unlike
        // string.GetHashCode, it is not seeded anew for each process.
        var hash = 2166136261;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>
    /// The name goes along only to make the warning readable; the overload for hashes can show just
    /// the number.
    /// </summary>
    public void SetFloat(string name, float value) => Set(Hash(name), value, name);

    public void SetFloat(int hash, float value) => Set(hash, value);

    public void SetInteger(string name, int value) => SetFloat(name, value);

    /// <summary>
    /// Whole numbers are kept as floats, so beyond 16,777,216 they are no longer all exact.
    /// </summary>
    public void SetInteger(int hash, int value) => Set(hash, value);

    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);

    public void SetBool(int hash, bool value) => Set(hash, value ? 1 : 0);

    /// <summary>A trigger stays set until a transition uses it.</summary>
    public void SetTrigger(string name) => SetFloat(name, 1);

    public void SetTrigger(int hash) => Set(hash, 1);

    public float GetFloat(string name) => Values[name];

    /// <summary>
    /// The cast cuts off the fraction: 2.9 reads as 2.
    /// </summary>
    public int GetInteger(string name) => (int)Values[name];

    public bool GetBool(string name) => Values[name] != 0;

    /// <summary>Cuts to a state, and poses at once.</summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0) => Play(Hash(state), layer, normalizedTime, state);

    public void Play(int stateHash, int layer = 0, float normalizedTime = 0) => Play(stateHash, layer, normalizedTime, null);

    /// <summary>During a transition this is still the state that is being left.</summary>
    public AnimatorStateInfo GetCurrentState(int layer = 0) => LayerAt(layer)?.Current ?? default;

    public AnimatorStateInfo GetNextState(int layer = 0) => LayerAt(layer)?.Next ?? default;

    public bool IsInTransition(int layer = 0) => LayerAt(layer) is { IsInTransition: true };

    /// <summary>
    /// For a layer that does not exist the comparison is with null, which makes it false.
    /// </summary>
    public bool HasState(int layer, int stateHash) => LayerAt(layer)?.IndexOf(stateHash) >= 0;

    public bool HasState(string name) => Layers.Any(layer => layer.IndexOf(Hash(name)) >= 0);

    public bool HasEvent(string function, string? text) =>
        Controller is not null && Controller.Clips.SelectMany(clip => clip.Events)
            .Any(call => call.Function == function && call.Text == text);

    public SceneObject? GetBone(HumanBone bone) => Bones.GetValueOrDefault(bone);

    protected override void OnEnabled()
    {
        Playback.Current.Animators.Add(this);
        // Shows the present state at once, without waiting for the next Animate.
        Pose(0);
    }

    protected override void OnDisabled()
    {
        Playback.Current.Animators.Remove(this);
        // Only the triggers are cleared here; the layers then go back to their first state.
        Values.ClearTriggers();
        foreach (var layer in Layers) layer.Reset();
    }

    internal void Animate()
    {
        // A negative speed counts as 0, so the clock never hands the layers a step backwards
        // because of it.
        var step = (IgnoresTimeScale ? Clock.UnscaledDeltaTime : Clock.DeltaTime) * MathF.Max(0, Speed);
        foreach (var layer in Layers)
        {
            layer.Advance(step);
            // An event or behaviour may have switched this animator off, and OnDisabled has then
            // reset the layers. Going on would advance and pose them again.
            if (!IsActiveAndEnabled) return;
        }
        Pose(step);
    }

    /// <summary>
    /// The cast turns a negative index into a huge one, so a single comparison covers both ends.
    /// </summary>
    private LayerPlayer? LayerAt(int index) => (uint)index < Layers.Length ? Layers[index] : null;

    private void Pose(float step)
    {
        // Each layer must have sampled before the one write that follows, or the pose would lack
        // its share.
        foreach (var layer in Layers) layer.Sample();
        Mixer.Write(step);
    }

    private void Play(int stateHash, int layer, float normalizedTime, string? name)
    {
        // Past this check both the layer index and the state index are valid, so the lines below
        // need no test of their own.
        if (!HasState(layer, stateHash))
        {
            PlatformLog.Warning($"The animator of '{Object.Name}' has no state '{name ?? $"#{stateHash}"}' on layer {layer}.", this);
            return;
        }

        Layers[layer].Play(Layers[layer].IndexOf(stateHash), normalizedTime);
        // While the animator is off, the state is only remembered, and OnEnabled poses it.
        if (IsActiveAndEnabled) Pose(0);
    }

    private void Set(int hash, float value, string? name = null)
    {
        if (!Values.TrySet(hash, value))
            PlatformLog.Warning($"The animator of '{Object.Name}' has no parameter '{name ?? $"#{hash}"}'.", this);
    }

    private Machine Assemble()
    {
        var values = new ParameterValues(Controller?.Parameters ?? []);
        return new Machine(values, Array.ConvertAll(Controller?.Layers ?? [], layer => new LayerPlayer(this, layer, values, Mixer)));
    }

    private sealed record Machine(ParameterValues Values, LayerPlayer[] Layers);
}
