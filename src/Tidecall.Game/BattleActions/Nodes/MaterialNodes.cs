/*
 * Steps that change a material on a character's renderer, and a query that tells whether the
 * material slot exists. BaseRenderNode.GetExecutor finds the renderer and checks MaterialIndex
 * before a subclass builds its executor. BaseShaderNode narrows this further to an Apply on the
 * material, which it fetches when the step runs. The remaining steps animate a float, replace the
 * material or replace its shader.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>A step that changes one material of one renderer, and of no other that shares it. Nothing is restored.</summary>
public abstract class BaseRenderNode : FlowNode
{
    public int MaterialIndex { get; init; }
    [Input] public SceneObject? Character { get; set; }

    /// <summary>
    /// Decides whether a renderer on an inactive object is accepted. Nodes that must reach a hidden
    /// figure override it with true.
    /// </summary>
    protected virtual bool FindsInactive => false;

    public sealed override IActionExecutor GetExecutor()
    {
        var renderer = RendererOf(Character, FindsInactive);
        // The index must be below the number of slots: with two materials, 1 passes and 2 is an
        // error. The count comes from SharedMaterials, while the changes go through Materials;
        // writing through the shared ones would break the promise that other renderers are
        // untouched.
        return MaterialIndex < renderer.SharedMaterials.Length
            ? GetExecutorInternal(renderer)
            : throw Error($"Character doesn't have a material of index {MaterialIndex}.");
    }

    /// <summary>
    /// Static and internal because HasMaterialNode, which is no BaseRenderNode, uses the same
    /// search.
    /// </summary>
    internal static Renderer RendererOf(SceneObject? character, bool includeInactive) =>
        Need(Need(character, "Character was null.").GetBelow<Renderer>(includeInactive), "Character doesn't have a renderer.");

    protected abstract IActionExecutor GetExecutorInternal(Renderer renderer);
}

public abstract class BaseShaderNode<T> : BaseRenderNode
{
    [Input, Authored] public T Value { get; set; } = default!;
    public string ParameterName { get; init; } = "";

    /// <summary>
    /// The slot is read when the step runs, so a material put there after the executor was built is
    /// the one that changes.
    /// </summary>
    protected sealed override IActionExecutor GetExecutorInternal(Renderer renderer) =>
        AtOnce(() => Apply(renderer.Materials[MaterialIndex]));

    protected abstract void Apply(Material material);
}

public sealed class SetShaderBool : BaseShaderNode<bool>
{
    /// <summary>
    /// Stored as the integer 1 or 0. SetShaderToggle switches a keyword instead, so the two are not
    /// interchangeable for the same shader.
    /// </summary>
    protected override void Apply(Material material) => material.Values.SetInt(ParameterName, Value ? 1 : 0);
}

public sealed class SetShaderToggle : BaseShaderNode<bool>
{
    protected override void Apply(Material material) => material.SetKeyword(ParameterName, Value);
}

public sealed class SetShaderPassEnabled : BaseShaderNode<bool>
{
    protected override void Apply(Material material) => material.SetPassEnabled(ParameterName, Value);
}

public sealed class SetShaderInt : BaseShaderNode<int>
{
    protected override void Apply(Material material) => material.Values.SetInt(ParameterName, Value);
}

public sealed class SetShaderFloat : BaseShaderNode<float>
{
    protected override void Apply(Material material) => material.Values.SetFloat(ParameterName, Value);
}

/// <summary>
/// Left unsealed because SetShaderHDRColor derives from it and reuses its write unchanged.
/// </summary>
public class SetShaderColor : BaseShaderNode<Color>
{
    protected override void Apply(Material material) => material.Values.SetColor(ParameterName, Value);
}

/// <summary>For colours brighter than white, which are kept as they are.</summary>
public sealed class SetShaderHDRColor : SetShaderColor;

public sealed class SetShaderVector4 : BaseShaderNode<Vector4>
{
    protected override void Apply(Material material) => material.Values.SetVector(ParameterName, Value);
}

public sealed class SetShaderTexture : BaseShaderNode<Texture?>
{
    protected override void Apply(Material material) => material.Values.SetTexture(ParameterName, Value);
}

public sealed class SetShaderOverrideTag : BaseShaderNode<string>
{
    protected override void Apply(Material material) => material.SetOverrideTag(ParameterName, Value);
}

/// <summary>Runs that overlap animate side by side.</summary>
public sealed class AnimateShaderValue : BaseRenderNode
{
    [Input, Authored] public float StartValue { get; set; }
    [Input, Authored] public float EndValue { get; set; } = 1;
    [Input, Authored] public float Duration { get; set; } = 1;
    public string ParameterName { get; init; } = "";
    public Curve? InterpolationCurve { get; init; } = Curve.EaseInOut();
    public bool WaitForFinish { get; init; } = true;

    protected override IActionExecutor GetExecutorInternal(Renderer renderer)
    {
        // Start, end and duration are read here, when the executor is built, and stay fixed for
        // that run.
        var animation = new AnimateValueParams(StartValue, EndValue, Duration, InterpolationCurve, Set);
        return new AnimateValueExecutor(renderer.Object, animation, WaitForFinish);

        // Captures the renderer, so each executor gets a setter of its own. The slot is looked up
        // for each value; if the material is replaced midway, the later values go to the new one.
        void Set(float value) => renderer.Materials[MaterialIndex].Values.SetFloat(ParameterName, value);
    }
}

public sealed class ChangeMaterialNode : BaseRenderNode
{
    [Input, Authored] public Material? Material { get; set; }

    protected override bool FindsInactive => true;

    /// <summary>
    /// The slot receives a copy, so later shader steps on this renderer do not alter the linked
    /// material. A missing material is reported only when the step runs.
    /// </summary>
    protected override IActionExecutor GetExecutorInternal(Renderer renderer) =>
        AtOnce(() => renderer.Materials[MaterialIndex] = Need(Material, "Material was null.").Copy());
}

public sealed class ChangeShaderNode : BaseRenderNode
{
    [Input, Authored] public string Shader { get; set; } = Shaders.Toon;

    protected override bool FindsInactive => true;

    /// <summary>
    /// The material stays in its slot and only its shader is exchanged.
    /// </summary>
    protected override IActionExecutor GetExecutorInternal(Renderer renderer) =>
        AtOnce(() => renderer.Materials[MaterialIndex].Shader = Shader);
}

public sealed class HasMaterialNode : ValueNode<bool>
{
    public int MaterialIndex { get; init; }
    [Input] public SceneObject? Character { get; set; }

    /// <summary>
    /// Answers the same test that BaseRenderNode makes, so a graph can ask before it changes a
    /// slot. Inactive renderers are not searched, and a character without a renderer is an error,
    /// not false.
    /// </summary>
    protected override bool Compute(SceneActionContext context) =>
        MaterialIndex < BaseRenderNode.RendererOf(Character, includeInactive: false).SharedMaterials.Length;
}
