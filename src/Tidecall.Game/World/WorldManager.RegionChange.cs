using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;

namespace Tidecall.Game.World;

// The way from one sea to the next: a portal comes, the screen goes white, and behind it the environments are swapped.
public sealed partial class WorldManager :
    IMessageReceiver<Message.Battle.BattleStarted>,
    IMessageReceiver<Message.Battle.BattleEnded>,
    IMessageReceiver<Message.Battle.BattleEndTime>
{
    // The last boss's result belongs to his fight, and may have to wait for a card that is open.
    private const float LongestBattle = 60, Breather = 1;

    private SceneryWait? scenery;
    private bool isBattleInProgress;

    public bool IsInRegionTransition { get; private set; }

    /// <summary>False from the start of a region change until the new environment has replaced the old one.</summary>
    public bool IsCurrentRegionEnvironmentLoaded { get; private set; }

    private SceneryWait Scenery => scenery ??= new(() => NewEnvironment(voyage.CurrentEnvironment), logger);

    private bool IsBehindPlot => currentEnvironment is { IsOpenSea: true } || currentEnvironment?.Region != voyage.CurrentRegion;

    private bool NextBringsItsOwnScene =>
        currentEnvironment is { IsOpenSea: true } || nextEnvironment?.Data.SceneBundle != currentEnvironment?.Data.SceneBundle;

    public void TransitionToNextEnvironment() => FollowPlot(getToken()).Forget();

    /// <summary>
    /// Dropped while the world is being built or another change runs. After a failure the fleet sails on where it was, until the end of a
    /// fight finds the scenery there.
    /// </summary>
    public async Task TransitionToEnvironment(EnvironmentEntry environmentEntry, CancellationToken token)
    {
        if (!IsInitialized || IsInRegionTransition)
            return;

        tileOperationState = TileOperationState.Loading;
        (IsInRegionTransition, IsCurrentRegionEnvironmentLoaded) = (true, false);
        try
        {
            MessageHub.PublishMessage(new Message.World.RegionChangeStarted());
            nextEnvironment = NewEnvironment(environmentEntry);
            if (!await Scenery.IsInTime(nextEnvironment, token))
                AbandonRegionChange(token);
            else if (currentEnvironment is { IsOpenSea: true } || (currentEnvironment?.Region is { } region && voyage.IsBeyond(region)))
                await SailThroughPortal(token);
            else
                await SwitchEnvironment(token);
            tileOperationState = TileOperationState.Free;
        }
        catch (Exception failure) when (!token.IsCancellationRequested && !IsDestroyed)
        {
            PlatformLog.Exception(failure, this);
            AbandonRegionChange(token);
        }

        if (currentEnvironment?.Region == voyage.CurrentRegion)
            voyage.AnnounceRegion();
        try
        {
            MessageHub.PublishMessage(new Message.World.RegionChangeFinished());
        }
        finally
        {
            IsInRegionTransition = false;
        }
    }

    /// <summary>Swaps the environments without portal or messages.</summary>
    public async Task TransitionToEnvironmentInstant(EnvironmentEntry environmentEntry)
    {
        await CreateNextEnvironment(environmentEntry, getToken());
        await SwitchEnvironment(getToken());
    }

    public Task CreateNextEnvironment(EnvironmentEntry environmentEntry, CancellationToken token) =>
        (nextEnvironment = NewEnvironment(environmentEntry)).LoadAssetBundles(token);

    /// <summary>A scene that both environments share stays loaded.</summary>
    public async Task SwitchEnvironment(CancellationToken token)
    {
        var (current, next, swapsScene) = (currentEnvironment!, nextEnvironment!, NextBringsItsOwnScene);
        await next.InitializeEnvironment(swapsScene, TileContainer, token);
        token.ThrowIfCancellationRequested();

        sounds.OnEnvironmentDispose(current.BundleData!);
        await current.UnloadEnvironment(swapsScene, token);
        current.UnloadAssetBundles();
        (currentEnvironment, nextEnvironment) = (next, null);

        sounds.OnEnvironmentReady(next.BundleData!);
        IsCurrentRegionEnvironmentLoaded = true;
    }

    public async Task WaitForBattleEnd(CancellationToken token, float timeout)
    {
        var due = Clock.Seconds(TimeBase.Scaled) + timeout;
        await Wait.Until(() => !IsInFight() || Clock.Seconds(TimeBase.Scaled) >= due, token);
        if (IsInFight())
            logger.LogRelease(LogLevel.Warning, "Too long wait for battle end");

        // Some servers send the next battle before the last one has ended.
        bool IsInFight() => isBattleInProgress || voyage.IsFightUnderWay;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleStarted message, bool consumed)
    {
        isBattleInProgress = true;
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        isBattleInProgress = false;
        return MessageAction.Ignored;
    }

    /// <summary>Before the next fight is the moment for a sea that couldn't be entered when the plot came to it.</summary>
    public MessageAction OnMessageReceived(Message.Battle.BattleEndTime message, bool consumed)
    {
        if (isRenderingEnabled && Scenery.HasCome && IsBehindPlot)
            TransitionToNextEnvironment();
        return MessageAction.Ignored;
    }

    /// <summary>A player who looks at another page finds the portal on coming back. Until then the old sea has fights enough.</summary>
    private async Task FollowPlot(CancellationToken token)
    {
        if (!isRenderingEnabled)
            await Wait.Until(() => isRenderingEnabled, token);
        if (IsBehindPlot)
            await TransitionToEnvironment(voyage.CurrentEnvironment, token);
    }

    private async Task SailThroughPortal(CancellationToken token)
    {
        await WaitForBattleEnd(token, LongestBattle);
        await Wait.Seconds(Breather, token);
        ChangeSpeedInstantly(NormalSpeed);

        var next = nextEnvironment!.BundleData!;
        sounds.OnEnvironmentSwitch(currentEnvironment!.BundleData!, next);
        await portalController.ActivatePortal(next, token);
        await portalController.ShowPortalAnimation(() => isRenderingEnabled, token);
        await SwitchEnvironment(token);
        ChangeSpeedInstantly(NormalSpeed);
        await portalController.HidePortalAnimation(token);
    }

    private void AbandonRegionChange(CancellationToken token)
    {
        (tileOperationState, IsCurrentRegionEnvironmentLoaded) = (TileOperationState.Free, true);
        Drop(ref nextEnvironment, NextBringsItsOwnScene);
        portalController.HidePortalAnimation(token).Forget();

        // The session may be over, and the world with it.
        if (currentEnvironment is { BundleData: { } look } environment)
        {
            Host.Guard(() =>
            {
                environment.ApplyLook();
                sounds.OnEnvironmentReady(look);
            });
        }
    }
}
