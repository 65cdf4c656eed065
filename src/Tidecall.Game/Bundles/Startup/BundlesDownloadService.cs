/*
 * Decides which bundles are fetched and when, and keeps trying until they are there.
 * DeclareBundles must run first: it fills the map from bundle names to managers and the lists per
 * region, on which UpdateBundlesDownloadability relies whenever the main plot stage changes. What
 * has been made downloadable goes into tracked, from which the progress, the trouble and the
 * retries are worked out. Tick watches that collection, starts retries and empties it once nothing
 * is awaited.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Bundles;

/// <summary>
/// Declares the bundles that the configuration names, and fetches them region by region: the player's own, and in the
/// background the next. What the whole game needs comes with the first.
/// </summary>
public sealed class BundlesDownloadService(
    Model model, IMessageHub messageHub, TeamService teamService, TutorialsBundleService tutorials, SetTutorialsList setTutorialsList)
    : IInitializable, ITickable, IDisposable, IMessageReceiver<Message.State.MainPlotStageChanged>
{
    private const float FirstPause = 3, LongestPause = 24;

    private static readonly string[] GroupsOfFirstRegion = [BundleGroups.BattleActions, BundleGroups.Icons];

    /// <summary>
    /// A bundle name stands for one manager here, so names must be unique across groups.
    /// </summary>
    private readonly Dictionary<string, AssetBundlesManager> allBundlesWithManagers = [];
    /// <summary>
    /// The order matters: BuildRegionLists adds what the whole game needs to the first list.
    /// </summary>
    private readonly OrderedDictionary<string, HashSet<string>> bundlesIdsPerRegion = [];

    // Made downloadable, and kept until all of them have arrived.
    private readonly Dictionary<AssetBundleState, AssetBundlesManager> tracked = [];

    private float pause = FirstPause;
    private double nextRetry;
    private int awaited, retries;
    private bool hasMoved, hasTutorials, wasHostInTrouble;

    public bool HasBeenDeclaredUpon { get; private set; }

    /// <summary>Why something that is awaited does not come. It stands until that has arrived.</summary>
    public DownloadError Trouble => tracked.Where(entry => IsAwaited(entry.Key))
        .Select(entry => entry.Value.IsReady ? entry.Key.DownloadTrouble : entry.Value.ManifestTrouble)
        .FirstOrDefault(trouble => trouble != DownloadError.None, DownloadError.None);

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed)
    {
        // Without a team state the lookup uses an empty id; a stage that isn't found gives null
        // and changes nothing.
        UpdateBundlesDownloadability(model.StagesById.GetValueOrDefault(teamService.TeamState?.StageId ?? ""));
        return MessageAction.Ignored;
    }

    public void Tick()
    {
        var count = 0;
        foreach (var state in tracked.Keys)
            count += IsAwaited(state) ? 1 : 0;

        // Any change of the count, up or down, counts as movement. It also brings a distant retry
        // forward: one due in 20 seconds is now due in 3.
        if (count != awaited)
            (awaited, hasMoved, nextRetry) = (count, true, Math.Min(nextRetry, Clock.RealTime + FirstPause));
        // Cleared only when all are there, so arrived bundles stay in the progress until then.
        if (awaited == 0)
        {
            tracked.Clear();
            return;
        }

        // While the host is paused, its own MayAsk replaces the timer. The tick that finds the
        // pause over counts as a recovery, once, and retries at once.
        var host = ExecutorRetriever.Retrieve().Pause;
        var hasRecovered = wasHostInTrouble && !host.IsOn;
        wasHostInTrouble = host.IsOn;
        if (hasRecovered || (host.IsOn ? host.MayAsk : Clock.RealTime >= nextRetry))
            RetryFailedDownloads(hasRecovered);
    }

    public void DeclareBundles()
    {
        if (HasBeenDeclaredUpon)
            return;

        AssetBundleHelper.DeclareAllBundles(model);
        HasBeenDeclaredUpon = true;
        foreach (var manager in AssetBundlesControl.GetAllManagers())
        {
            // The filter does the work: TryAdd fills the map, and the loop body runs only for
            // names already taken. The first manager keeps the name.
            foreach (var name in manager.GetDeclaredBundles().Where(name => !allBundlesWithManagers.TryAdd(name, manager)))
                PlatformLog.Error($"KEY {name} ALREADY ADDED");
        }

        // Comes after the declarations, because GlobalBundles asks managers for their declared
        // bundles, and before the first download request, which reads these lists.
        BuildRegionLists();
        // Without stages there is no region list to carry the global bundles, so they are
        // requested directly.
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
        // After the last region this is null, and then only the current region's list matches.
        var next = regions.ElementAtOrDefault(regions.IndexOf(stage.Region) + 1);
        foreach (var (regionId, names) in bundlesIdsPerRegion.Where(list => list.Key == stage.Region.Id || list.Key == next?.Id))
            MakeDownloadable(names, isForLater: regionId != stage.Region.Id);
    }

    /// <summary>
    /// How many bundles of a layer, or of all, are being fetched, and their mean progress; 1 when there are none. One that the
    /// content host does not list will never come, and does not count.
    /// </summary>
    public (float Percentage, int Count) GetDownloadInfo(PriorityLayer? layer)
    {
        // Progress of 1, 0.5 and 0 gives 0.5 and a count of 3. With nothing to count the result is
        // 1, so that a waiting page can go on.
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

    /// <summary>Asks once more if it could not be had the last time.</summary>
    public async Task LoadTutorial(CancellationToken token)
    {
        if (hasTutorials)
            return;

        // The loader isn't disposed here, so it holds the bundle until the token is cancelled. A
        // null list is passed on too, and leaves hasTutorials false for the next call.
        var entry = new BundleEntry(model.Settings.TutorialAssetBundle, model.Settings.TutorialAssetName);
        var list = await new BundleLoader<TutorialsList>(tutorials).LoadBundle(entry, token);
        hasTutorials = list is not null;
        setTutorialsList(list);
    }

    /// <summary>
    /// An unlisted bundle must not count, or awaited would stay above 0 and tracked would never be
    /// cleared.
    /// </summary>
    private static bool IsAwaited(AssetBundleState state) => state is { IsUnlisted: false, StoringState: not StoringState.InCache };

    /// <summary>
    /// Neither ready nor busy: such a manager needs its manifest and group requested again.
    /// </summary>
    private static bool IsStranded(AssetBundlesManager manager) => !manager.IsReady && !manager.IsWorking;

    /// <summary>
    /// Gives what has been given up a new chance: all of it while anything arrives, else one bundle at a time and ever more rarely.
    /// After trouble with the host, what has only failed now and then doesn't have to wait, either.
    /// </summary>
    private void RetryFailedDownloads(bool hasHostRecovered)
    {
        var awaitedOnes = tracked.Where(entry => IsAwaited(entry.Key));
        var failed = awaitedOnes.Where(entry => hasHostRecovered || entry.Key.StoringErrors.IsCompromised).ToList();
        var stranded = tracked.Values.Distinct().Where(IsStranded).ToList();
        // Takes turns: with three failed bundles, successive values 0, 1, 2, 3 of retries pick the
        // first, second, third and first again, so one hopeless bundle doesn't block the others.
        if (!hasMoved && !hasHostRecovered && failed.Count > 0)
            failed = [failed[retries++ % failed.Count]];

        foreach (var (state, manager) in failed)
            manager.SetBundleAsDownloadable(state.BundleName, true);
        foreach (var manager in stranded)
        {
            manager.RequestUpdateManifest();
            manager.RequestLoadGroup();
        }

        // Fruitless retries wait 6, 12, 24 and then 24 seconds. Movement, or having nothing to
        // retry, sets the pause back to 3.
        pause = hasMoved || failed.Count + stranded.Count == 0 ? FirstPause : Math.Min(pause * 2, LongestPause);
        (nextRetry, hasMoved) = (Clock.RealTime + pause, false);
    }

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

    /// <summary>
    /// May yield blank or repeated names; MakeDownloadable skips the blank ones, and a repeated one
    /// just sets the same entry again.
    /// </summary>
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

            // Low keeps these out of the Standard progress that BundlesDownloadPage waits for.
            if (isForLater)
                manager.SetBundlePriority(name, PriorityLayer.Low);
            manager.SetBundleAsDownloadable(name, true);
            // Entered even if the file is already in the cache; it then isn't awaited, and goes
            // with the rest when Tick clears the collection.
            tracked[manager.GetBundleState(name)!] = manager;
        }
    }
}
