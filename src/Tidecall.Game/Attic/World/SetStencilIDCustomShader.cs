namespace Tidecall.Game.Attic;

/// <summary>Copies the stencil values of one image's material to the materials of others.</summary>
public sealed class SetStencilIDCustomShader : Component
{
    public Image ReferenceImage { get; init; } = null!;

    public Image[] ImagesToSet { get; init; } = [];

    protected override void OnEnabled()
    {
        foreach (var name in (ReadOnlySpan<string>)["_Stencil", "_StencilReadMask"])
        {
            foreach (var image in ImagesToSet)
                image.Material?.Values.SetFloat(name, ReferenceImage.Material?.Values.GetFloat(name) ?? 0);
        }
    }
}
