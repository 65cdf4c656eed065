namespace Tidecall.Game.Attic;

/// <summary>Plays the particle systems at and below its object while the space bar is held.</summary>
public sealed class TestVFX : Component
{
    private List<ParticleSystem> systems = [];

    protected override void OnStarted() => systems = Object.GetAllBelow<ParticleSystem>();

    protected override void OnUpdate()
    {
        if (Input.WentDown(Key.Space))
            systems.ForEach(system => system.Play());
        if (Input.WasReleased(Key.Space))
            systems.ForEach(system => system.Stop());
    }
}
