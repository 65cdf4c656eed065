/*
 * Keeps one stack of on/off values for each mechanic and announces changes on the message hub.
 * OnReady subscribes to the stacks, ties many of them to unlock conditions from the settings, and
 * lets BlockingTutorial hold some of them off. Each condition becomes a trigger, which says when
 * to look, and a prerequisite, which says what holds; a PrerequisiteChangeEvent joins the two and
 * writes the result at priority 0. Dispose ends these connections and silences the announcements.
 */
using System.Diagnostics.CodeAnalysis;
using Tidecall.Game.Conditions;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>The game's feature gates. An unlock condition sets a mechanic at priority 0; anyone may lay a value over that.</summary>
public sealed class MechanicsAvailabilityService(StateServiceContext context, GetCharacterStateStatsTracker getTracker, IResolver resolver)
    : BaseStateService(context), IDisposable
{
    /// <summary>
    /// Priority 1 carries the false of a blocking tutorial and 2 the true that suspends it, so a
    /// suspension covers the tutorial's value without removing it. IsTeaching looks for priority 2
    /// on BackButton, which must therefore stay in HeldByTutorials.
    /// </summary>
    private const int BlockingTutorialPriority = 1, SuspendedTutorialPriority = 2;

    private readonly List<PrerequisiteChangeEvent> connections = [];
    /// <summary>
    /// Keyed by the entry object itself, so two entries with equal contents get separate
    /// prerequisites.
    /// </summary>
    private readonly Dictionary<AvailabilityConditionEntry, IPrerequisite> cachedPrerequisites = new(ReferenceEqualityComparer.Instance);
    private bool disposed;

    /// <summary>On while the world is ready.</summary>
    public ValueStack<bool> Game { get; } = new(false);
    public ValueStack<bool> Notifications { get; } = new(true);
    public ValueStack<bool> BlockingTutorial { get; } = new(false);
    public ValueStack<bool> ChallengeBoss { get; } = new(true);
    public ValueStack<bool> QuickBattle { get; } = new(true);
    public ValueStack<bool> Team { get; } = new(true);
    public ValueStack<bool> Inventory { get; } = new(true);
    public ValueStack<bool> Map { get; } = new(true);
    public ValueStack<bool> DamageFeedback { get; } = new(true);
    public ValueStack<bool> CharacterPage { get; } = new(true);
    public ValueStack<bool> Enhance { get; } = new(true);
    public ValueStack<bool> QuickEquip { get; } = new(true);
    public ValueStack<bool> QuickEnhance { get; } = new(true);
    public ValueStack<bool> AutoSmelt { get; } = new(true);
    public ValueStack<bool> DailyGoals { get; } = new(false);
    public ValueStack<bool> BackButton { get; } = new(true);
    public ValueStack<bool> InventoryScreenUpdate { get; } = new(true);
    public ValueStack<bool> ShopPage { get; } = new(true);
    public ValueStack<bool> NoItemsFlow { get; } = new(true);
    public ValueStack<bool> Skills { get; } = new(true);
    public ValueStack<bool> Settings { get; } = new(true);
    public ValueStack<bool> TeamChangesInProgress { get; } = new(false);
    public ValueStack<bool> LeaveTeam { get; } = new(true);
    public ValueStack<bool> JoinTeam { get; } = new(true);
    public ValueStack<bool> InviteToTeam { get; } = new(true);

    /// <summary>A tutorial has the player's attention.</summary>
    public bool IsTeaching => BlockingTutorial.Value && !BackButton.Values.ContainsKey(SuspendedTutorialPriority);

    /// <summary>
    /// OnReady and SuspendBlockingTutorial both use this set, so that a suspension covers just what
    /// a tutorial holds.
    /// </summary>
    private ValueStack<bool>[] HeldByTutorials => [Notifications, BackButton, InventoryScreenUpdate];

    /// <summary>
    /// Built by reflection on first use. The indexer is itself a property of this type, hence the
    /// check for index parameters. A new public ValueStack&lt;bool&gt; property joins the lookup
    /// and the change messages without further work.
    /// </summary>
    private Dictionary<string, ValueStack<bool>> ByName => field ??= GetType().GetProperties()
        .Where(property => property.PropertyType == typeof(ValueStack<bool>) && property.GetIndexParameters() is [])
        .ToDictionary(property => property.Name, property => (ValueStack<bool>)property.GetValue(this)!);

    public ValueStack<bool> this[string name] =>
        ByName.GetValueOrDefault(name) ?? throw new KeyNotFoundException($"There is no mechanic '{name}'");

    public override void OnReady()
    {
        base.OnReady();
        // Subscribing comes before the conditions are connected, so that changes from their first
        // results are announced too.
        foreach (var mechanic in ByName.Values)
            mechanic.OnValueChanged += mechanic == Game ? HandleGameChanged : HandleChanged;

        var settings = Model.Settings;
        Connect(settings.ChallengeUnlockCondition, ChallengeBoss);
        Connect(settings.QuickBattleUnlockCondition, QuickBattle);
        Connect(settings.TeamUnlockCondition, Team);
        Connect(settings.InventoryUnlockCondition, Inventory);
        Connect(settings.MapProgressionUnlockCondition, Map);
        Connect(settings.CharacterPageUnlockCondition, CharacterPage);
        Connect(settings.EnhanceUnlockCondition, Enhance);
        Connect(settings.QuickEquipUnlockCondition, QuickEquip);
        Connect(settings.QuickEnhanceUnlockCondition, QuickEnhance);
        Connect(settings.AutoSmeltUnlockCondition, AutoSmelt);
        Connect(settings.DailyGoalsUnlockCondition, DailyGoals);
        Connect(settings.ShopPageUnlockCondition, ShopPage);
        Connect(settings.NoItemsFlowUnlockCondition, NoItemsFlow);
        Connect(settings.SkillsUnlockCondition, Skills);
        Connect(settings.SettingsUnlockCondition, Settings);
        Connect(settings.TeamManagementFullUnlockCondition, LeaveTeam);
        Connect(settings.TeamManagementFullUnlockCondition, JoinTeam);
        Connect(settings.TeamManagementFullUnlockCondition, InviteToTeam);

        // Passes false as the value and the tutorial's own flag as the condition for holding it.
        foreach (var mechanic in HeldByTutorials)
            mechanic.ConnectTo(BlockingTutorial, _ => false, isBlocking => isBlocking, BlockingTutorialPriority);
    }

    public void Dispose()
    {
        connections.ForEach(connection => connection.Dispose());
        connections.Clear();
        // The handlers stay subscribed to the stacks, so this flag is what keeps later changes
        // quiet.
        disposed = true;
    }

    /// <summary>Gives back what a blocking tutorial holds, for as long as it can't go on. No other tutorial begins meanwhile.</summary>
    public IDisposable SuspendBlockingTutorial()
    {
        // ToList runs the query now; left lazy, it would set nothing until the callback. The
        // caller must dispose the result to end the suspension.
        var entries = HeldByTutorials.Select(mechanic => mechanic.ScopedSetValue(true, SuspendedTutorialPriority)).ToList();
        return new DisposeCallback(() => entries.ForEach(entry => entry.Dispose()));
    }

    /// <summary>
    /// Each call makes a new event whose trigger is already enabled, so the caller must start it
    /// and later dispose it.
    /// </summary>
    public PrerequisiteChangeEvent ParseAvailabilityCondition(AvailabilityConditionEntry entry) =>
        new(GetTrigger(entry), GetPrerequisite(entry));

    /// <summary>Fires whenever the condition may have changed.</summary>
    public IConditionalTrigger GetTrigger(AvailabilityConditionEntry entry)
    {
        var triggers = new List<IConditionalTrigger>();
        // Level, stage and gear count are all read from the same tracker, so one trigger serves
        // any mix of them.
        if (IsUsed(entry.CharacterLevel) || IsUsed(entry.CurrentStage) || IsUsed(entry.GearsCount))
            triggers.Add(new CharacterStateStatsChangeTrigger().Inject(resolver));
        // No checkpoint is named here; the prerequisite does the matching.
        if (IsUsed(entry.TutorialStepFinished))
            triggers.Add(new TutorialCheckpointSavedTrigger(checkpointId: null).Inject(resolver));
        return new WhenAnyTrigger(triggers);
    }

    /// <summary>A condition without parts always holds.</summary>
    public IPrerequisite GetPrerequisite(AvailabilityConditionEntry entry)
    {
        if (cachedPrerequisites.TryGetValue(entry, out var cached))
            return cached;
        var parts = new List<IPrerequisite>();
        // The tracker is fetched at each evaluation, not when the prerequisite is built, because
        // the cached prerequisite may be asked many times.
        Add(entry.CharacterLevel, level => level.Evaluate(getTracker().CharacterLevel));
        Add(entry.CurrentStage, stage => stage.Evaluate(getTracker().MainPlotStage));
        Add(entry.GearsCount, gear => gear.Evaluate(getTracker().GearCount));
        // HasCharacter is tested first, so without a character this part is false and Character
        // isn't read.
        Add(entry.TutorialStepFinished, step => HasCharacter && Character.CompletedTutorialCheckpoints.Contains(step.Operand));
        return cachedPrerequisites[entry] = parts.Count == 0 ? new EmptyPrerequisite() : new WhenAllPrerequisites(parts);

        void Add(ConditionExpression? part, Func<ConditionExpression, bool> holds)
        {
            // An unused part adds nothing and can't block: an entry with a level and an empty gear
            // count depends on the level alone.
            if (IsUsed(part))
                parts.Add(new CustomFunctionPrerequisite(() => holds(part)));
        }
    }

    private static bool IsUsed([NotNullWhen(true)] ConditionExpression? part) => part is { IsEmpty: false };

    private void Connect(AvailabilityConditionEntry? condition, ValueStack<bool> mechanic)
    {
        // Without a condition the mechanic keeps the value it was created with: Team stays on and
        // DailyGoals off.
        if (condition is null)
            return;

        var connection = ParseAvailabilityCondition(condition);
        // The callback must be set before Start, which evaluates at once; set later, it would miss
        // the first result. The list keeps the connection for Dispose.
        connections.Add(connection.SetOnChangedCallback((_, holds) => mechanic.SetValue(holds, 0, makeDefault: true)).Start());
    }

    private void HandleChanged(bool value)
    {
        if (!disposed)
            MessageHub.PublishMessage(new Message.State.MechanicsAvailabilityChange());
    }

    private void HandleGameChanged(bool value)
    {
        HandleChanged(value);
        // Game is read again after the first message, so GameReady goes out only if it is on at
        // this point.
        if (Game.Value)
            MessageHub.PublishMessage(new Message.Ui.GameReady());
    }
}
