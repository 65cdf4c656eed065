namespace Tidecall.Game.BattleActions;

/// <summary>Lets the particle systems of its own object run out, and tells when the last of them has.</summary>
public sealed class ParticleSystemTutor : Component
{
    private readonly List<(ParticleSystem System, bool WasLooping)> stateHistory = [];
    private readonly Action<ParticleSystem> onStopped;
    private BattleActionAsset.Use toRelease;
    private int expectedSystems;

    public ParticleSystemTutor() => onStopped = OnStopped;

    public event Action? OnParticleSystemEnd;

    /// <summary>Returns the instance to its pool at the next end, unless it has gone back before.</summary>
    public void ReleaseAtEnd() => toRelease = Object.Require<BattleActionAsset>().PresentUse;

    protected override void OnEnabled()
    {
        for (var i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is not ParticleSystem { IsDestroyed: false } system)
                continue;

            stateHistory.Add((system, system.IsLooping));
            system.IsLooping = false;
            system.Stopped += onStopped;
        }

        expectedSystems = stateHistory.Count;
    }

    protected override void OnDisabled()
    {
        foreach (var (system, wasLooping) in stateHistory)
        {
            system.IsLooping = wasLooping;
            system.Stopped -= onStopped;
        }

        stateHistory.Clear();
    }

    private void OnStopped(ParticleSystem system)
    {
        if (--expectedSystems != 0)
            return;

        var use = toRelease;
        OnParticleSystemEnd?.Invoke();
        use.Release();
    }
}
