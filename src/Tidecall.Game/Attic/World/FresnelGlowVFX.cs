/*
 * `EnableFresnel` collects the first material of each renderer found below and turns both keywords
 * on; `DisableFresnel` turns them off on that same collection. Apart from this, `T` is written to
 * the global glow while `Animate` is set.
 */
namespace Tidecall.Game.Attic;

/// <summary>Lets the rim of every model under it shine. All such glows share one global strength.</summary>
public sealed class FresnelGlowVFX : Component
{
    private static readonly string[] Keywords = [Shaders.Fresnel, "_VFXFRESNEL"];

    private Material[] materials = [];

    [Authored]
    public float T { get; set; }

    [Authored]
    public bool Animate { get; set; }

    public void EnableFresnel()
    {
        materials = [.. Object.GetAllBelow<Renderer>().SelectMany(renderer => renderer.Materials.Take(1))];
        SetKeywords(true);
    }

    public void DisableFresnel()
    {
        // The keywords go off before the list is dropped, or there would be nothing left to
        // switch.
        SetKeywords(false);
        materials = [];
    }

    protected override void OnUpdate()
    {
        if (Animate)
            RenderWorld.Current.Globals.SetFloat(Shaders.Globals.Glow, T);
    }

    private void SetKeywords(bool enabled)
    {
        foreach (var material in materials)
            Array.ForEach(Keywords, keyword => material.SetKeyword(keyword, enabled));
    }
}
