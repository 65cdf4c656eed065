/*
 * Starts in the off state and passes each change on to the listed systems; a call that repeats the
 * current state does nothing.
 */
namespace Tidecall.Game.World;

/// <summary>One switch for several particle systems.</summary>
public sealed class ParticleSystemHolder : Component
{
    private bool active;

    public List<ParticleSystem> ListParticleSytems { get; init; } = [];

    public void Play(bool on)
    {
        if (on == active)
            return;

        active = on;
        foreach (var system in ListParticleSytems)
        {
            if (on)
                system.Play();
            else
                system.Stop();
        }
    }
}
