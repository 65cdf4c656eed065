using System.Collections;
using Tidecall.Game.Common;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.World;

/// <summary>The fleet never travels: this scrolls the world past it toward negative z, and owns the speed and the environment.</summary>
public sealed partial class WorldManager : ComponentSubscriber, IDisposable, IPriorityProvider,
    IMessageReceiver<Message.Ui.MainGameVisibilityChange>
{
    private readonly List<SceneObject> movableObjects = [];

    [Inject] private readonly IVoyage voyage = null!;
    [Inject] private readonly ISeaSounds sounds = null!;
    [Inject] private readonly GetBoatingScopeCancellationToken getToken = null!;
    [Inject] private readonly CameraManager cameraManager = null!;
    [Inject] private readonly PortalController portalController = null!;
    [Inject] private readonly WaterController waterController = null!;
    [Inject] private readonly Logger logger = null!;

    private EnvironmentHandler? currentEnvironment, nextEnvironment;
    private TileOperationState tileOperationState;
    private Routine? speedRamp;
    private bool isRenderingEnabled = true;
    private Vector3 voyageStart;

    // A single would soon be too coarse for one frame's way, and the water would tremble.
    private double travelled;

    /// <summary>The distance and the frame time, after every frame's movement.</summary>
    public event Action<float, float>? OnMove;

    /// <summary>At every setting of the speed, changed or not.</summary>
    public event Action<float>? OnSpeedChanged;

    private enum TileOperationState { Free, Loading }

    public EnvironmentHandler.Settings Settings { get; init; } = new();

    public float NormalSpeed { get; init; }

    public float QuickBattleSpeed { get; init; }

    /// <summary>How far ahead a quick battle's spot is placed.</summary>
    public float QuickBattleSpawnDistance { get; init; }

    public SceneObject TileContainer { get; init; } = null!;

    [Inject]
    public Player Player { get; private set; } = null!;

    public int Priority => 10;

    public bool IsInitialized { get; private set; }

    public float CurrentSpeed
    {
        get;
        private set
        {
            field = value;
            OnSpeedChanged?.Invoke(value);
        }
    }

    /// <summary>Where the fleet would be if it really moved.</summary>
    public Vector3 FakePlayerPosition => voyageStart with { Z = (float)travelled };

    public float TotalDistanceTravelled => (float)travelled;

    /// <summary>Builds the sea that there is then, and ends when it is ready.</summary>
    public static Task UntilReady(CancellationToken token) => Until(
        sea =>
        {
            sea.Initialize().Forget();
            return sea.IsInitialized;
        },
        token);

    /// <summary>A change of crew replaces the sea at any moment, so nobody waits for the one that he knows.</summary>
    public static Task Until(Func<WorldManager, bool> condition, CancellationToken token) =>
        Wait.Until(() => Env.Di.TryResolve<WorldManager>() is { } sea && condition(sea), token);

    /// <summary>Builds the environment of the current region, once. A cancelled scope ends it quietly.</summary>
    public async Task Initialize()
    {
        if (IsInitialized || tileOperationState == TileOperationState.Loading)
            return;

        tileOperationState = TileOperationState.Loading;
        var token = getToken();
        var environment = currentEnvironment = NewEnvironment(voyage.CurrentEnvironment);
        try
        {
            if (!await Scenery.IsInTime(environment, token))
                environment.FallBackToOpenSea();
            await environment.InitializeEnvironment(loadScene: true, TileContainer, token);
            token.ThrowIfCancellationRequested();
        }
        catch (OperationCanceledException)
        {
            return;
        }

        sounds.OnEnvironmentReady(environment.BundleData!);
        RestartDistance();
        tileOperationState = TileOperationState.Free;
        IsInitialized = IsCurrentRegionEnvironmentLoaded = true;
        voyage.GameAvailability.SetValue(true, this);
        MessageHub.PublishMessage(new Message.World.EnvironmentInitialized());

        // The plot may have moved on meanwhile.
        if (environment.Region == voyage.CurrentRegion)
            voyage.AnnounceRegion();
        else
            TransitionToNextEnvironment();

        // The loading has made a full collection nearly due, and it would fall into the first battles.
        Device.Current.CollectGarbage();
    }

    public EnemyDisplayTile? GetEnemyDisplayTileTemplate() => currentEnvironment?.BundleData?.EnemyDisplayTile;

    /// <summary>What is registered twice moves twice as fast.</summary>
    public void RegisterMovableObject(SceneObject item) => movableObjects.Add(item);

    public void UnregisterMovableObject(SceneObject item) => movableObjects.Remove(item);

    /// <summary>Replaces any running ramp by a linear one, whose first step is taken inside the call.</summary>
    public void ChangeSpeedInTime(float newSpeed, float timeToSet)
    {
        speedRamp?.Stop();
        speedRamp = StartRoutine(Ramp(newSpeed, timeToSet));
    }

    /// <summary>Slows evenly so that the world travels this much more. A standing world is left alone.</summary>
    public void StopAtDistance(float distance)
    {
        if (CurrentSpeed > 0)
            ChangeSpeedInTime(0, 2 * distance / CurrentSpeed);
    }

    public void ChangeSpeedInstantly(float speedValue)
    {
        speedRamp?.Stop();
        CurrentSpeed = speedValue;
    }

    public void EnableWorldRendering()
    {
        // Starting the distance anew moves the water, which must not happen in plain view.
        if (!isRenderingEnabled)
            RestartDistance();
        cameraManager.CurrentCamera.Enabled = isRenderingEnabled = true;
    }

    /// <summary>The world goes on moving; only the distance travelled stands still.</summary>
    public void DisableWorldRendering() => cameraManager.CurrentCamera.Enabled = isRenderingEnabled = false;

    public MessageAction OnMessageReceived(Message.Ui.MainGameVisibilityChange message, bool consumed)
    {
        if (message.Visible)
            EnableWorldRendering();
        else
            DisableWorldRendering();
        return MessageAction.Ignored;
    }

    public void Dispose()
    {
        sounds.OnBoatingScopeDisposed();
        Drop(ref currentEnvironment, unloadScene: true);
        Drop(ref nextEnvironment, unloadScene: true);
    }

    protected override void OnCreated()
    {
        CurrentSpeed = NormalSpeed;
        RegisterMovableObject(portalController.Portal);
        Settings.RegisterTile = tile => RegisterMovableObject(tile.Object);
        Settings.UnregisterTile = tile => UnregisterMovableObject(tile.Object);
        voyage.RegionChanged += TransitionToNextEnvironment;
    }

    protected override void OnUpdate()
    {
        if (!IsInitialized)
            return;

        var distance = CurrentSpeed * Clock.DeltaTime;
        movableObjects.RemoveAll(static item => item.IsDestroyed);
        foreach (var item in movableObjects)
            item.Position -= Vector3.UnitZ * distance;

        if (isRenderingEnabled)
        {
            travelled += distance;
            RenderWorld.Current.Globals.SetVector(Shaders.Globals.PlayerPosition, Vector4.UnitZ * (float)(travelled % SeaWaves.Length));
        }

        OnMove?.Invoke(distance, Clock.DeltaTime);
        if (tileOperationState == TileOperationState.Free)
            currentEnvironment?.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        UnregisterMovableObject(portalController.Portal);
        voyage.GameAvailability.RemoveValue(this);
        voyage.RegionChanged -= TransitionToNextEnvironment;
        Dispose();
    }

    private static void Drop(ref EnvironmentHandler? environment, bool unloadScene)
    {
        environment?.UnloadEnvironment(unloadScene, CancellationToken.None).Forget();
        environment?.UnloadAssetBundles();
        environment = null;
    }

    private EnvironmentHandler NewEnvironment(Config.EnvironmentEntry entry) =>
        new(voyage.Environments, entry, Settings, waterController) { Region = voyage.CurrentRegion };

    private void RestartDistance()
    {
        voyageStart = Player.GetPlayerPosition();
        travelled = voyageStart.Z;
    }

    private IEnumerator Ramp(float newSpeed, float timeToSet)
    {
        var startSpeed = CurrentSpeed;
        for (var elapsed = 0f; elapsed < timeToSet;)
        {
            elapsed = MathF.Min(elapsed + Clock.DeltaTime, timeToSet);
            CurrentSpeed = float.Lerp(startSpeed, newSpeed, elapsed / timeToSet);
            yield return null;
        }

        CurrentSpeed = newSpeed;
    }
}
