/*
 * Setup replaces the character and ride models with those of a team member, loading both at the
 * same time. The two meet through a constraint: the character's container follows the seat of the
 * ride. The fleet's state drives the animations, by an event that the boat listens to only while
 * enabled. Each frame it also wanders and draws in waiting coins one by one.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.World;

/// <summary>One member of the team on the ride of their class.</summary>
public sealed partial class Boat : Component, IBundleRequestor
{
    private const string SailingTrigger = "Surfing", CycleOffset = "SurfingCycleOffset";

    [Inject] private readonly Player player = null!;
    [Inject] private readonly WorldManager worldManager = null!;
    [Inject] private readonly IVoyage voyage = null!;
    [Inject] private readonly Model model = null!;
    [Inject] private readonly IResolver resolver = null!;
    [Inject] private readonly GetBoatingScopeCancellationToken cancellationToken = null!;

    private Animator? rideAnimator;
    private float currentDelayMagnetize;
    /// <summary>
    /// Goes up with each call of Setup, so that a load can tell whether it still belongs to the
    /// latest one.
    /// </summary>
    private int setups;

    public SceneObject CharacterContainer { get; init; } = null!;

    public SceneObject RideContainer { get; init; } = null!;

    /// <summary>The marker over the player's own boat.</summary>
    public SceneObject PlayerPointer { get; init; } = null!;

    public SceneObject CharacterBloom { get; init; } = null!;

    public ParticleSystemHolder GrabbedCoinsPS { get; init; } = null!;

    public TimelinePlayer StatUpgradeTimeline { get; init; } = null!;

    /// <summary>The pause between two coins that are drawn in.</summary>
    public float DefaultDelayMagnetize { get; init; }

    /// <summary>Degrees a second while fighting.</summary>
    public float RotationSpeedDEG { get; init; } = 5;

    /// <summary>Degrees a second on the way back to <see cref="InitialRotation"/>.</summary>
    public float ResumeBoatingRotationSpeed { get; init; } = 25;

    public Quaternion InitialRotation => Quaternion.Identity;

    public Vector3 InitialLocalPosition { get; private set; }

    public TeamMemberSummary? TeamMemberSummary { get; private set; }

    public SceneObject? CharacterRoot { get; private set; }

    public SceneObject? RideRoot { get; private set; }

    /// <summary>The character's.</summary>
    public Animator? Animator { get; private set; }

    /// <summary>
    /// DrawInCoins takes a coin out when it marks it, so each entry is handled once.
    /// </summary>
    public List<Coin> ListCoinsWantToMagnetize { get; } = [];

    /// <summary>Without a member the boat is switched off. A model that can't be had is logged and left out.</summary>
    public async Task Setup(TeamMemberSummary? teamMemberBrief)
    {
        var token = cancellationToken();
        TeamMemberSummary = teamMemberBrief;
        setups++;
        // The old models go before the new ones load, so the boat is bare in between and stays so
        // if a load fails.
        CharacterRoot?.Destroy();
        RideRoot?.Destroy();
        (CharacterRoot, RideRoot, Animator, rideAnimator) = (null, null, null, null);
        SwitchJets(false);
        Object.Active = teamMemberBrief is not null;

        if (teamMemberBrief is not null)
            await Task.WhenAll(Place(teamMemberBrief, isRide: false, token), Place(teamMemberBrief, isRide: true, token));
        await Wait.NextFrame(token);
        // The new animators have missed the last change of state, so it is applied again once both
        // loads are done. One that is still null is skipped.
        UpdateAnimation(player.CurrentState);
    }

    public void OnPlayerStateChanged(Player.State state) => UpdateAnimation(state);

    public void UpdateAnimation(Player.State state)
    {
        if (state == Player.State.Fighting)
        {
            // Killing the path is not enough: with picking still allowed, Wander could start a new
            // one in a later frame.
            Tween.KillAllOf(Object);
            canPickNextTargetPosition = false;
        }
        else if (state == Player.State.Sailing)
        {
            // A random offset keeps the crew from moving in step. It is set before the trigger, so
            // that it is there when the animation starts.
            Animator?.SetFloat(CycleOffset, Rng.Value);
            Animator?.SetTrigger(SailingTrigger);
            rideAnimator?.SetTrigger(SailingTrigger);
        }
    }

    /// <summary>Starts the burst anew for every coin.</summary>
    public void PlayGrabbedCoinPS()
    {
        // Off first, because the holder ignores a switch to the state it is already in.
        GrabbedCoinsPS.Play(false);
        GrabbedCoinsPS.Play(true);
    }

    protected override void OnCreated()
    {
        // Read before the first path is started, which moves the boat away from here.
        InitialLocalPosition = Object.LocalPosition;
        ChangeFoamTrailSize(1);
        PickNextTargetPosition();
    }

    protected override void OnEnabled()
    {
        // Changes of state during the time it was disabled did not reach the boat, so it catches
        // up before listening again.
        UpdateAnimation(player.CurrentState);
        player.OnCurrentStateChanged += OnPlayerStateChanged;
    }

    protected override void OnUpdate()
    {
        Wander();
        DrawInCoins();
    }

    protected override void OnDisabled() => player.OnCurrentStateChanged -= OnPlayerStateChanged;

    protected override void OnDestroyed()
    {
        Tween.KillAllOf(Object);
        // Assets are loaded with this boat as requestor, so it gives them back under the same
        // name.
        voyage.Entities.FreeAllLoadedAssets(this);
    }

    private async Task Place(TeamMemberSummary member, bool isRide, CancellationToken token)
    {
        var setup = setups;
        // Each model fails by itself: the error is logged and the other can still appear. A
        // cancellation is let through to Setup.
        try
        {
            var assets = member.ClassType(model).GetClassAssets(member.Gender, model);
            var (bundle, name) = isRide ? (assets.RideAssetBundle, assets.RideAssetName) : (assets.AssetBundle, assets.AssetName);
            var data = await voyage.Entities.WaitForLoadedAsset(this, bundle, name, token);
            // A later Setup has cleared the boat during the wait. If this load began in setup 3
            // and the count is now 4, its model would stand beside the new one.
            if (setup != setups)
                return;

            var template = data?.EntityTemplate ?? throw new InvalidOperationException($"The model '{bundle}/{name}' could not be loaded.");
            var instance = resolver.InstantiateTemplate(template, isRide ? RideContainer : CharacterContainer);
            if (isRide)
                Saddle(instance);
            else
                (CharacterRoot, Animator) = (instance, instance.GetBelow<Animator>());
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            PlatformLog.Exception(failure, this);
        }
    }

    private void Saddle(SceneObject ride)
    {
        (RideRoot, rideAnimator) = (ride, ride.GetBelow<Animator>());
        // RideRoot is already set here, so a ride without a seat stays on the boat after Place
        // logs the error, and the next Setup can still destroy it.
        var seat = ride.GetBelow<CharacterOffset>()?.CharacterPosition
            ?? throw new InvalidOperationException($"The ride {ride} has no seat.");
        PlatformLog.Info($"characterPosition:{seat.Name}", this);
        // The container follows, not the character, so it does not matter which model arrives
        // first. It outlasts the models, hence the constraint is reused if it is already there.
        CharacterContainer.GetOrAdd<PositionConstraint>().Follow(seat);
    }

    private void DrawInCoins()
    {
        // The pause also runs down while no coin waits, so a coin that comes after a quiet spell
        // is drawn in at once.
        if (currentDelayMagnetize > 0)
            currentDelayMagnetize -= Clock.DeltaTime;
        if (ListCoinsWantToMagnetize.Count == 0 || currentDelayMagnetize > 0)
            return;

        // At most one coin is taken a frame, at random, even when the pause is 0.
        var index = Rng.Range(0, ListCoinsWantToMagnetize.Count);
        ListCoinsWantToMagnetize[index].Magnetized = true;
        ListCoinsWantToMagnetize.RemoveAt(index);
        currentDelayMagnetize = DefaultDelayMagnetize;
    }
}
