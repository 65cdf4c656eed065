/*
 * `OnUpdate` compares `Animate` with its value in the last update and acts on the change: turning
 * on lends the material, turning off gives the old ones back. `backupMaterials` holds what is on
 * loan, so `Time` is written to those graphics alone.
 */
namespace Tidecall.Game.Attic;

/// <summary>Lends graphics a material while <see cref="Animate"/> is set, and writes <see cref="Time"/> into it.</summary>
public sealed class AnimateUITVFX : Component
{
    private readonly Dictionary<Graphic, Material?> backupMaterials = [];
    private bool wasAnimating;

    [Authored]
    public float Time { get; set; }

    public List<Graphic> Targets { get; init; } = [];

    public Material Material { get; init; } = null!;

    [Authored]
    public bool Animate { get; set; }

    public void Clear()
    {
        foreach (var (graphic, material) in backupMaterials)
            graphic.Material = material;
        backupMaterials.Clear();
    }

    protected override void OnUpdate()
    {
        if (Animate && !wasAnimating)
            Substitute();
        else if (!Animate && wasAnimating)
            Clear();
        wasAnimating = Animate;

        foreach (var graphic in backupMaterials.Keys)
            graphic.Material?.Values.SetFloat("_T", Time);
    }

    protected override void OnDisabled() => Clear();

    private void Substitute()
    {
        foreach (var graphic in Targets)
        {
            // A graphic listed twice already wears the lent material the second time; `TryAdd`
            // keeps the first entry, its own material.
            backupMaterials.TryAdd(graphic, graphic.Material);
            graphic.Material = Material;
        }
    }
}
