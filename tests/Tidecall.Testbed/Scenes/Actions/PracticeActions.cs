using Tidecall.Content.Effects;
using Tidecall.Game;
using Tidecall.Game.Audio;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Battles;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Shell;

namespace Tidecall.Testing;

/// <summary>The simulation, the visual actions and their sounds, with no session and no battle client around them.</summary>
public sealed class PracticeActions : IBattleEntities
{
    private const string SceneName = "Actions";

    public static PracticeActions Current => Host.Current.Get<PracticeActions>();

    /// <summary>
    /// Filled by whoever needs lookups by ID; nothing in this class adds to it.
    /// </summary>
    public Dictionary<string, SceneObject> Entities { get; } = [];

    /// <summary>
    /// Finds a graph by its exact name among all visual actions and wraps it in a new bundle on
    /// each lookup.
    /// </summary>
    public PracticeVoyage.Shelf<BattleActionBundleData> Graphs { get; } = new()
    {
        Find = name => VisualActions.All.Where(graph => graph.Name == name).Select(graph => new BattleActionBundleData { Graph = graph })
            .FirstOrDefault(),
    };

    public IResolver Di { get; private set; } = null!;

    public BattleActionManager Manager => Di.Resolve<BattleActionManager>();

    /// <summary>The instances that are out of their pools.</summary>
    public List<SceneObject> Spawned => [.. Pools.Children.Where(instance => instance.Require<BattleActionAsset>().PoolID.Length > 0)];

    /// <summary>
    /// The children of this object are the pooled instances. Spawned counts those whose PoolID
    /// isn't empty, so a change in how instances are marked or parented would mislead the scenes
    /// that wait on that count.
    /// </summary>
    public SceneObject Pools => Di.Resolve<BattleActionAssetManager>().Object;

    public PracticeActions Launch(TestHost host)
    {
        var scope = new SceneObject("Scope") { new ActionsScope() };
        // The asset manager sits in the same scene as the scope, because the scope registers it as
        // a component found in the scene.
        Scenes.Define(SceneName, new SceneObject { scope, new SceneObject("Pools") { new BattleActionAssetManager() } });
        host.Finish(Scenes.Add(SceneName));
        host.Frames();
        // Read after the scene has been added and frames have run, when the new scope is the
        // innermost one. Another scope opened in between would be taken instead.
        Di = Scope.Innermost!;
        return this;
    }

    /// <summary>
    /// A null key would make the dictionary throw, so it is replaced first. An ID that isn't held
    /// gives null.
    /// </summary>
    public SceneObject? GetEntityForID(string? entityID) => Entities.GetValueOrDefault(entityID ?? "");

    public Task Play(BattleActionGraph graph, SceneObject? source, params SceneObject[] targets) =>
        Manager.StartGraph(graph, new SceneActionContext { Source = source, Targets = [.. targets] });

    /// <summary>
    /// A nested class holds no reference to the outer object, hence the use of Current in
    /// Configure.
    /// </summary>
    private sealed class ActionsScope : Scope
    {
        private readonly CancellationTokenSource end = new();

        protected override void Configure(ScopeBuilder builder)
        {
            builder.RegisterInstance<IBattleEntities>(Current);
            builder.RegisterInstance<IBundleService<BattleActionBundleData>>(Current.Graphs);
            builder.RegisterInstance<IBundleService<IconBundleData>>(new PracticeVoyage.Shelf<IconBundleData>());
            builder.RegisterInstance<IMessageHub>(new MessageHub());
            builder.RegisterInstance<Logger>(new EngineLogger());
            // Hands out the token of this scope's own source, which OnEnding cancels, so work that
            // observes it stops with the scope.
            builder.RegisterInstance<GetBoatingScopeCancellationToken>(() => end.Token);
            builder.Register(CreateAudio);
            builder.RegisterEntryPoint<BattleManager>();
            builder.RegisterInScene<BattleActionAssetManager>();
            builder.RegisterEntryPoint<BattleActionManager>();
        }

        protected override void OnEnding() => end.Cancel();

        private AudioService CreateAudio(IResolver di)
        {
            var settings = new SettingsLoader().GetSettings<AudioSettings>()!;
            var context = new AudioContext(Object.Add(new UpdateManager()), di.Resolve<Logger>());
            var pool = new AudioPoolFactory(Object, context, 16);
            // The two delegates return constants, so no stored preference feeds the channels. The
            // query is lazy: channels are created when the audio service enumerates them.
            var channels =
                settings.ChannelInfos.Select(info => new AudioChannel(info, new VolumeControllerAdapter(() => 1, () => false), pool));
            return new AudioService(settings.MainMixer, new AudioBank(settings.BankSounds), pool, context, channels);
        }
    }
}
