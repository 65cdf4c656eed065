namespace Tidecall.Game.Attic;

/// <summary>Makes one particle system emit the same pattern as another.</summary>
public sealed class CopySeed : Component
{
    public ParticleSystem CopySystem { get; init; } = null!;

    public ParticleSystem PasteSystem { get; init; } = null!;

    public void CopyPasteSeedAndPlay()
    {
        PasteSystem.RandomSeed = CopySystem.RandomSeed != 0 ? CopySystem.RandomSeed : CopySystem.UsedSeed;
        PasteSystem.Play();
    }
}
