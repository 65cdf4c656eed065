/*
 * Keeps the scene's picture of a battle in step with the simulation. Two lists of wrappers,
 * players and enemies, are the shared state, and nearly every helper here runs over them.
 * Subclasses supply the spot, fill the player list and decide when to place, subscribe, start, end
 * and clear. Since the helpers reach entities only through the lists, health bars and
 * subscriptions must be undone before ClearWrappers.
 */
using Tidecall.Battle;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>Shows a battle in the scene, with one wrapper for each entity of the simulation.</summary>
public abstract class BattleControllerBase : Component
{
    [Inject] private readonly GetBoatingScopeCancellationToken cancellationToken = null!;
    [Inject] private readonly Model model = null!;

    public FishingSpot FishingSpot { get; init; } = null!;

    public abstract FishingSpotBase CurrentFishingSpot { get; }

    public StartBattleInfo? CurrentBattle { get; protected set; }

    /// <summary>
    /// The spot's own Z in the world, not a distance measured from the player.
    /// </summary>
    public float DistanceToFishingSpot => CurrentFishingSpot.Object.Position.Z;

    public bool IsBattleSpotActive => CurrentFishingSpot.Object.ActiveInHierarchy;

    [Inject] protected Player Player { get; private set; } = null!;
    [Inject] protected ITimeProvider TimeProvider { get; private set; } = null!;
    [Inject] protected IMessageHub MessageHub { get; private set; } = null!;
    [Inject] protected WorldManager WorldManager { get; private set; } = null!;
    [Inject] protected IBattleManager BattleManager { get; private set; } = null!;
    [Inject] protected BattleActionManager BattleActionManager { get; private set; } = null!;
    [Inject] protected IResolver ObjectResolver { get; private set; } = null!;

    /// <summary>
    /// Asked for anew at each read, so it follows the scope that cancellationToken reports at that
    /// moment.
    /// </summary>
    protected CancellationToken Token => cancellationToken();

    protected Vector3 FishingSpotInitialPosition { get; private set; }

    protected List<EntityWrapper> PlayerWrappers { get; } = [];
    protected List<EntityWrapper> EnemyWrappers { get; } = [];

    /// <summary>The players first.</summary>
    protected List<EntityWrapper> AllWrappers => [.. PlayerWrappers, .. EnemyWrappers];

    public abstract Task SetupBattleSpot(StartBattleInfo battle);

    public abstract void ResetBattleSpot();

    /// <summary>Stops what the scene shows. The battle service is not told.</summary>
    public abstract Task ForceStopBattle();

    /// <summary>
    /// With the spot at Z 30, a distance of 30 or 35 is close and 25 is not. An inactive spot is
    /// never close.
    /// </summary>
    public bool IsCloseToFishingSpot(float distance) => IsBattleSpotActive && distance >= DistanceToFishingSpot;

    /// <summary>
    /// Players are searched first, and an id without a wrapper gives null.
    /// </summary>
    public SceneObject? GetEntityForID(string? entityID) => (Find(PlayerWrappers, entityID) ?? Find(EnemyWrappers, entityID))?.SceneNode;

    /// <summary>
    /// Compares the scene object itself, so a child of a fighter's object isn't recognised and
    /// gives null.
    /// </summary>
    public string? GetEntityIDForEntity(SceneObject entity) => AllWrappers.Find(wrapper => wrapper.SceneNode == entity)?.EntityID;

    /// <summary>
    /// Remembered before PlaceSpot can move the spot. An override must call this one, or the origin
    /// stays at zero.
    /// </summary>
    protected override void OnCreated() => FishingSpotInitialPosition = FishingSpot.Object.Position;

    protected override void OnUpdate()
    {
        // Goes over the lists themselves, sparing a new AllWrappers list every frame. List.ForEach
        // throws if its list changes meanwhile, so an update must not add or clear wrappers.
        PlayerWrappers.ForEach(static wrapper => wrapper.Update());
        EnemyWrappers.ForEach(static wrapper => wrapper.Update());
    }

    protected override void OnDestroyed() => DisableHealthBars();

    /// <summary>
    /// Measured from the first position, not the present one, so repeated calls don't add up: from
    /// Z 10, a distance of 40 gives 50 each time. The origin is FishingSpot's, even if the current
    /// spot is another.
    /// </summary>
    protected void PlaceSpot(float distance) => CurrentFishingSpot.Object.Position = FishingSpotInitialPosition + Vector3.UnitZ * distance;

    protected void PositionForCombat(List<EntityWrapper> wrappers)
    {
        // CurrentBattle must be set by now. A start 3 seconds ahead gives 3, and one already past
        // gives 0, so late wrappers get no negative time.
        var timeToCombat = (float)Math.Max(0, (CurrentBattle!.MetaData.StartDateTime - TimeProvider.GetTime()).TotalSeconds);
        foreach (var wrapper in wrappers)
            wrapper.PrepareForCombat(BattleManager.GetEntityPosition(wrapper.EntityID), timeToCombat);
    }

    protected void CreateEnemyWrappers(bool skipIntros, bool bossIntro)
    {
        // Reads the battle from the spot and not from CurrentBattle, so the spot must have been
        // given its battle and enemies first.
        var battle = CurrentFishingSpot.BattleInfo!.MetaData;
        var stage = model.GetNearestStage(battle.StageId).StageNumber;
        // Adds to the list without emptying it. Call ClearWrappers before a second battle, or
        // enemies get two wrappers.
        foreach (var (id, enemy) in CurrentFishingSpot.Enemies)
        {
            // The level comes from the enemy's stats entry, chosen by its model, whether the
            // battle has a boss, and the stage number. MobsModels must know each id on the spot.
            var level = DataConstructorHelper.GetEnemyStatsEntry(model, battle.MobsModels[id], battle.IsWithBoss, stage).Level;
            // Level and intro flags are set before Inject, and only then does the wrapper enter
            // the list.
            EnemyWrappers.Add(new EnemyWrapper(enemy, id) { SkipIntro = skipIntros, HasBossIntro = bossIntro, Level = level }
                .Inject(ObjectResolver));
        }
    }

    /// <summary>
    /// AllWrappers is a fresh copy, so a wrapper's reaction may change the two lists without
    /// breaking this loop.
    /// </summary>
    protected void StartCombat() => AllWrappers.ForEach(wrapper => wrapper.StartCombat());

    protected void EndCombat() => AllWrappers.ForEach(wrapper => wrapper.EndCombat());

    protected void SubscribeEntityListeners() => AllWrappers.ForEach(BattleManager.SubscribeEntityObserver);

    /// <summary>
    /// Must see the same wrappers that were subscribed; any removed from the lists before would
    /// stay subscribed.
    /// </summary>
    protected void UnsubscribeEntityListeners() => AllWrappers.ForEach(BattleManager.UnsubscribeEntityObserver);

    protected void EnableHealthBars(bool forceShowPlayer, bool forceShowEnemy)
    {
        // The two flags let one side's bars be forced into view while the other side's are not.
        PlayerWrappers.ForEach(wrapper => wrapper.ShowHealthBar(forceShowPlayer));
        EnemyWrappers.ForEach(wrapper => wrapper.ShowHealthBar(forceShowEnemy));
    }

    protected void DisableHealthBars() => AllWrappers.ForEach(wrapper => wrapper.HideHealthBar());

    /// <summary>
    /// Only forgets the wrappers; it neither hides their bars nor unsubscribes them.
    /// </summary>
    protected void ClearWrappers()
    {
        PlayerWrappers.Clear();
        EnemyWrappers.Clear();
    }

    private static EntityWrapper? Find(List<EntityWrapper> wrappers, string? entityID)
    {
        foreach (var wrapper in wrappers)
        {
            if (wrapper.EntityID == entityID)
                return wrapper;
        }

        return null;
    }
}
