/*
 * Steps that write shader values shared by the whole render world. BaseGlobalShaderNode looks up
 * the current Globals when the step runs and hands them to Apply, where each subclass picks the
 * setter for its type. AnimateGlobalShaderValue instead moves a float over time through an
 * AnimateValueExecutor, calling Set with each value.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>Sets a value that every material sees.</summary>
public abstract class BaseGlobalShaderNode<T> : FlowNode
{
    [Input, Authored] public T Value { get; set; } = default!;
    public string ParameterName { get; init; } = "";

    /// <summary>
    /// The lookup sits inside the lambda, so the write goes to the world that is current at
    /// execution, not at the time the executor was built.
    /// </summary>
    public sealed override IActionExecutor GetExecutor() => AtOnce(() => Apply(RenderWorld.Current.Globals));

    protected abstract void Apply(ShaderValues globals);
}

public sealed class SetGlobalShaderBool : BaseGlobalShaderNode<bool>
{
    /// <summary>
    /// Written as an integer: true is 1, false is 0.
    /// </summary>
    protected override void Apply(ShaderValues globals) => globals.SetInt(ParameterName, Value ? 1 : 0);
}

public sealed class SetGlobalShaderInt : BaseGlobalShaderNode<int>
{
    protected override void Apply(ShaderValues globals) => globals.SetInt(ParameterName, Value);
}

public sealed class SetGlobalShaderFloat : BaseGlobalShaderNode<float>
{
    protected override void Apply(ShaderValues globals) => globals.SetFloat(ParameterName, Value);
}

public sealed class SetGlobalShaderColor : BaseGlobalShaderNode<Color>
{
    protected override void Apply(ShaderValues globals) => globals.SetColor(ParameterName, Value);
}

/// <summary>
/// Despite the 3 in its name, it takes and writes four components.
/// </summary>
public sealed class SetGlobalShaderVector3 : BaseGlobalShaderNode<Vector4>
{
    protected override void Apply(ShaderValues globals) => globals.SetVector(ParameterName, Value);
}

public sealed class SetGlobalShaderTexture : BaseGlobalShaderNode<Texture?>
{
    protected override void Apply(ShaderValues globals) => globals.SetTexture(ParameterName, Value);
}

/// <summary>A run that finds the last animation of this node still going restarts it.</summary>
public sealed class AnimateGlobalShaderValue : FlowNode
{
    [Input, Authored] public float StartValue { get; set; }
    [Input, Authored] public float EndValue { get; set; } = 1;
    [Input, Authored] public float Duration { get; set; } = 1;
    public string ParameterName { get; init; } = "";
    public Curve? InterpolationCurve { get; init; } = Curve.EaseInOut();
    public bool WaitForFinish { get; init; } = true;

    public override IActionExecutor GetExecutor() => new GenericActionExecutor((services, token) =>
    {
        var animation = new AnimateValueParams(StartValue, EndValue, Duration, InterpolationCurve, Set);
        // A global value has no character to run on, so the animation runs on the object of the
        // asset manager, which can be resolved only once services are at hand.
        return new AnimateValueExecutor(services.Di.Resolve<BattleActionAssetManager>().Object, animation, WaitForFinish).Execute(token);
    });

    /// <summary>
    /// A method of the node, so the delegates made from it in separate runs compare equal. A
    /// closure over locals would be a different one each time.
    /// </summary>
    private void Set(float value) => RenderWorld.Current.Globals.SetFloat(ParameterName, value);
}
