/*
 * Turns battle messages and direct calls into runs of visual action graphs. A start message
 * becomes a context of scene objects and goes to StartFromAssetBundlePath, which takes the graph
 * from loadedGraphs or loads it first, and then to StartGraph, which records exclusive runs by
 * their source object. The positioning message loads graphs and icons ahead; the setup message
 * stops the runs and frees what was loaded. Runs carry the token of the current generation, so
 * starting a new generation ends those of the one before. Start must be called before any graph is
 * run, and Dispose takes back its subscriptions.
 */
using Tidecall.Battle;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>A value that a caller hands to an exposed parameter of a graph.</summary>
public readonly record struct BASExposedParameter(object? Value, string ParamName);

/// <summary>
/// Starts the visual actions that the simulation and the battle client ask for, at most one exclusive one for each object.
/// </summary>
public sealed class BattleActionManager(
    IBundleService<BattleActionBundleData> bundleService,
    IBundleService<IconBundleData> iconBundleService,
    IResolver objectResolver,
    GetBoatingScopeCancellationToken getCancellationToken,
    IBattleManager battleManager,
    Logger logger,
    IMessageHub messageHub,
    BattleActionAssetManager battleActionAssetManager)
    : IStartable, IDisposable, IBundleRequestor,
        IMessageReceiver<StartBASActionEvent>, IMessageReceiver<StartBASActionMultiEvent>, IMessageReceiver<StopBASEvent>,
        IMessageReceiver<Message.Battle.BattlePositioningStarted>, IMessageReceiver<Message.Battle.BattleAboutToSetup>
{
    public const string LoggerTag = "[<color=#ff00c8><b>BattleActionSystem</b></color>]";
    public const int DefaultGraphPriority = 0;

    private readonly TagLogger tagLogger = logger.Get(LoggerTag);
    /// <summary>
    /// The exclusive run of each source object. An entry leaves when its run ends, is cancelled or
    /// replaced, or did not get going.
    /// </summary>
    private readonly Dictionary<SceneObject, ExclusiveGraph> activeExclusiveActions = [];
    /// <summary>
    /// Keyed by the address "bundle/asset". Filled by loading ahead and by first use, and emptied
    /// before the bundles are freed.
    /// </summary>
    private readonly Dictionary<string, BattleActionGraph> loadedGraphs = [];
    /// <summary>
    /// Graphs passed to StartGraph since the last FreeBundles, also those that came from a caller
    /// and not from a bundle, so that their values can be cleared.
    /// </summary>
    private readonly HashSet<BattleActionGraph> playedGraphs = [];
    private readonly SceneObjectStorage globalStorage = new();
    private readonly Action<IActionExecutor> inject = objectResolver.Inject;
    private readonly LatestRun generation = new();
    private Action<BattleActionLattix>? onFinished;
    private Converter<string?, SceneObject?>? resolveEntity;

    public void Start()
    {
        battleManager.SubscribeMessageListener(this);
        messageHub.Subscribe(this);
        generation.Start(getCancellationToken());
    }

    public void Dispose()
    {
        messageHub.Unsubscribe(this);
        battleManager.UnsubscribeMessageListener(this);
        // Runs are ended before the assets they play from are freed.
        generation.Cancel();
        FreeBundles();
    }

    /// <summary>Runs the graph at "bundle/asset", and never fails. An address that leads nowhere starts nothing.</summary>
    public Task StartFromAssetBundlePath(
        string? assetBundlePath, SceneActionContext context, IEnumerable<BASExposedParameter>? parameters = null, int? priority = null) =>
        assetBundlePath is not null && context.Source is not null && loadedGraphs.TryGetValue(assetBundlePath, out var graph)
            ? StartGraph(graph, context, parameters, priority)
            : LoadAndStart(assetBundlePath, context, parameters, priority);

    /// <summary>Completes normally when the run ends, be it done, cancelled, failed or refused.</summary>
    /// <param name="priority">Makes the run the source's exclusive one, unless that has a higher priority.</param>
    public Task StartGraph(
        BattleActionGraph? graph, SceneActionContext context, IEnumerable<BASExposedParameter>? parameters = null, int? priority = null,
        CancellationToken cancellationToken = default)
    {
        if (graph is null)
            return Task.CompletedTask;

        playedGraphs.Add(graph);
        var (owner, run) = (context.Source, new BattleActionLattix(graph, generation.Token, context, tagLogger));
        // Without a priority the run is neither checked nor recorded, so it plays beside an
        // exclusive one and CancelGraphForSceneObject does not reach it.
        if (priority is { } rank && !TryTakeOver(owner, new ExclusiveGraph(rank, graph.Name, run)))
            return Task.CompletedTask;

        var running = Task.CompletedTask;
        try
        {
            SetupExternalParameters(graph, context, parameters ?? []);
            run.OnEntityInstantiated += inject;
            run.OnProcessorFinishedExecution += onFinished ??= OnProcessorFinishedExecution;
            running = run.RunAsync(cancellationToken);
        }
        catch (Exception failure)
        {
            // A failure in the setup leaves running as the completed task, so the check below
            // takes the entry out again.
            tagLogger.LogRelease(LogLevel.Error, $"Exception: in {graph.Name}: {failure}");
        }

        // A run that ends before its first step reports no end.
        if (running.IsCompleted && owner is not null && activeExclusiveActions.GetValueOrDefault(owner).Run == run)
            activeExclusiveActions.Remove(owner);
        return running;
    }

    /// <summary>
    /// An equal priority wins: a running 0 gives way to a new 0, while a running 5 refuses a new 3.
    /// </summary>
    public bool CanPlayGraph(SceneObject sourceEntity, int priority) =>
        !activeExclusiveActions.TryGetValue(sourceEntity, out var running) || priority >= running.Priority;

    /// <summary>Returns the name of the exclusive graph that was running, if any.</summary>
    public string? CancelGraphForSceneObject(SceneObject sourceEntity)
    {
        // Taken out before Cancel, so that the entry is gone if the run reports its end during
        // that call.
        if (!activeExclusiveActions.Remove(sourceEntity, out var running))
            return null;

        running.Run.Cancel();
        return running.GraphName;
    }

    public void StopAllGraphs()
    {
        activeExclusiveActions.Clear();
        // Reaches the runs without a priority too, which activeExclusiveActions does not know.
        generation.Start(getCancellationToken());
    }

    public void FreeAllBattleAssets()
    {
        logger.LogRelease(LogLevel.Debug, "Clearing all resources");
        // Runs stop first, so that they do not go on over resources and bundles that the next two
        // calls release.
        StopAllGraphs();
        battleActionAssetManager.ReleaseAllResources();
        FreeBundles();
    }

    public MessageAction OnMessageReceived(StartBASActionEvent message, bool consumed) => HandleGraphStartMessage(message);

    public MessageAction OnMessageReceived(StartBASActionMultiEvent message, bool consumed) => HandleGraphStartMessage(message);

    public MessageAction OnMessageReceived(StopBASEvent message, bool consumed)
    {
        // While the battle is paused a stop is dropped, not kept for later.
        if (!battleManager.IsPaused && ResolveEntityID(message.TargetID) is { } target)
            CancelGraphForSceneObject(target);
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattlePositioningStarted message, bool consumed)
    {
        // Done before the fight so that a first play finds its graph in loadedGraphs and starts
        // without a wait.
        LoadAll(message.BattleInfo.Data.SkillsData.Values);
        LoadAll(message.BattleInfo.Data.SharedActionsData.Values);
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleAboutToSetup message, bool consumed)
    {
        FreeAllBattleAssets();
        return MessageAction.Ignored;
    }

    private MessageAction HandleGraphStartMessage(IBASEvent message)
    {
        // As with stops, a start that comes during a pause is lost and not made up for.
        if (battleManager.IsPaused)
            return MessageAction.Ignored;

        var context = new SceneActionContext
        {
            Source = ResolveEntityID(message.AttackerID),
            Targets = message.TargetIDs.ConvertAll(resolveEntity ??= ResolveEntityID),
            Storage = globalStorage,
        };
        if (!context.IsValid)
            return MessageAction.Ignored;

        // The array fixes the values now; when the graph has to be loaded first, they are read
        // after this method has returned.
        var parameters = message.Parameters.Count == 0
            ? null
            : message.Parameters.Select(each => new BASExposedParameter(each.Value, each.ParamName)).ToArray();
        // Not awaited, as the task does not fail. An exclusive message gets priority 0, so the
        // newer of two such actions replaces the older; others get null and run side by side.
        _ = StartFromAssetBundlePath(message.VisualActionID, context, parameters, message.IsExclusive ? DefaultGraphPriority : null);
        return MessageAction.Consumed;
    }

    private async Task LoadAndStart(
        string? address, SceneActionContext context, IEnumerable<BASExposedParameter>? parameters, int? priority)
    {
        // Just two parts are accepted: "fx/wave" goes on, while null, "wave" and "a/fx/wave" end
        // here.
        if (address?.Split('/') is not [var bundle, var asset])
            return;

        // Taken before the wait, so that it still belongs to the generation in which the action
        // was asked for.
        var token = generation.Token;
        try
        {
            var data = await bundleService.WaitForLoadedAsset(this, bundle, asset, token);
            // A graph that arrives after StopAllGraphs is neither stored nor started, because the
            // token of its generation is cancelled by then.
            if (data?.Graph is { } graph && !token.IsCancellationRequested)
                await StartGraph(loadedGraphs[address] = graph, context, parameters, priority);
        }
        catch (Exception failure)
        {
            // A battle goes on without its looks.
            tagLogger.LogRelease(LogLevel.Debug, $"{address} was not played: {failure.Message}");
        }
    }

    private bool TryTakeOver(SceneObject? owner, ExclusiveGraph run)
    {
        // An exclusive run is recorded under its source, so one without a source throws.
        // StartFromAssetBundlePath sends such calls through LoadAndStart even when the graph is
        // loaded, because the exception is caught and logged there.
        ArgumentNullException.ThrowIfNull(owner);
        if (!CanPlayGraph(owner, run.Priority))
            return false;

        if (CancelGraphForSceneObject(owner) is { Length: > 0 } replaced)
            logger.LogRelease(LogLevel.Warning, $"{run.GraphName} with priority {run.Priority} cancelled and replace graph {replaced}");
        // Written after the old run was cancelled, because an end reported during Cancel removes
        // whatever entry stands under that source.
        activeExclusiveActions[owner] = run;
        return true;
    }

    private void OnProcessorFinishedExecution(BattleActionLattix run)
    {
        if (run.GetSourceSceneObject() is { } source)
            activeExclusiveActions.Remove(source);
    }

    private void SetupExternalParameters(BattleActionGraph graph, SceneActionContext context, IEnumerable<BASExposedParameter> parameters)
    {
        foreach (var (value, name) in parameters)
        {
            // A name that is unknown or not exposed is logged and skipped; the other parameters
            // are still set and the graph still runs.
            if (graph.GetParameter(name) is { IsExposed: true } parameter)
                context.SetParameter(name, parameter.Storage, ConvertParameterFromRPGEngineType(value));
            else
                tagLogger.LogRelease(
                    LogLevel.Error, $"Parameter {name} could not be found in graph {graph.Name} or is not an exposed parameter!");
        }
    }

    /// <summary>
    /// Turns the simulation's types into those of the scene: a point is narrowed to float, and an
    /// entity becomes its scene object, or null when it has none. Other values pass unchanged.
    /// </summary>
    private object? ConvertParameterFromRPGEngineType(object? value) => value switch
    {
        Vector2d point => new Vector2((float)point.X, (float)point.Y),
        Entity entity => ResolveEntityID(entity.ID),
        _ => value,
    };

    // Looked up at each call, because those who know the entities start graphs themselves.
    private SceneObject? ResolveEntityID(string? entityID) =>
        entityID is null ? null : objectResolver.TryResolve<IBattleEntities>()?.GetEntityForID(entityID);

    private void LoadAll(IEnumerable<ActionSequenceData> sequences)
    {
        // Distinct compares the raw texts, so a resource that several sequences name in the same
        // way is requested once for each call.
        foreach (var entry in sequences.SelectMany(sequence => sequence.Resources).Distinct().Select(text => new SkillBundleEntry(text)))
        {
            // Entries that are not valid or belong to another category are passed over here.
            if (entry is { IsValid: true, AssetCategory: BundleGroups.BattleActions })
                LoadAhead(entry.AssetBundle, entry.AssetName).Forget();
            else if (entry is { IsValid: true, AssetCategory: BundleGroups.Icons })
                iconBundleService.WaitForLoadedAsset(this, entry.AssetBundle, entry.AssetName, getCancellationToken()).Forget();
        }
    }

    private async Task LoadAhead(string bundle, string asset)
    {
        // Two tokens are at work. The load uses the scope's and so outlasts StopAllGraphs, while
        // this one, taken before the wait, then keeps the late graph out of loadedGraphs.
        var token = generation.Token;
        var data = await bundleService.WaitForLoadedAsset(this, bundle, asset, getCancellationToken());
        if (data?.Graph is { } graph && !token.IsCancellationRequested)
            loadedGraphs[$"{bundle}/{asset}"] = graph;
    }

    private void FreeBundles()
    {
        loadedGraphs.Clear();
        // Values are cleared while the graphs are still loaded, before their bundles are given
        // back below.
        playedGraphs.ForEach(graph => graph.ForgetValues());
        playedGraphs.Clear();
        bundleService.FreeAllLoadedAssets(this);
        iconBundleService.FreeAllLoadedAssets(this);
    }

    private readonly record struct ExclusiveGraph(int Priority, string GraphName, BattleActionLattix Run);
}
