using System.Collections;

namespace Tidecall.Game.World;

/// <summary>
/// Turns a timer into a portal's look: its size, its sparks, and the global values by which it swallows models. Every curve
/// runs over the timer's share of the duration.
/// </summary>
public sealed class PortalPosition : Component
{
    private const float Overrun = 0.1f;

    private bool reverse, played;

    public Vector3 Offset { get; init; }

    public Curve Amount { get; init; } = new();

    public Curve Rotation { get; init; } = new();

    public Curve RotationOffset { get; init; } = new();

    public Curve PortalSize { get; init; } = Curve.Constant(1);

    public Curve ParticleSize { get; init; } = Curve.Constant(1);

    /// <summary>Each time it reaches 1, the systems of <see cref="EnableDisable"/> play.</summary>
    public Curve Enable { get; init; } = new();

    /// <summary>The timer, in seconds.</summary>
    [Authored]
    public float T { get; set; }

    public List<SceneObject> Particles { get; init; } = [];

    public List<ParticleSystem> EnableDisable { get; init; } = [];

    public float Duration { get; init; } = 1;

    public int DelayAfterAbsorptionInMS { get; init; }

    /// <summary>The absorption, as a routine. It ends with the timer beyond the duration.</summary>
    public IEnumerator Play()
    {
        reverse = false;
        for (T = T is > 0 and < 1 ? T : 0; T < Duration;)
        {
            T += Clock.DeltaTime;
            yield return null;
        }

        T = Duration + Overrun;
    }

    /// <summary>The absorption backwards, as a routine. It ends with the timer below 0.</summary>
    public IEnumerator PlayReverse()
    {
        reverse = true;
        for (T = Duration; T > 0;)
        {
            T -= Clock.DeltaTime;
            yield return null;
        }

        T = -Overrun;
    }

    public void PlayT() => StartRoutine(Play());

    public IEnumerator Intro()
    {
        yield return null;
        StartRoutine(PlayReverse());
    }

    protected override void OnEnabled() => StartRoutine(Intro());

    protected override void OnStarted() => T = 0;

    protected override void OnUpdate()
    {
        var share = T / Duration;
        RenderWorld.Current.Globals.SetVector(Shaders.Globals.PortalPosition, (Object.Position + Offset).AsVector4());
        Publish(share, reverse ? -1 : 1);
        Object.LocalScale = new Vector3(PortalSize.Evaluate(share));
        foreach (var particles in Particles)
            particles.LocalScale = new Vector3(ParticleSize.Evaluate(share));

        var isOpen = Enable.Evaluate(share) >= 1;
        if (isOpen && !played)
            EnableDisable.ForEach(system => system.Play());
        played = isOpen;
    }

    protected override void OnDisabled() => Publish(0, 1);

    private void Publish(float share, float direction)
    {
        var globals = RenderWorld.Current.Globals;
        globals.SetFloat(Shaders.Globals.PortalAmount, Amount.Evaluate(share));
        globals.SetFloat(Shaders.Globals.PortalRotation, Rotation.Evaluate(share) * direction);
        globals.SetFloat(Shaders.Globals.PortalRotationOffset, RotationOffset.Evaluate(share));
    }
}
