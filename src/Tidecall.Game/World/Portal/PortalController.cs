namespace Tidecall.Game.World;

/// <summary>Places a portal ahead of the fleet and flashes the screen as it arrives.</summary>
public sealed class PortalController : Component
{
    [Inject] private readonly Player player = null!;
    [Inject] private readonly ScreenService screenService = null!;

    private bool coversScreen;

    /// <summary>The root that the world moves; it holds a portal only while one is shown.</summary>
    public SceneObject Portal { get; init; } = null!;

    public SceneObject DefaultPortalTemplate { get; init; } = null!;

    public float PortalAppearOffsetZ { get; init; } = 36;

    public float PortalAnimationDuration { get; init; } = 3;

    public float DelayBeforeAnim { get; init; } = 3;

    public Color TintScreenToColor { get; init; } = Color.White;

    public float TintScreenDuration { get; init; } = 0.2f;

    public Ease? TintScreenCurve { get; init; }

    public Task ActivatePortal(EnvironmentBundleData bundleData, CancellationToken token)
    {
        ClearPortal();
        Portal.Position = player.GetPlayerPosition() + Vector3.UnitZ * PortalAppearOffsetZ;
        Portal.Active = true;
        (bundleData.Portal ?? DefaultPortalTemplate).Copy(Portal);
        return Wait.Seconds(DelayBeforeAnim, token);
    }

    /// <summary>A player who has turned to another page meanwhile is spared the flash.</summary>
    public async Task ShowPortalAnimation(Func<bool> isInSight, CancellationToken token)
    {
        await Wait.Seconds(PortalAnimationDuration, token);
        if (!isInSight())
            return;

        coversScreen = true;
        await Tint(TintScreenToColor, alphaOnly: null, token);
    }

    public Task HidePortalAnimation(CancellationToken token)
    {
        var wasCovered = coversScreen;
        (Portal.Active, coversScreen) = (false, false);
        ClearPortal();
        return wasCovered ? Tint(Color.Clear, alphaOnly: true, token) : Task.CompletedTask;
    }

    public void ClearPortal() => Portal.DestroyChildrenImmediate();

    protected override void OnCreated() => Portal.Active = false;

    // The tint outlives the sea, which a change of the team may rebuild at any moment. Nobody is left to wait for it.
    protected override void OnDestroyed()
    {
        if (coversScreen && !Host.Current.IsQuitting)
            Tint(Color.Clear, alphaOnly: true, new CancellationToken(canceled: true)).Forget();
    }

    private Task Tint(Color color, bool? alphaOnly, CancellationToken token) => screenService.TintScreen(
        new() { TargetColor = color, Duration = TintScreenDuration, Easing = TintScreenCurve, BlockRaycast = true, AlphaOnly = alphaOnly },
        token);
}
