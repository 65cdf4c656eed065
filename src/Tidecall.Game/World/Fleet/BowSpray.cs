namespace Tidecall.Game.World;

/// <summary>Lets the particles on its object fly the thicker the faster the world goes.</summary>
public sealed class BowSpray : Component
{
    [Inject] private readonly WorldManager worldManager = null!;

    private ParticleSystem spray = null!;

    /// <summary>Particles a second at the normal speed.</summary>
    public float Rate { get; init; }

    protected override void OnCreated() => spray = Object.Require<ParticleSystem>();

    protected override void OnUpdate() => spray.Rate = Rate * MathF.Max(0, 2 * worldManager.CurrentSpeed / worldManager.NormalSpeed - 1);
}
