/*
 * Enabling settles which system and renderer to use and sizes both arrays to `Size`. Each update
 * then refills them and passes them to the shader with their length and the object's scale.
 */
namespace Tidecall.Game.Attic;

/// <summary>Hands the places and sizes of a system's living particles to a renderer's shader.</summary>
public sealed class GetParticlesPositions : Component
{
    private Vector4[] positions = [];
    private float[] sizes = [];

    [Authored]
    public ParticleSystem System { get; set; } = null!;

    [Authored]
    public Renderer Renderer { get; set; } = null!;

    /// <summary>How many particles are handed over at most.</summary>
    public int Size { get; init; } = 30;

    protected override void OnEnabled()
    {
        System ??= Object.Require<ParticleSystem>();
        Renderer ??= System;
        Array.Resize(ref positions, Size);
        Array.Resize(ref sizes, Size);
    }

    protected override void OnUpdate()
    {
        var particles = System.Particles;
        // Slots beyond the living particles are zeroed, so old ones do not linger: with 12 alive
        // and a `Size` of 30, slots 12 to 29 are cleared.
        for (var i = 0; i < Size; i++)
            (positions[i], sizes[i]) = i < particles.Length ? (particles[i].Position.AsVector4(), particles[i].Size) : default;

        var values = Renderer.Values;
        values.SetFloat("_Steps", Size);
        values.SetVectorArray("_positionArray", positions);
        values.SetFloatArray("_sizeArray", sizes);
        values.SetFloat("_Scale", MathF.Abs(Object.WorldScale.X));
    }
}
