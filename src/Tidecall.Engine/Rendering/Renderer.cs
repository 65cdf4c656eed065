namespace Tidecall.Engine;

/// <summary>Something that cameras see while it is active and switched on.</summary>
public abstract class Renderer : Component
{
    private Material[] materials = [];
    private bool ownsMaterials;
    private ShaderValues? values;

    /// <summary>The materials in use. Changing one of them changes everything else that uses it.</summary>
    [Authored]
    public Material[] SharedMaterials
    {
        get => materials;
        set => (materials, ownsMaterials) = (value, false);
    }

    /// <summary>The materials as this renderer's own: the shared ones are copied when first asked for.</summary>
    public Material[] Materials
    {
        get
        {
            if (!ownsMaterials)
                Materials = [.. materials.Select(material => material.Copy())];
            return materials;
        }
        set => (materials, ownsMaterials) = (value, true);
    }

    /// <summary>Values for this renderer alone, read before those of its material.</summary>
    public ShaderValues Values => values ??= new ShaderValues();

    /// <summary>The box around it in the world, also while it is inactive.</summary>
    public virtual Bounds Bounds => new(Object.Position, Vector3.Zero);

    /// <summary>Says what the list's camera sees of it. Changes nothing but the list.</summary>
    public abstract void Draw(WorldDrawList list);

    /// <summary>A value as a shader gets it: this renderer's own, else the material's, else the fallback.</summary>
    public Vector4 ValueOf(Material? material, string name, Vector4 fallback = default) =>
        values is not null && values.TryGet(name, out var own) ? own : material?.Values.GetVector(name, fallback) ?? fallback;

    protected override void OnEnabled() => RenderWorld.Current.Renderers.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.Renderers.Remove(this);
}
