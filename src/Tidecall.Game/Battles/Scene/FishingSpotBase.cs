using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>The place in the moving world where a battle is fought. It holds the battle's enemies.</summary>
public abstract class FishingSpotBase : Component
{
    private readonly OrderedDictionary<string, EnemyController> enemies = [];

    [Inject] private readonly WorldManager worldManager = null!;
    [Inject] private readonly IResolver di = null!;
    [Inject] private readonly SettingsLoader settingsLoader = null!;

    /// <summary>By entity id, in the order of the battle's data.</summary>
    public IReadOnlyDictionary<string, EnemyController> Enemies => enemies;

    /// <summary>The first among them.</summary>
    public EnemyController? Boss { get; private set; }

    public StartBattleInfo? BattleInfo { get; private set; }

    // A spot is set up while it is still switched off, which is before it is created.
    private QueuePool<EnemyController> Pool => field ??= MakePool(settingsLoader.GetSettings<EnemyPoolSettings>()!);

    /// <summary>Ends when every model is loaded.</summary>
    public async Task Setup(StartBattleInfo battle)
    {
        ResetEnemies();
        BattleInfo = battle;

        var loads = new List<Task>();
        foreach (var entity in battle.Data.EnemyTeamData.Entities)
        {
            var model = battle.MetaData.MobsModels[entity.ID];
            var enemy = enemies[entity.ID] = Pool.GetItem();
            loads.Add(enemy.Setup(model));
        }

        Boss = enemies.Values.FirstOrDefault(enemy => enemy.IsBoss);
        await Task.WhenAll(loads);
    }

    public void ResetEnemies()
    {
        foreach (var enemy in enemies.Values)
        {
            enemy.ResetEnemy();
            Pool.FreeItem(enemy);
        }

        enemies.Clear();
        Boss = null;
    }

    protected override void OnEnabled() => worldManager.RegisterMovableObject(Object);

    protected override void OnDisabled() => worldManager.UnregisterMovableObject(Object);

    private QueuePool<EnemyController> MakePool(EnemyPoolSettings settings) => new(
        () => settings.Template.Copy(Object, di, beforeWaking: enemy => enemy.Active = false),
        settings.PoolSize,
        disposeItemFunction: enemy => enemy.Object.Destroy(),
        freeItemFunction: enemy => enemy.Object.Active = false,
        activateItemFunction: enemy => (enemy.Object.LocalRotation, enemy.Object.Active) = (Rotations.Euler(0, 180, 0), true));
}
