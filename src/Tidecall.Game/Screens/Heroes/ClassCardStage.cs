/*
 * Builds the two heroes and the ride of a class card from their bundles and moves them between the
 * poses of the carousel and of full screen. Populate fills the stage and Clear empties it, and the
 * next Populate needs that. EnterFullScreen starts the move to the ride, Show then names the hero
 * who stays, and LeaveFullScreen leads back. The field shown tells the two modes apart: while it
 * is null, the figures may be frozen and no attack starts by itself.
 */
using Tidecall.Game.Bundles;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>
/// The 3D part of a class card. In the carousel both heroes stand frozen in their attack before the ride; in full screen one of
/// them is alive on it. The ride then floats at the origin of the stage.
/// </summary>
public sealed class ClassCardStage : Component
{
    /// <summary>
    /// Heroes are held in the attack state and the ride in the idle one. The same names also serve
    /// as triggers, so a hero's animator must know both.
    /// </summary>
    private const string Attack = "Attack", Idle = "Idle";
    /// <summary>
    /// In seconds.
    /// </summary>
    private const float LongestSlowMotion = 1.5f;
    private const int PlainSetup = -1, SwapSetup = 0;

    /// <summary>
    /// The default gender comes first and stands in the front container, the other second and in
    /// the back one. LeaveFullScreen relies on this order.
    /// </summary>
    private readonly List<(Gender Gender, Figure Figure)> heroes = [];
    private ClassCardBundleData cardData = null!;
    private Figure? ride, shown;
    /// <summary>
    /// Where the hero sits, measured from the ride before its scale and rotation.
    /// </summary>
    private Vector3 seat;
    private float timeSinceAttack;

    public Camera Camera { get; init; } = null!;

    /// <summary>They recede while the card is out of focus.</summary>
    public SceneObject FrontDepth { get; init; } = null!;

    public SceneObject BackDepth { get; init; } = null!;

    public float InitialContentPosition { get; init; } = 2.05f;

    public Curve EaseFrontCurve { get; init; } = Curve.Linear();

    public Curve EaseBackCurve { get; init; } = Curve.Linear();

    /// <summary>What a drag turns in full screen.</summary>
    public SceneObject[] CharacterRotationContainers { get; init; } = [];

    public SceneObject FrontCharacterContainer { get; init; } = null!;

    public SceneObject BackCharacterContainer { get; init; } = null!;

    public SceneObject RideContainer { get; init; } = null!;

    /// <summary>
    /// Where the second hero leaves to, growing smaller until nothing is left: the picture ends where a wide window doesn't.
    /// </summary>
    public Vector3 BackFullscreenPosition { get; init; }

    public SpriteRenderer FogSprite { get; init; } = null!;

    public Animator IdleAnimator { get; init; } = null!;

    public TimelinePlayer GenderSwapDirector { get; init; } = null!;

    public Ease SlowMoEase { get; init; } = Ease.OutCubic;

    public float AutoAttackAnimationTimer { get; init; } = 10;

    /// <summary>
    /// The seat is scaled and turned like the ride, then added to its position. A ride at (0, 0, 3)
    /// with scale 2 and no rotation puts a hero with seat (0, 1, 0) at (0, 2, 3).
    /// </summary>
    private ClassCardBundleData.TransformMarker OnRide => new()
    {
        Position = cardData.RideFullscreenMarker.Position
            + cardData.RideFullscreenMarker.Rotation.Turn(seat * cardData.RideFullscreenMarker.Scale),
        Rotation = cardData.RideFullscreenMarker.Rotation,
        Scale = cardData.RideFullscreenMarker.Scale,
    };

    private ClassCardBundleData.TransformMarker Gone => new() { Position = BackFullscreenPosition, Scale = Vector3.Zero };

    public void Populate(ClassType type, Gender defaultGender, CharacterCreationPreloaderService assets)
    {
        cardData = assets.GetClassCardBundleData(type);
        FogSprite.Color = cardData.FogColor;
        var rideData = assets.GetRideBundleData(type);
        (ride, seat) = (new Figure(rideData, RideContainer, Idle, cardData.NormalizedRideFramePose), rideData.CharacterContainerOffset);

        var other = Enum.GetValues<Gender>().First(gender => gender != defaultGender);
        AddHero(defaultGender, FrontCharacterContainer, cardData.NormalizedFrontFramePose);
        AddHero(other, BackCharacterContainer, cardData.NormalizedBackFramePose);
        PoseForCard(duration: 0);
        // On a disabled stage the freezing is left to OnEnabled.
        if (IsActiveAndEnabled)
            Freeze();

        void AddHero(Gender gender, SceneObject container, float pose) =>
            heroes.Add((gender, new Figure(assets.GetCharacterBundleData(type, gender), container, Attack, pose)));
    }

    public void Clear()
    {
        // The containers outlive the models, so their running moves must end here or they would
        // disturb the next card's poses. The list is cleared afterwards because Figures reads it
        // while the loop runs.
        foreach (var figure in Figures())
        {
            Tween.KillAllOf(figure.Container);
            figure.Model.Destroy();
        }

        heroes.Clear();
        (ride, shown, Camera.SetupIndex) = (null, null, PlainSetup);
    }

    public void SetFocus(float focus)
    {
        // The curves turn focus into a share of the way to the front. At a share of 0.5 the
        // default depth of 2.05 becomes 1.025, and at 1 it is 0.
        FrontDepth.LocalPosition = Vector3.UnitZ * float.Lerp(InitialContentPosition, 0, EaseFrontCurve.Evaluate(focus));
        BackDepth.LocalPosition = Vector3.UnitZ * float.Lerp(InitialContentPosition, 0, EaseBackCurve.Evaluate(focus));
    }

    public void EnterFullScreen(float duration)
    {
        IdleAnimator.SetTrigger("Fullscreen");
        Move(FrontCharacterContainer, OnRide, duration);
        Move(RideContainer, cardData.RideFullscreenMarker, duration);
        // The second hero is gone in half the time, before the others have arrived.
        Move(BackCharacterContainer, Gone, duration / 2);
        foreach (var figure in Figures())
            figure.Thaw();
    }

    /// <summary>Leaves only this hero, who attacks by itself now and then.</summary>
    public void Show(Gender chosen)
    {
        // Places are set at once and for both heroes, since after a change of gender the one who
        // was gone has to be on the ride, at full size, and the other away.
        foreach (var (gender, figure) in heroes)
        {
            figure.Model.Active = gender == chosen;
            Move(figure.Container, gender == chosen ? OnRide : Gone, duration: 0);
            if (gender == chosen)
                (shown, timeSinceAttack) = (figure, 0);
        }
    }

    public void LeaveFullScreen(float duration)
    {
        // Ends the attacks that OnUpdate starts, before the figures are held for their poses.
        shown = null;
        IdleAnimator.SetTrigger("Card");
        PoseForCard(duration);
        // The front hero plays from the beginning of the attack, the second from halfway to its
        // pose, so the two don't move in step.
        heroes[0].Figure.SlowMotion(from: 0, SlowMoEase);
        heroes[1].Figure.SlowMotion(from: 0.5f, SlowMoEase);
        ride!.SlowMotion(from: 0, SlowMoEase);
    }

    /// <summary>The heroes change places in the middle of a blurred spin.</summary>
    public async Task ChangeGender(Gender gender, CancellationToken token)
    {
        Camera.SetupIndex = SwapSetup;
        GenderSwapDirector.Play();
        // Half of the spin hides the exchange. The test for a director that no longer plays keeps
        // this from waiting for a time that won't come.
        await Wait.Until(() => !GenderSwapDirector.IsPlaying || GenderSwapDirector.Time >= GenderSwapDirector.Duration / 2, token);
        Show(gender);
        shown?.Animator?.SetTrigger(Idle);
        await Wait.While(() => GenderSwapDirector.IsPlaying, token);
        // Clear sets the plain setup too, which covers a spin that is cut short by the card's
        // reset.
        Camera.SetupIndex = PlainSetup;
    }

    public void PlayAttackAnimation()
    {
        // An attack asked for by the player also restarts the count, so the next automatic one is
        // a full interval away.
        timeSinceAttack = 0;
        shown?.Animator?.SetTrigger(Attack);
    }

    // Animators forget their state when they are switched off, and those below come on after this component.
    protected override void OnEnabled() => FreezeSoon().Forget();

    protected override void OnUpdate()
    {
        // Time is added only while a hero is shown, as the first test cuts off the second.
        if (shown != null && (timeSinceAttack += Clock.DeltaTime) >= AutoAttackAnimationTimer)
            PlayAttackAnimation();
    }

    private static void Move(SceneObject container, ClassCardBundleData.TransformMarker marker, float duration)
    {
        // A new move replaces the old one. Otherwise both would pull the container to different
        // places.
        Tween.KillAllOf(container);
        if (duration <= 0)
        {
            (container.LocalPosition, container.LocalRotation, container.LocalScale) = (marker.Position, marker.Rotation, marker.Scale);
            return;
        }

        container.TweenLocalPosition(marker.Position, duration);
        container.TweenLocalRotation(marker.Rotation, duration);
        container.TweenScale(marker.Scale, duration);
    }

    /// <summary>
    /// Read lazily from the list, and without the ride while there is none, so an empty stage gives
    /// an empty sequence.
    /// </summary>
    private IEnumerable<Figure> Figures() => heroes.Select(hero => hero.Figure).Append(ride).OfType<Figure>();

    private void PoseForCard(float duration)
    {
        Move(FrontCharacterContainer, cardData.FrontMarker, duration);
        Move(BackCharacterContainer, cardData.BackMarker, duration);
        Move(RideContainer, cardData.RideMarker, duration);
    }

    private async Task FreezeSoon()
    {
        await Wait.For(Phase.LateWaits, DestroyToken);
        // The card may have gone to full screen during the wait, and its living hero must not be
        // stopped.
        if (shown == null)
            Freeze();
    }

    private void Freeze()
    {
        foreach (var figure in Figures())
            figure.Freeze();
    }

    /// <summary>A model with the moment of one of its animations at which it poses for the card.</summary>
    private sealed class Figure
    {
        private readonly string state;
        /// <summary>
        /// A normalised time within the state, not seconds.
        /// </summary>
        private readonly float pose;

        public Figure(EntityBundleData entity, SceneObject container, string state, float pose)
        {
            (Container, this.state, this.pose) = (container, state, pose);
            Model = entity.EntityTemplate.Copy(container);
            Model.SetLayerOfTree(container.Layer);
            Animator = Model.Get<Animator>();
        }

        public SceneObject Container { get; }

        public SceneObject Model { get; }

        /// <summary>
        /// Null for a model without one; such a figure is moved and shown but not animated.
        /// </summary>
        public Animator? Animator { get; }

        public void Freeze() => Hold(pose);

        public void Thaw()
        {
            // The slow motion goes first, as its next step would set the speed back to 0.
            Tween.KillAllOf(Model);
            Animator?.Speed = 1;
        }

        /// <param name="from">A share of the way to the pose.</param>
        public void SlowMotion(float from, Ease ease)
        {
            // Show may have switched this model off in full screen.
            Model.Active = true;
            Hold(from * pose);
            // Lasts as long as the animation needs from its start to the pose, up to the limit. A
            // length of 2 seconds and a pose of 0.4 give 0.8 seconds, a length of 5 would give 2
            // and is cut to 1.5. A later start doesn't shorten it, so that figure moves more
            // slowly.
            if (Animator?.GetCurrentState().Length is { } length)
                Tween.Between(Model, from * pose, pose, Math.Min(LongestSlowMotion, length * pose), Hold).SetEase(ease);
        }

        private void Hold(float normalizedTime)
        {
            // With the speed at 0 the animator doesn't advance by itself; the picture changes only
            // when this is called with another time.
            Animator?.Speed = 0;
            Animator?.Play(state, 0, normalizedTime);
        }
    }
}
