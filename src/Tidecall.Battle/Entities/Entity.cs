/*
 * Runs one combatant. Each tick advances its statuses and movement, chooses a focus when there is
 * none alive, and otherwise lets the skills act once the entity stands in range. Damage, heals and
 * new statuses go first as pooled events to the entity's own handlers, which may change or consume
 * them; then the state changes, and after that the battle's message hub is told. Skills and
 * actions learn of the owner and the focus through the parameter set, so it has to be kept in step
 * with Focus.
 */
namespace Tidecall.Battle;

public readonly record struct DamageDescriptor(
    Entity? Attacker, int Damage = 0, int CriticalHitDamage = 0, int BlockedDamage = 0,
    bool IsHit = false, bool IsCriticalHit = false, bool IsBlocked = false, DamageType DamageType = DamageType.NoType);

/// <summary>One combatant.</summary>
public sealed class Entity : ObservableContainer<IEntityObserver>
{
    public const string FrenzyBuildupAction = "Frenzy_Self";

    /// <summary>
    /// Keyed by property name, because Set passes on the name of its caller: an observable property
    /// without an entry here fails on its first write with an observer present. The order lets a
    /// new observer hear MaxHP before HP and MaxEnergy before Energy.
    /// </summary>
    private static readonly OrderedDictionary<string, Action<ObservableContainer<IEntityObserver>, IEntityObserver>> Callbacks = new()
    {
        [nameof(Position)] = Tell<IEntityPositionObserver>((entity, observer) => observer.OnPositionChanged(entity.Position)),
        [nameof(MaxHP)] = Tell<IEntityHealthObserver>((entity, observer) => observer.OnMaxHPModified(entity.MaxHP)),
        [nameof(HP)] = Tell<IEntityHealthObserver>((entity, observer) => observer.OnHPModified(entity.HP)),
        [nameof(FocusPosition)] = Tell<IEntityFocusObserver>((entity, observer) => observer.OnFocusPositionChanged(entity.FocusPosition)),
        [nameof(SkillIndex)] = Tell<IEntityEnergyObserver>((entity, observer) => observer.OnSkillIndexChanged(entity.SkillIndex)),
        [nameof(MaxEnergy)] = Tell<IEntityEnergyObserver>((entity, observer) => observer.OnMaxEnergyModified(entity.MaxEnergy)),
        [nameof(Energy)] = Tell<IEntityEnergyObserver>((entity, observer) => observer.OnEnergyModified(entity.Energy)),
    };

    private readonly BattleContext battleContext;
    private readonly IFocusBehaviour[] listFocusBehaviours;
    private readonly IMoveBehaviour moveBehaviour;
    private readonly ParameterSet parameterSet = new();
    private readonly List<Status> statuses;
    private readonly HandlerHub handlerHub;
    private readonly ActionBase? frenzyBuildup;

    public Entity(BattleContext battleContext, Team team, EntityData data)
    {
        this.battleContext = battleContext;
        statuses = Pool.NewList<Status>();
        handlerHub = new HandlerHub(Pool);
        Team = team;
        ID = data.ID;
        SlotType = data.SlotType;
        Archetype = data.Archetype;
        Size = data.Size;
        StatManager = new StatManager(data.StatData, Pool);
        SkillIndex = -1;
        // The controller gets this entity half built: HP is still 0 and there are no behaviours
        // yet. It shares the parameter set, so what is set below reaches it too.
        SkillsController = new SkillsController(this, battleContext, parameterSet, data);
        HP = MaxHP = StatManager.GetStatValue(StatType.Health);

        var json = battleContext.JsonSettings;
        // A text that yields no behaviour becomes FocusOnClosest, so the list keeps the length and
        // order of the data.
        listFocusBehaviours =
            [.. data.ListFocusBehaviours.Select(text => json.TryDeserialize<IFocusBehaviour>(text) ?? new FocusOnClosest())];
        moveBehaviour = json.TryDeserialize<IMoveBehaviour>(data.MoveBehaviourJSON) ?? new StaticMove();
        moveBehaviour.SetOwner(this);
        parameterSet.Set(BuiltInParameters.Owner, this);
        parameterSet.Set(BuiltInParameters.Self, this);

        if (SlotType != SlotType.Boss)
            return;
        // Cloned only after Owner and Self are in the set, so that the copy has them.
        frenzyBuildup = battleContext.ActionManager.GetAction(FrenzyBuildupAction, parameterSet.Clone(Pool), setupParameters: true);
        frenzyBuildup?.TryExecute(FrenzyBuildupAction);
    }

    public Vector2d Position { get; set => Set(out field, value); }
    public int MaxHP { get; set => Set(out field, value); }
    /// <summary>
    /// The setter doesn't limit the value; DealDamage keeps it from falling below 0 and Heal from
    /// rising above MaxHP.
    /// </summary>
    public int HP { get; set => Set(out field, value); }
    public Vector2d FocusPosition { get; set => Set(out field, value); }

    /// <summary>The place of the next special skill in the rotation; -1 without any.</summary>
    public int SkillIndex { get; set => Set(out field, value); }

    /// <summary>The energy that the next special skill needs.</summary>
    public int MaxEnergy { get; set => Set(out field, value); }

    public int Energy { get; set => Set(out field, value); }

    public string ID { get; }
    public Team Team { get; }
    /// <summary>
    /// Null until a tick has chosen one. It is kept until it dies, even if another enemy comes
    /// closer.
    /// </summary>
    public Entity? Focus { get; private set; }
    public SlotType SlotType { get; }
    public ClassArchetype Archetype { get; }
    public double Size { get; }
    public StatManager StatManager { get; }
    public SkillsController SkillsController { get; }

    /// <summary>
    /// The cast prevents integer division: 30 of 120 gives 0.25 instead of 0.
    /// </summary>
    public double HPRatio => (double)HP / MaxHP;
    public Team OpponentTeam => Team.OpponentTeam;
    public IReadOnlyList<Status> Statuses => statuses;
    public bool IsDead => HP < 1;

    protected override OrderedDictionary<string, Action<ObservableContainer<IEntityObserver>, IEntityObserver>> Observables => Callbacks;

    private BattlePool Pool => battleContext.Pool;

    /// <summary>
    /// Death is tested only after statuses and movement: a status may kill the entity in this very
    /// tick, and finished statuses of a dead one still have to be removed.
    /// </summary>
    public void Tick(double dt)
    {
        TickStatuses(dt);
        moveBehaviour.Update(dt);
        if (IsDead)
            return;

        // Set tells observers even of an equal value, so the position is written only when the
        // focus has moved.
        if (Focus is not null && (Focus.Position - FocusPosition).LengthSquared > 0)
            FocusPosition = Focus.Position;
        if (frenzyBuildup is { Finished: false })
            frenzyBuildup.TryTick(dt, FrenzyBuildupAction);

        // Choosing takes up the whole tick, so the first attack on a new focus comes in a later
        // one. Focus is set before UpdateMovement, which can then go by the new choice.
        if (Focus is null || Focus.IsDead)
        {
            Focus = ChooseFocus();
            parameterSet.Set(BuiltInParameters.Focus, Focus);
            moveBehaviour.UpdateMovement();
            return;
        }

        if (moveBehaviour.IsMoving())
            return;
        if (moveBehaviour.IsInRange())
            SkillsController.Tick(dt);
        else
            moveBehaviour.UpdateMovement();
    }

    /// <summary>
    /// A consumed blow ends here without a message. Otherwise HP falls by what the handlers left of
    /// the damage, at most to 0: 30 HP and a damage of 45 give 0. A blow on a dead entity leaves HP
    /// alone but is still published.
    /// </summary>
    public void DealDamage(DamageDescriptor descriptor)
    {
        var blow = Pool.New<DamageDealtEvent>();
        blow.Attacker = descriptor.Attacker;
        blow.Defender = this;
        blow.Damage = descriptor.Damage;
        blow.CriticalHitDamage = descriptor.CriticalHitDamage;
        blow.BlockedDamage = descriptor.BlockedDamage;
        blow.IsHit = descriptor.IsHit;
        blow.IsCriticalHit = descriptor.IsCriticalHit;
        blow.IsBlocked = descriptor.IsBlocked;
        blow.DamageType = descriptor.DamageType;
        if (!PassesHandlers(blow))
            return;

        if (!IsDead)
            HP = Math.Max(HP - blow.Damage, 0);
        // ForEach throws if the list changes under it, so Cancel must not add or remove statuses
        // of this entity. TickStatuses takes the finished ones out later.
        if (IsDead)
            statuses.ForEach(status => status.Cancel());
        // Published last, so that DefenderHP already shows the HP after the blow.
        battleContext.MessageHub.PublishMessage(blow);
    }

    public void Heal(int amount)
    {
        if (IsDead)
        {
            battleContext.LogError("Attempted to heal a dead character!");
            return;
        }

        var heal = Pool.New<HealEvent>();
        (heal.HealAmount, heal.Target) = (amount, this);
        if (!PassesHandlers(heal))
            return;

        // With 90 of 100 HP a heal of 25 ends at 100, while the message still says 25.
        HP = Math.Min(HP + heal.HealAmount, MaxHP);
        battleContext.MessageHub.PublishMessage(heal);
    }

    /// <summary>
    /// A status with the ID of a present one is first offered to that one. If OnMerge accepts it,
    /// the new status is neither started nor listed; if not, both run side by side, but no second
    /// start is published. Statuses without an ID never merge.
    /// </summary>
    public void AddStatus(Status status)
    {
        var started = Pool.New<StatusStartedEvent>();
        started.Status = status;
        if (!PassesHandlers(started))
            return;

        var namesake = string.IsNullOrEmpty(status.ID) ? null : FindStatus(status.ID);
        if (namesake is not null && namesake.OnMerge(status))
            return;

        status.Start(this, battleContext);
        statuses.Add(status);
        if (namesake is null)
            battleContext.MessageHub.PublishMessage(started);
    }

    public void RemoveStatus(Status status)
    {
        if (status.IsFinished)
            return;

        var cancelled = Pool.New<StatusCancelledEvent>();
        cancelled.Status = status;
        handlerHub.PublishMessage(cancelled);
        // A handler keeps the status from being cancelled by putting another one, or none, into
        // the event.
        if (cancelled.Status != status)
            return;

        status.Cancel();
        battleContext.MessageHub.PublishMessage(cancelled);
    }

    public ModifierToken? AddHandler(EntityHandlerBase? handler) => handler is null ? null : handlerHub.Subscribe(handler);

    /// <summary>Appends them to the list.</summary>
    public void GetEnemiesAlive(List<Entity> alive)
    {
        foreach (var enemy in OpponentTeam.Entities)
        {
            if (!enemy.IsDead)
                alive.Add(enemy);
        }
    }

    public override string ToString() => ID;

    /// <summary>
    /// Fits a typed callback to the common signature and skips observers that don't implement
    /// TObserver. The cast holds because only entities use this table.
    /// </summary>
    private static Action<ObservableContainer<IEntityObserver>, IEntityObserver> Tell<TObserver>(Action<Entity, TObserver> callback) =>
        (entity, observer) =>
        {
            if (observer is TObserver interested)
                callback((Entity)entity, interested);
        };

    private Status? FindStatus(string id)
    {
        foreach (var status in statuses)
        {
            if (status.ID == id)
                return status;
        }

        return null;
    }

    /// <summary>
    /// The hub looks for receivers of T, which is inferred from the caller's variable, so pass the
    /// event as its concrete class and not as an interface.
    /// </summary>
    private bool PassesHandlers<T>(T message) where T : IConsumableEvent
    {
        handlerHub.PublishMessage(message);
        return !message.Consumed;
    }

    private void TickStatuses(double dt)
    {
        // A status that one of these adds waits for the next pass.
        for (int i = 0, count = statuses.Count; i < count; i++)
            statuses[i].Tick(dt);

        // Count is read anew each time because OnRemove may add statuses. Stepping back after a
        // removal keeps the next one from being skipped: once index 2 is gone, the former 3 stands
        // there.
        for (var i = 0; i < statuses.Count; i++)
        {
            var status = statuses[i];
            if (!status.IsFinished)
                continue;

            // Out of the list first, so that a receiver or OnRemove that adds a status of the same
            // ID doesn't meet this one. Release waits until both are through with it.
            statuses.RemoveAt(i--);
            var ended = Pool.New<StatusEndedEvent>();
            ended.Status = status;
            battleContext.MessageHub.PublishMessage(ended);
            status.OnRemove();
            status.Release();
        }
    }

    /// <summary>
    /// Both lists can go back at once as long as no behaviour keeps them. ChooseAmong swaps only
    /// its own variables, so each is returned exactly once.
    /// </summary>
    private Entity? ChooseFocus()
    {
        var (candidates, kept) = (Pool.NewList<Entity>(), Pool.NewList<Entity>());
        GetEnemiesAlive(candidates);
        var focus = ChooseAmong(candidates, kept);
        Pool.Return(kept);
        Pool.Return(candidates);
        return focus;
    }

    /// <summary>
    /// Each behaviour narrows what the one before it left: of five enemies the first may keep two,
    /// and the second chooses between those. One that keeps nobody is passed over, and the next
    /// sees the same candidates. If several remain at the end the result is null, and the next tick
    /// tries again.
    /// </summary>
    private Entity? ChooseAmong(List<Entity> candidates, List<Entity> kept)
    {
        if (candidates.Count <= 1)
            return candidates.FirstOrDefault();

        foreach (var behaviour in listFocusBehaviours)
        {
            kept.Clear();
            behaviour.Filter(this, candidates, kept);
            // An entity that blocks the way to the chosen one becomes the focus in its place.
            if (kept is [var chosen])
                return FocusUtils.GetBlockingEntity(this, moveBehaviour.GetAttackDistance(), chosen) ?? chosen;
            if (kept.Count > 1)
                (candidates, kept) = (kept, candidates);
        }

        return null;
    }
}
