namespace Tidecall.Game.BattleActions;

/// <summary>Lets the particle systems of its own object run out, and tells when the last of them has.</summary>
public sealed class ParticleSystemTutor : Component
{
    private readonly List<(ParticleSystem System, bool WasLooping)> stateHistory = [];
    private int expectedSystems;

    public event Action? OnParticleSystemEnd;

    /// <summary>Calls back at the next end, unless the token is cancelled first.</summary>
    public void Once(Action callback, CancellationToken token)
    {
        OnParticleSystemEnd += Handle;
        token.Register(() => OnParticleSystemEnd -= Handle);

        void Handle()
        {
            OnParticleSystemEnd -= Handle;
            callback();
        }
    }

    protected override void OnEnabled()
    {
        foreach (var system in Object.GetAll<ParticleSystem>())
        {
            stateHistory.Add((system, system.IsLooping));
            system.IsLooping = false;
            system.Stopped += OnStopped;
        }

        expectedSystems = stateHistory.Count;
    }

    protected override void OnDisabled()
    {
        foreach (var (system, wasLooping) in stateHistory)
        {
            system.IsLooping = wasLooping;
            system.Stopped -= OnStopped;
        }

        stateHistory.Clear();
    }

    private void OnStopped(ParticleSystem system)
    {
        if (--expectedSystems == 0)
            OnParticleSystemEnd?.Invoke();
    }
}
