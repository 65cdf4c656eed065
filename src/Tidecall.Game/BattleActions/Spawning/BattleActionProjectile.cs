namespace Tidecall.Game.BattleActions;

/// <param name="PositionCurve">The share of the way over the share of the time; linear if there is none.</param>
/// <param name="WaitForFX">Whether it stays at its destination until its particles are gone.</param>
/// <param name="Carrier">The destination moves with it, if there is one.</param>
public readonly record struct ProjectileParams(
    float TravelTime, Curve? PositionCurve, Vector3 Destination, bool WaitForFX, SceneObject? Carrier = null);

/// <summary>Flies its instance to its destination and then returns it to the pool.</summary>
public sealed class BattleActionProjectile : Component
{
    private ProjectileParams? parameters;
    private Vector3 startPosition, carrierPosition;
    private float time;

    public void StartProjectile(ProjectileParams flight)
    {
        (parameters, startPosition, time) = (flight, Object.Position, 0);
        carrierPosition = flight.Carrier?.Position ?? default;
        Object.LookAt(flight.Destination);
        Enabled = true;
        if (!flight.WaitForFX)
            return;

        // The tutor of an earlier flight would end the looping before the arrival.
        Object.Get<ParticleSystemTutor>()?.Enabled = false;
        Object.Require<ParticleSystem>().Play();
    }

    protected override void OnUpdate()
    {
        if (parameters is not { } flight)
        {
            Enabled = false;
            return;
        }

        time += Clock.DeltaTime;
        var share = time >= flight.TravelTime ? 1 : time / flight.TravelTime;
        var way = Math.Clamp(flight.PositionCurve?.Evaluate(share) ?? share, 0, 1);
        var drift = flight.Carrier.Exists() ? flight.Carrier.Position - carrierPosition : default;
        Object.Position = Vector3.Lerp(startPosition, flight.Destination + drift, way);
        if (share == 1)
            Arrive(flight.WaitForFX);
    }

    protected override void OnDisabled() => parameters = null;

    private void Arrive(bool waitForFX)
    {
        Enabled = false;
        var asset = Object.Require<BattleActionAsset>();
        if (!waitForFX || !Object.Require<ParticleSystem>().IsPlaying)
        {
            asset.ReleaseAsset();
            return;
        }

        var tutor = Object.GetOrAdd<ParticleSystemTutor>();
        tutor.Enabled = true;
        tutor.ReleaseAtEnd();
    }
}
