/*
 * While `Animate` is set, `T` goes each frame into `Material`, the additional materials and those
 * collected at start. Separately, `GetMaterials` swaps the materials of all images below and
 * `RestoreMaterials` puts the remembered ones back.
 */
namespace Tidecall.Game.Attic;

/// <summary>Writes a driven number into the materials of images.</summary>
public sealed class AnimateTVFX : Component
{
    private Material?[] runtimeMaterials = [];
    private (Image Image, Material? Material)[] substituted = [];

    [Authored]
    public bool Animate { get; set; }

    [Authored]
    public float T { get; set; }

    public string ParameterName { get; init; } = "_T";

    public bool GetMaterialAtRuntime { get; init; }

    public Image[] ImagesToAnimate { get; init; } = [];

    [Authored]
    public Material? Material { get; set; }

    public List<Material> AdditionalMaterials { get; init; } = [];

    public bool SubstituteChildrenMaterials { get; init; }

    /// <summary>Gives every image under it <see cref="Material"/>, until <see cref="RestoreMaterials"/>.</summary>
    public void GetMaterials()
    {
        // Without this, a second call would remember the substitute as each image's own material,
        // and the real ones would be lost.
        RestoreMaterials();
        substituted = [.. Object.GetAllBelow<Image>(includeInactive: true).Select(image => (image, image.Material))];
        PlatformLog.Info($"{substituted.Length}", this);
        foreach (var (image, _) in substituted)
            image.Material = Material;
    }

    public void RestoreMaterials()
    {
        foreach (var (image, material) in substituted)
            image.Material = material;
        substituted = [];
    }

    protected override void OnStarted()
    {
        (T, Animate) = (0, false);
        // The materials are read once, here; one given to an image later is not driven through
        // this list.
        if (GetMaterialAtRuntime)
            runtimeMaterials = [.. ImagesToAnimate.Select(image => image.Material)];
    }

    protected override void OnUpdate()
    {
        if (!Animate)
            return;

        // With substitution off, an unset `Material` is looked up on the object's own image, again
        // each frame until one is found.
        if (!SubstituteChildrenMaterials)
            Material ??= Object.Get<Image>()?.Material;
        Material?.Values.SetFloat(ParameterName, T);
        foreach (var material in AdditionalMaterials)
            material.Values.SetFloat(ParameterName, T);
        foreach (var material in runtimeMaterials)
            material?.Values.SetFloat(ParameterName, T);
    }
}
