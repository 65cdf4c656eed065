using Tidecall.Game.Config;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.World;

// The way from one sea to the next: a portal comes, the screen goes white, and behind it the environments are swapped.
public sealed partial class WorldManager :
    IMessageReceiver<Message.Battle.BattleStarted>,
    IMessageReceiver<Message.Battle.BattleEnded>,
    IMessageReceiver<Message.ScreenManager.PopupHidden>
{
    private const float LongestBattle = 15, LongestPopup = 5, Breather = 1;

    private EnvironmentEntry? announcedEnvironment;
    private bool isBattleInProgress, isRegionPopupOpen;

    public bool IsInRegionTransition { get; private set; }

    /// <summary>False from the start of a region change until the new environment has replaced the old one.</summary>
    public bool IsCurrentRegionEnvironmentLoaded { get; private set; }

    /// <summary>The plot has gone on to a region that the player hasn't been told of.</summary>
    public bool IsRegionNew => announcedEnvironment != voyage.CurrentEnvironment;

    private bool NextBringsItsOwnScene => nextEnvironment?.Data.SceneBundle != currentEnvironment?.Data.SceneBundle;

    public void TransitionToNextEnvironment() => FollowPlot(getToken()).Forget();

    /// <summary>Dropped while the world is being built or another change runs. After a failure the fleet sails on where it was.</summary>
    public async Task TransitionToEnvironment(EnvironmentEntry environmentEntry, CancellationToken token)
    {
        if (!IsInitialized || IsInRegionTransition)
            return;

        tileOperationState = TileOperationState.Loading;
        (IsInRegionTransition, IsCurrentRegionEnvironmentLoaded) = (true, false);
        try
        {
            MessageHub.PublishMessage(new Message.World.RegionChangeStarted());
            await SailThroughPortal(environmentEntry, token);
            tileOperationState = TileOperationState.Free;
            await ShowRegionUnlockedPopup(token, LongestPopup);
            await Wait.Seconds(Breather, token);
        }
        catch (Exception failure) when (!token.IsCancellationRequested && !IsDestroyed)
        {
            PlatformLog.Exception(failure, this);
            AbandonRegionChange(token);
        }

        try
        {
            MessageHub.PublishMessage(new Message.World.RegionChangeFinished());
        }
        finally
        {
            IsInRegionTransition = false;
        }
    }

    /// <summary>Swaps the environments without portal, messages or flags.</summary>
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

    public Task WaitForBattleEnd(CancellationToken token, float timeout) =>
        WaitAtMost(timeout, () => !isBattleInProgress, "Too long wait for battle end", token);

    public Task ShowRegionUnlockedPopup(CancellationToken token, float timeout)
    {
        isRegionPopupOpen = true;
        announcedEnvironment = voyage.CurrentEnvironment;
        voyage.AnnounceRegion();
        return WaitAtMost(timeout, () => !isRegionPopupOpen, "Too long wait for region unlock", token);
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

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupHidden message, bool consumed)
    {
        isRegionPopupOpen &= message.Element.Name != SMItem.SMPopup.RegionUnlockedPopup;
        return MessageAction.Ignored;
    }

    /// <summary>A player who looks at another page finds the portal on coming back; until then the old sea has fights enough.</summary>
    private async Task FollowPlot(CancellationToken token)
    {
        if (!isRenderingEnabled)
            await Wait.Until(() => isRenderingEnabled, token);
        await TransitionToEnvironment(voyage.CurrentEnvironment, token);
    }

    private async Task SailThroughPortal(EnvironmentEntry environmentEntry, CancellationToken token)
    {
        await CreateNextEnvironment(environmentEntry, token);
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
        Host.Guard(() =>
        {
            currentEnvironment!.ApplyLook();
            sounds.OnEnvironmentReady(currentEnvironment.BundleData!);
        });
    }

    private async Task WaitAtMost(float seconds, Func<bool> isOver, string warning, CancellationToken token)
    {
        var due = Clock.Seconds(TimeBase.Scaled) + seconds;
        await Wait.Until(() => isOver() || Clock.Seconds(TimeBase.Scaled) >= due, token);
        if (!isOver())
            logger.LogRelease(LogLevel.Warning, warning);
    }
}
