/*
 * Wander runs each frame and steers the boat along one path at a time. When a path is completed, a
 * random pause of 2 to 4 seconds begins, and its end picks the next target; closing in on another
 * boat picks one at once. Foam and jets are separate from this and follow the speed given to
 * ChangeFoamTrailSize.
 */
namespace Tidecall.Game.World;

// How a boat wanders inside the fleet's box, and what its speed does to the water.
public sealed partial class Boat
{
    public const float MinimumDistanceBetweenBoats = 4.2f;

    private const float SecondsPerMetre = 2;

    private static readonly Vector3 BoxMin = new(-6, 0, -12), BoxMax = new(6, 0, 8);

    private Tween<Vector3>? pathTween;
    /// <summary>
    /// Below 0 no pause is running. The subtraction that ends a pause normally leaves the timer
    /// there, so it does not fire again before the next path is done.
    /// </summary>
    private float timerNextTargetPosition = -1, lastClosestDistance = 999;
    private bool canPickNextTargetPosition = true, currentlyInQuickBattle;

    public SceneObject FoamMesh { get; init; } = null!;

    public Vector3 FoamTrailSizeIdle { get; init; } = new(0.24342154f, 0.24786451f, 0.20068115f);

    public Vector3 FoamTrailSizeMoving { get; init; } = new(0.41621378f, 0.3511525f, 0.2843073f);

    public Vector3 FoamTrailSizeQuickBattle { get; init; } = new(0.41621378f, 0.3511525f, 0.2843073f);

    public SceneObject[] JetSceneObjects { get; init; } = [];

    public ParticleSystem[] JetParticleSystems { get; init; } = [];

    /// <summary>Switched on again, the boat picks a target in the next frame.</summary>
    public void SetCanPickNextTargetPosition(bool canPick)
    {
        // Only the change from off to on resets the timer, so a repeated true leaves a running
        // path or pause alone.
        if (canPick && !canPickNextTargetPosition)
            timerNextTargetPosition = 0;
        canPickNextTargetPosition = canPick;
    }

    public void PickNextTargetPosition()
    {
        var destination = new Vector3(Rng.Range(BoxMin.X, BoxMax.X), 0, Rng.Range(BoxMin.Z, BoxMax.Z));
        // Time grows with distance, so long and short paths have the same mean speed: 5 metres
        // take 10 seconds.
        MoveBoat(destination, SecondsPerMetre * Vector3.Distance(Object.LocalPosition, destination));
    }

    /// <param name="destination">In the fleet's space.</param>
    public void MoveBoat(Vector3 destination, float duration)
    {
        // Where there is no tween yet, or Restart gives null, a new one is made, which needs its
        // ease and completion handler set again.
        if (pathTween?.Restart(destination, duration) is not null)
            return;

        pathTween = Object.TweenLocalPosition(destination, duration);
        pathTween.SetEase(Ease.InOutSine).OnComplete(() => timerNextTargetPosition = Rng.Range(2f, 4f));
    }

    public void StopBoat() => pathTween?.Kill();

    /// <summary>-1 when there is no other boat.</summary>
    public float GetClosestDistanceToAnotherBoat()
    {
        var closest = float.PositiveInfinity;
        foreach (var other in player.ListAllBoats)
        {
            if (other != this)
                closest = MathF.Min(closest, Vector3.Distance(other.Object.Position, Object.Position));
        }

        return float.IsFinite(closest) ? closest : -1;
    }

    /// <param name="percentage">The world's speed over the normal speed. Above 1 the jets burn.</param>
    public void ChangeFoamTrailSize(float percentage)
    {
        var isQuick = percentage > 1;
        if (isQuick && !currentlyInQuickBattle)
            LightJets().Forget();
        else if (!isQuick && currentlyInQuickBattle)
            SwitchJets(false);
        currentlyInQuickBattle = isQuick;

        // Above 1 the share runs from normal to quick speed: if quick is 3 times normal, 1.5 gives
        // 0.5 / 2 = 0.25.
        var share =
            Math.Clamp(isQuick ? (percentage - 1) / (worldManager.QuickBattleSpeed / worldManager.NormalSpeed - 1) : percentage, 0, 1);
        var (from, to) = isQuick ? (FoamTrailSizeMoving, FoamTrailSizeQuickBattle) : (FoamTrailSizeIdle, FoamTrailSizeMoving);
        // The share is smoothed, so 0.25 becomes about 0.16. Both ranges meet at the moving size
        // when the percentage is 1, so the foam does not jump there.
        FoamMesh.LocalScale = Vector3.Lerp(from, to, share * share * (3 - 2 * share));
    }

    private void Wander()
    {
        if (!canPickNextTargetPosition)
            return;

        if (timerNextTargetPosition >= 0 && (timerNextTargetPosition -= Clock.DeltaTime) <= 0)
            PickNextTargetPosition();

        var distance = GetClosestDistanceToAnotherBoat();
        // Only a shrinking gap counts; boats that are close but already parting keep their paths.
        if (distance < MinimumDistanceBetweenBoats && distance < lastClosestDistance)
            PickNextTargetPosition();
        lastClosestDistance = distance;
    }

    private async Task LightJets()
    {
        await Wait.Seconds(Rng.Value, cancellationToken());
        // The quick battle may have ended during the random wait. Its jets were switched off then,
        // and lighting them now would leave them burning.
        if (!currentlyInQuickBattle)
            return;

        var duration = Rng.Range(0.9f, 1.1f);
        foreach (var system in JetParticleSystems)
            system.Duration = duration;
        SwitchJets(true);
    }

    private void SwitchJets(bool on)
    {
        foreach (var jet in JetSceneObjects)
            jet.Active = on;
    }
}
