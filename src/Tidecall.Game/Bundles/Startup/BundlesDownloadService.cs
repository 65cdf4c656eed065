using Tidecall.Game.App;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Tutorial;

namespace Tidecall.Game.Bundles;

/// <summary>
/// Declares the bundles that the configuration names, and fetches them region by region: the player's own, and in the
/// background the next. What the whole game needs comes with the first.
/// </summary>
public sealed class BundlesDownloadService(
    Model model, IMessageHub messageHub, TeamService teamService, TutorialsBundleService tutorials, SetTutorialsList setTutorialsList)
    : IInitializable, ITickable, IDisposable, IMessageReceiver<Message.State.MainPlotStageChanged>
{
    private static readonly string[] GroupsOfFirstRegion = [BundleGroups.BattleActions, BundleGroups.Icons];

    private readonly Dictionary<string, AssetBundlesManager> allBundlesWithManagers = [];
    private readonly OrderedDictionary<string, HashSet<string>> bundlesIdsPerRegion = [];

    // Made downloadable, and kept until all of them have arrived.
    private readonly Dictionary<AssetBundleState, AssetBundlesManager> tracked = [];

    public bool HasBeenDeclaredUpon { get; private set; }

    /// <summary>Something that is awaited keeps failing, or its group has no manifest.</summary>
    public bool HasFailedDownloads =>
        tracked.Any(entry => IsAwaited(entry.Key) && (entry.Key.StoringErrors.HasConsecutiveErrors || IsStranded(entry.Value)));

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed)
    {
        UpdateBundlesDownloadability(model.StagesById.GetValueOrDefault(teamService.TeamState?.StageId ?? ""));
        return MessageAction.Ignored;
    }

    public void Tick()
    {
        if (tracked.Count > 0 && GetDownloadProgress(null) >= 1)
            tracked.Clear();
    }

    public void DeclareBundles()
    {
        if (HasBeenDeclaredUpon)
            return;

        AssetBundleHelper.DeclareAllBundles(model);
        HasBeenDeclaredUpon = true;
        foreach (var manager in AssetBundlesControl.GetAllManagers())
        {
            foreach (var name in manager.GetDeclaredBundles().Where(name => !allBundlesWithManagers.TryAdd(name, manager)))
                PlatformLog.Error($"KEY {name} ALREADY ADDED");
        }

        BuildRegionLists();
        if (model.StagesSorted is [var first, ..])
            UpdateBundlesDownloadability(first);
        else
            MakeDownloadable(GlobalBundles(), isForLater: false);
    }

    public void UpdateBundlesDownloadability(StageEntry? stage)
    {
        if (stage is null)
            return;

        var regions = model.GetAll<RegionEntry>().ToList();
        var next = regions.ElementAtOrDefault(regions.IndexOf(stage.Region) + 1);
        foreach (var (regionId, names) in bundlesIdsPerRegion.Where(list => list.Key == stage.Region.Id || list.Key == next?.Id))
            MakeDownloadable(names, isForLater: regionId != stage.Region.Id);
    }

    /// <summary>Gives what has been given up a new chance.</summary>
    public void RetryFailedDownloads()
    {
        foreach (var (state, manager) in tracked.Where(entry => entry.Key.StoringErrors.IsCompromised && IsAwaited(entry.Key)))
            manager.SetBundleAsDownloadable(state.BundleName, true);
        foreach (var manager in tracked.Values.Distinct().Where(IsStranded))
        {
            manager.RequestUpdateManifest();
            manager.RequestLoadGroup();
        }
    }

    /// <summary>
    /// How many bundles of a layer, or of all, are being fetched, and their mean progress; 1 when there are none. One that the
    /// content host does not list will never come, and does not count.
    /// </summary>
    public (float Percentage, int Count) GetDownloadInfo(PriorityLayer? layer)
    {
        var (sum, count) = (0.0, 0);
        foreach (var (state, manager) in tracked)
        {
            if (!state.IsUnlisted && (layer is null || state.Priority.Layer == layer))
                (sum, count) = (sum + manager.GetBundleDownloadProgress(state.BundleName), count + 1);
        }

        return (count == 0 ? 1 : (float)(sum / count), count);
    }

    public float GetDownloadProgress(PriorityLayer? layer) => GetDownloadInfo(layer).Percentage;

    public int GetDownloadCount(PriorityLayer? layer) => GetDownloadInfo(layer).Count;

    public async Task LoadTutorial(CancellationToken token)
    {
        var entry = new BundleEntry(model.Settings.TutorialAssetBundle, model.Settings.TutorialAssetName);
        setTutorialsList(await new BundleLoader<TutorialsList>(tutorials).LoadBundle(entry, token));
    }

    private static bool IsAwaited(AssetBundleState state) => state is { IsUnlisted: false, StoringState: not StoringState.InCache };

    private static bool IsStranded(AssetBundlesManager manager) => !manager.IsReady && !manager.IsWorking;

    private void BuildRegionLists()
    {
        foreach (var stages in model.GetAll<StageEntry>().GroupBy(stage => stage.Region))
        {
            var names = bundlesIdsPerRegion[stages.Key.Id] = [];
            stages.Key.RetrieveBundleNames(names);
            foreach (var stage in stages)
                stage.RetrieveBundleNames(names);
        }

        bundlesIdsPerRegion.Values.FirstOrDefault()?.UnionWith(GlobalBundles());
    }

    private IEnumerable<string> GlobalBundles() =>
    [
        .. model.GetAll<CharacterClassAssetsEntry>().SelectMany(hero => new[] { hero.AssetBundle, hero.RideAssetBundle }),
        .. model.GetAll<CharacterClassCardEntry>().Select(card => card.AssetBundle),
        .. model.GetAll<BaseItemEntry>().Select(item => item.AssetBundle),
        .. model.GetAll<ShopOfferEntry>().Select(offer => offer.AssetBundle),
        .. GroupsOfFirstRegion.SelectMany(group => AssetBundlesControl.GetManager(group)?.GetDeclaredBundles() ?? []),
        model.Settings.TutorialAssetBundle,
        EntityBundleData.Fallback.AssetBundle,
    ];

    private void MakeDownloadable(IEnumerable<string> names, bool isForLater)
    {
        foreach (var name in names.Where(name => !string.IsNullOrWhiteSpace(name)).Select(name => name.Trim()))
        {
            if (!allBundlesWithManagers.TryGetValue(name, out var manager))
            {
                PlatformLog.Warning($"No group has declared the bundle '{name}'.");
                continue;
            }

            if (isForLater)
                manager.SetBundlePriority(name, PriorityLayer.Low);
            manager.SetBundleAsDownloadable(name, true);
            tracked[manager.GetBundleState(name)!] = manager;
        }
    }
}
