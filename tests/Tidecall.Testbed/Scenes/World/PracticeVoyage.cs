/*
 * Runs the game's world scene without a session, by answering the world's questions itself and
 * noting in Calls much of what it is told. Launch defines and loads a scene whose PracticeScope
 * registers the current voyage, its message hub and the parsed configuration, and then initializes
 * the world manager found there. Environments and entities come from the two shelves, which find
 * nothing until their Find is set, so shelves and starting region are best set before Launch.
 * World, Fleet and Tint have their values only after it.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Testing;

/// <summary>The game's own sea, fleet and cameras, with no session around them.</summary>
public sealed class PracticeVoyage : IVoyage, ISeaSounds
{
    public const string SceneName = "Practice";

    /// <summary>
    /// Parsed once and shared by all voyages, so entries from different voyages can be compared by
    /// reference.
    /// </summary>
    private static readonly Model Model = ConfigurationCheck.Parse(ConfigurationDocument.Json);

    /// <summary>
    /// Starts at the same region as CurrentRegion, so an announcement without a change of region
    /// records nothing.
    /// </summary>
    private RegionEntry knownRegion = RegionOf(Sea.All[0]);

    public event Action? RegionChanged;

    /// <summary>
    /// The scope reads the voyage from here while the scene loads, so the one being launched must
    /// be the one the host holds.
    /// </summary>
    public static PracticeVoyage Current => Host.Current.Get<PracticeVoyage>();

    public MessageHub Hub { get; } = new();

    public Shelf<EnvironmentBundleData> EnvironmentShelf { get; } = new();

    public Shelf<EntityBundleData> EntityShelf { get; } = new();

    public IBundleService<EnvironmentBundleData> Environments => EnvironmentShelf;

    public IBundleService<EntityBundleData> Entities => EntityShelf;

    public RegionEntry CurrentRegion { get; set; } = RegionOf(Sea.All[0]);

    /// <summary>
    /// Regions from RegionOf have an environment; one that is set by other means must have it too.
    /// </summary>
    public EnvironmentEntry CurrentEnvironment => CurrentRegion.Environment!;

    public bool IsFightUnderWay { get; set; }

    public int StagesBeaten { get; set; }

    /// <summary>
    /// One member is the player's own, and the four together match the four crew places of a
    /// practice fight.
    /// </summary>
    public IReadOnlyList<TeamMemberSummary> Team { get; set; } =
        [Member(HeroClasses.Harpooner, isPlayer: true), Member(HeroClasses.Shellguard), Member(HeroClasses.Stormcaller),
            Member(HeroClasses.Tidesinger)];

    public ValueStack<bool> GameAvailability { get; } = new();

    public SceneObject? Boss { get; set; }

    /// <summary>What the world asked of the game, in order.</summary>
    public List<string> Calls { get; } = [];

    /// <summary>
    /// Null until Launch has loaded the scene, or until StartBattles looks it up.
    /// </summary>
    public WorldManager World { get; private set; } = null!;

    public Player Fleet => World.Player;

    public Image Tint { get; private set; } = null!;

    /// <summary>
    /// Throws unless exactly one region uses the sea's environment. Regions without an environment
    /// are passed over.
    /// </summary>
    public static RegionEntry RegionOf(Sea sea) => Model.GetAll<RegionEntry>().Single(entry => entry.Environment?.Id == sea.EnvironmentId);

    public static TeamMemberSummary Member(HeroClass hero, bool isPlayer = false) => new()
    {
        Id = hero.Name,
        ClassTypeId = hero.Type.GetClass(Model).Id,
        Gender = hero.Type.GetClass(Model).DefaultGender,
        IsPlayerCharacter = isPlayer,
    };

    /// <summary>
    /// Every type except Mobs counts as a fight with a boss.
    /// </summary>
    public static StartBattleInfo BattleOf(BattleType type) =>
        new() { MetaData = new BattleMetaData { BattleType = type, IsWithBoss = type != BattleType.Mobs }, Data = new() };

    /// <summary>Loads the scene and builds the first environment.</summary>
    public PracticeVoyage Launch(TestHost host)
    {
        var screen = new UiRect("Screen") { new Canvas(), ScreenTint.Overlay().Object };
        var scope = new SceneObject("Scope") { new PracticeScope() };
        Scenes.Define(SceneName, new SceneObject { scope, BoatingWorld.Make(), ScreenTint.VirtualInput(), screen });
        // The scene must be fully loaded here, since the searches below would find nothing
        // otherwise.
        host.Finish(Scenes.Add(SceneName));

        var overlay = Scenes.Find<ScreenOverlay>()!;
        // The overlay is set up by hand, ahead of the line that reads its tint image.
        overlay.OnCreation(nameof(ScreenOverlay));
        (World, Tint) = (Scenes.Find<WorldManager>()!, overlay.TintScreenHandler.TargetImage);
        // Initialization builds the first environment, so it uses the shelves and CurrentRegion as
        // they are at this moment.
        host.Finish(World.Initialize());
        return this;
    }

    public void EnterRegion(Sea sea) => EnterRegion(RegionOf(sea));

    public void EnterRegion(RegionEntry region)
    {
        // The region changes before the event is raised, so a handler that reads CurrentRegion
        // gets the new one.
        CurrentRegion = region;
        RegionChanged?.Invoke();
    }

    public void StartBattles(List<Boat> boats)
    {
        Calls.Add(nameof(StartBattles));
        // This can run before Launch has stored the world, so it is looked up here if it is
        // missing.
        World ??= Scenes.Find<WorldManager>()!;
        // Foam follows the speed as a share of the normal one: 1 at normal speed, 0.5 at half of
        // it, 0 at rest.
        World.OnSpeedChanged += speed => boats.ForEach(boat => boat.ChangeFoamTrailSize(speed / World.NormalSpeed));
    }

    public bool IsBeyond(RegionEntry region) => true;

    /// <summary>
    /// Records a region only when it differs from the last one announced, so repeated calls for the
    /// same region leave a single entry.
    /// </summary>
    public void AnnounceRegion()
    {
        if (knownRegion != CurrentRegion)
            Calls.Add(nameof(AnnounceRegion));
        knownRegion = CurrentRegion;
    }

    public void OnEnvironmentReady(EnvironmentBundleData environment) => Calls.Add("Ready");

    public void OnEnvironmentSwitch(EnvironmentBundleData current, EnvironmentBundleData next) => Calls.Add("Switch");

    public void OnEnvironmentDispose(EnvironmentBundleData environment) => Calls.Add("Dispose");

    public void OnBoatingScopeDisposed() => Calls.Add("End");

    /// <summary>
    /// Left out of Calls on purpose of order: fleet states don't appear between the entries there.
    /// </summary>
    public void OnFleetStateChanged(Player.State state) { }

    public void OnCoinsThrown() => Calls.Add("Coins");

    /// <summary>Bundles that take a frame to load.</summary>
    public sealed class Shelf<T> : IBundleService<T> where T : Asset
    {
        /// <summary>The asset of a name, or null.</summary>
        public Func<string, T?> Find { get; set; } = _ => null;

        /// <summary>Nothing comes, and nobody says why.</summary>
        public bool IsSilent { get; set; }

        /// <summary>
        /// A set, so a requestor that loads several assets is held once, and a single release
        /// removes it.
        /// </summary>
        public HashSet<IBundleRequestor> Holders { get; } = [];

        public Task<T?> WaitForLoadedAsset(IBundleRequestor requestor, IBundleEntry entry, CancellationToken cancellationToken) =>
            WaitForLoadedAsset(requestor, entry.AssetBundle, entry.AssetName, cancellationToken);

        /// <summary>
        /// The lookup comes after the wait, so a Find that is replaced meanwhile already counts.
        /// Only the asset name decides the result; the bundle name plays no part in it.
        /// </summary>
        public async Task<T?> WaitForLoadedAsset(
            IBundleRequestor requestor, string bundleName, string assetName, CancellationToken cancellationToken)
        {
            await WaitForLoadedBundle(requestor, bundleName, cancellationToken);
            return Find(assetName);
        }

        public Task WaitForLoadedBundle(IBundleRequestor requestor, string bundleName, CancellationToken cancellationToken)
        {
            // The requestor is noted before the wait, so it stays a holder even if the load is
            // cancelled, until it frees its assets.
            Holders.Add(requestor);
            // A silent shelf keeps its callers waiting until IsSilent is turned off or the token
            // is cancelled; otherwise one frame is enough.
            return IsSilent ? Wait.While(() => IsSilent, cancellationToken) : Wait.NextFrame(cancellationToken);
        }

        public void FreeAllLoadedAssets(IBundleRequestor requestor) => Holders.Remove(requestor);
    }

    private sealed class PracticeScope : Scope
    {
        private readonly CancellationTokenSource end = new();

        protected override void Configure(ScopeBuilder builder)
        {
            // Makes the voyage available under its interfaces, which is how the world comes to
            // call it.
            builder.RegisterInstance(Current).AsImplementedInterfaces();
            builder.RegisterInstance<IMessageHub>(Current.Hub);
            builder.RegisterInstance<Logger>(new EngineLogger());
            builder.RegisterInstance(Model);
            // Registered as a delegate that hands out this scope's token, which OnEnding cancels,
            // so work that runs under it stops with the scene.
            builder.RegisterInstance<GetBoatingScopeCancellationToken>(() => end.Token);
            builder.Register<SettingsLoader>();
            builder.Register<ScreenService>();
            builder.RegisterWorld();
        }

        protected override void OnEnding() => end.Cancel();
    }
}
