using System.Diagnostics;
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Shell;

namespace Tidecall.Game.World;

/// <summary>
/// Turns one environment into an endless strip of pooled tiles. The world moves them; this adds and takes them at the ends.
/// </summary>
public sealed class EnvironmentHandler(
    IBundleService<EnvironmentBundleData> bundleService, EnvironmentEntry data, EnvironmentHandler.Settings settings,
    WaterController waterController)
    : IBundleRequestor, IDisposable
{
    private const int MostPooledTiles = 100;

    private readonly Dictionary<string, QueuePool<Tile>> poolDictionary = [];
    private List<Tile> templates = [];
    private SceneObject? tileParent;
    private int tileIndex;

    public EnvironmentBundleData? BundleData { get; private set; }

    public EnvironmentEntry Data => data;

    /// <summary>The region that it is shown for. Others may share it.</summary>
    public RegionEntry? Region { get; init; }

    /// <summary>It had to do without its scenery.</summary>
    public bool IsOpenSea { get; private set; }

    public Tile? LastTile { get; private set; }

    /// <summary>Oldest first.</summary>
    public Queue<Tile> AllTiles { get; } = [];

    public async Task LoadAssetBundles(CancellationToken token)
    {
        BundleData = await bundleService.WaitForLoadedAsset(this, data, token)
            ?? throw new InvalidOperationException($"The environment '{data.AssetBundle}/{data.AssetName}' could not be loaded.");
        await bundleService.WaitForLoadedBundle(this, data.SceneBundle, token);
    }

    /// <summary>For when the bundles can't be had: water without scenery.</summary>
    public void FallBackToOpenSea() => (IsOpenSea, BundleData) = (true, new EnvironmentBundleData());

    /// <summary>Fills the strip one tile a frame.</summary>
    public async Task InitializeEnvironment(bool loadScene, SceneObject tileContainer, CancellationToken token)
    {
        var environment = BundleData ?? throw new InvalidOperationException("The environment's bundles are not loaded.");
        if (loadScene && environment.EnvironmentScene.Length > 0)
            await LoadScene(environment.EnvironmentScene, token);
        if (token.IsCancellationRequested)
            return;

        RegisterTilesParent(tileContainer);
        ApplyLook();
        templates = environment.AvailableTiles.FindAll(template => template is { Length: > 0 });
        if (templates.Count == 0 || templates.Count < environment.AvailableTiles.Count)
            PlatformLog.Warning(
                $"The environment '{data.AssetName}' has {templates.Count} usable tiles of {environment.AvailableTiles.Count}.");

        while (templates.Count > 0 && !token.IsCancellationRequested && !(LastTile?.Object.Position.Z >= settings.SpawnZ))
        {
            SpawnTile();
            await Wait.NextFrame(token);
        }
    }

    /// <summary>Gives the water its material and the cameras their far plane.</summary>
    public void ApplyLook()
    {
        if (BundleData is null)
            return;

        waterController.InitializeWater(BundleData);
        Env.Di.TryResolve<CameraManager>()?.SetFarPlane(BundleData.FarPlane);
    }

    public void RegisterTilesParent(SceneObject parent) => tileParent = parent;

    /// <summary>Appends at most one tile and releases at most one.</summary>
    public void Update()
    {
        if (LastTile is not null && FarEndOf(LastTile) < settings.SpawnZ)
            SpawnTile();
        if (AllTiles.TryPeek(out var oldest) && FarEndOf(oldest) < settings.DespawnZ)
            DequeueTile();
    }

    public void SpawnTile()
    {
        var place = AllTiles.Count > 0 ? LastTile!.Object.Position + Vector3.UnitZ * LastTile.Length : (Vector3?)null;
        var tile = SpawnNextTile().Object;
        tile.Position = place ?? tile.Position + Vector3.UnitZ * settings.DespawnZ;
    }

    public Tile SpawnNextTile()
    {
        LastTile = GetPool(GetNextTileTemplate()).GetItem();
        AllTiles.Enqueue(LastTile);
        return LastTile;
    }

    public Tile GetNextTileTemplate()
    {
        var inSequence = BundleData?.TileSpawnMode == EnvironmentBundleData.SpawnMode.Sequence;
        var template = templates[inSequence ? tileIndex % templates.Count : Rng.Range(0, templates.Count)];
        tileIndex++;
        return template;
    }

    public QueuePool<Tile> GetPool(Tile template) =>
        poolDictionary.TryGetValue(template.Object.Name, out var pool) ? pool : poolDictionary[template.Object.Name] = MakePool(template);

    public void DequeueTile()
    {
        var tile = AllTiles.Dequeue();
        poolDictionary[tile.Object.Name].FreeItem(tile);
    }

    public void RemoveTile() => DequeueTile();

    /// <summary>The tiles go even if the wait for the scene fails or is cancelled.</summary>
    public async Task UnloadEnvironment(bool unloadScene, CancellationToken token)
    {
        try
        {
            if (unloadScene)
                await UnloadScene().Shared(token);
        }
        finally
        {
            Dispose();
        }
    }

    /// <summary>Also one that is still on its way.</summary>
    public Task UnloadScene() =>
        BundleData is { EnvironmentScene: { Length: > 0 } name } ? Scenes.Unload(name) : Task.CompletedTask;

    public void UnloadAssetBundles()
    {
        BundleData = null;
        bundleService.FreeAllLoadedAssets(this);
    }

    public void Dispose()
    {
        foreach (var pool in poolDictionary.Values)
            pool.Dispose();
        poolDictionary.Clear();
        AllTiles.Clear();
        LastTile = null;
    }

    private static float FarEndOf(Tile tile) => tile.Object.Position.Z + tile.Length;

    /// <summary>A scene that fails to load costs its sky, not the voyage.</summary>
    private static async Task LoadScene(string name, CancellationToken token)
    {
        try
        {
            await Scenes.Add(name).Shared(token);
            Scenes.Active = Scenes.Get(name) ?? Scenes.Active;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            PlatformLog.Exception(failure);
        }
    }

    // Only a new tile is worth a line: one from the pool takes no time, and sailing makes no garbage.
    private Tile MakeTile(Tile template)
    {
        var start = Stopwatch.GetTimestamp();
        var tile = template.Copy(tileParent);
        PlatformLog.Info($"Tile Enable {tile.Object.Name}: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0}");
        return tile;
    }

    private QueuePool<Tile> MakePool(Tile template) => new(
        () => MakeTile(template),
        startPoolSize: 1,
        MostPooledTiles,
        disposeItemFunction: tile =>
        {
            settings.UnregisterTile?.Invoke(tile);
            tile.Object.Destroy();
        },
        freeItemFunction: tile =>
        {
            tile.Object.Active = false;
            settings.UnregisterTile?.Invoke(tile);
        },
        activateItemFunction: tile =>
        {
            tile.Object.Active = true;
            settings.RegisterTile?.Invoke(tile);
        });

    public sealed class Settings : IData
    {
        /// <summary>Tiles reach at least this far ahead.</summary>
        public float SpawnZ { get; init; } = 1000;

        /// <summary>A tile goes when its far end is behind this.</summary>
        public float DespawnZ { get; init; } = -30;

        public Action<Tile>? RegisterTile { get; set; }

        public Action<Tile>? UnregisterTile { get; set; }
    }
}
