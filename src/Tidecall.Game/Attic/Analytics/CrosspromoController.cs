/*
 * Holds at most one running icon and one definition fetched for it. TryToShowIcon starts the icon
 * at once if a definition is there; otherwise the new instance waits and Download starts it on
 * arrival. An icon ends by a click, by its time running out in OnUpdate, or by a newer one, and
 * each of these goes through DisposeRunningInstance, which drops the used definition and asks for
 * the next.
 */
using Tidecall.Game.Analytics;
using Tidecall.Game.DevTools;

namespace Tidecall.Game.Attic;

/// <summary>Shows an icon for another game, one at a time, and fetches the next ahead. The game itself shows none.</summary>
public sealed class CrosspromoController : ComponentSingleton<CrosspromoController>
{
    private CrosspromoDefinition? definition;
    private RunningCrosspromoInstance? runningInstance;
    /// <summary>
    /// Completed tasks from the start, so that the first download and the first click find nothing
    /// under way.
    /// </summary>
    private Task download = Task.CompletedTask, click = Task.CompletedTask;

    public string Gamename { get; set; } = "";

    public string PlayerId { get; set; } = "";

    public string DevCrosspromoUrl { get; set; } = "";

    public string ProdCrosspromoUrl { get; set; } = "";

    public bool IsDownloading => !download.IsCompleted;

    /// <summary>
    /// Built anew at each use, so changes to the properties or the development switch count from
    /// the next call on.
    /// </summary>
    private CrosspromoConnection Connection => new(Gamename, Development.IsOn ? DevCrosspromoUrl : ProdCrosspromoUrl, PlayerId);

    public void TryToShowIcon(UiRect? pivot, string headerText, Action? onShow = null, Action? onClick = null)
    {
        if (pivot.Exists() && pivot.GetAbove<Canvas>() is { } canvas)
            TryToShowIcon(canvas, UIUtils.GetPercentPosOnScreen(pivot), headerText, onShow, onClick);
        else
            PlatformLog.Warning("Tried to show crosspromo on null pivot transform!");
    }

    /// <param name="position">As a fraction of the screen, from its lower left.</param>
    public void TryToShowIcon(Canvas canvas, Vector2 position, string headerText, Action? onShow = null, Action? onClick = null)
    {
        if (PlayerId.Length == 0 || Gamename.Length == 0)
            PlatformLog.Warning("Cannot show crosspromo before setting up Crosspromo Controller!");

        // Has to come before the definition is looked at: if an icon was running, this clears its
        // definition, and the new instance then waits for the download just begun. Without one, a
        // definition fetched ahead is kept and used.
        DisposeRunningInstance();
        // The controller's handler runs before the caller's; a null onClick adds nothing.
        runningInstance = new RunningCrosspromoInstance(canvas, position, headerText, onShow, CrosspromoClicked + onClick);
        if (definition is not null)
            runningInstance.StartWithDefinition(definition);
        else
            AskServerForDefinition();
    }

    public void DisposeRunningInstance()
    {
        if (runningInstance is null)
            return;

        runningInstance.Dispose();
        (runningInstance, definition) = (null, null);
        AskServerForDefinition();
    }

    public void AskServerForDefinition()
    {
        // While a download runs, further requests are dropped, as its result will serve whichever
        // instance is waiting by then.
        if (!IsDownloading)
            (download = Download()).Forget();
    }

    protected override void OnUpdate()
    {
        if (runningInstance is { HasToBeDisposed: true })
            DisposeRunningInstance();
    }

    /// <summary>
    /// Disposes the icon directly, because DisposeRunningInstance would begin another download.
    /// </summary>
    protected override void OnDestroyed() => runningInstance?.Dispose();

    private async Task Download()
    {
        if (await Connection.Download().Shared(DestroyToken) is not { } downloaded)
            return;

        definition = downloaded;
        // With no instance waiting, the definition stays in the field for the next TryToShowIcon.
        if (runningInstance is { Started: false })
            runningInstance.StartWithDefinition(downloaded);
    }

    private void CrosspromoClicked()
    {
        // A click during the report of an earlier one is not reported, but it still removes the
        // icon.
        if (click.IsCompleted)
            (click = Connection.Click()).Forget();
        DisposeRunningInstance();
    }
}

/// <summary>
/// One icon from request to removal: it is created without a definition, shows nothing until
/// StartWithDefinition, and from then on counts its time.
/// </summary>
internal sealed class RunningCrosspromoInstance(Canvas canvas, Vector2 position, string headerText, Action? onShow, Action? onClick)
    : IDisposable
{
    private CrosspromoIconCreator? icon;
    private float disposeTime;

    public bool Started => icon is not null;

    /// <summary>
    /// Started guards the time, which is 0 before the start. An icon of duration 10 started at 100
    /// is due once the clock passes 110.
    /// </summary>
    public bool HasToBeDisposed => Started && Clock.RealTime > disposeTime;

    public void StartWithDefinition(CrosspromoDefinition definition)
    {
        // The canvas may have gone during the download; then no icon is made, onShow is not called
        // and Started stays false.
        if (!canvas.Exists())
            return;

        disposeTime = Clock.RealTime + definition.Duration;
        icon = new CrosspromoIconCreator(canvas, position, headerText, definition.Texture!, () => OnCrosspromoClick(definition.ClickUrl));
        onShow?.Invoke();
    }

    public void Dispose() => icon?.Dispose();

    private void OnCrosspromoClick(string link)
    {
        // This runs the controller's handler, which disposes this instance and clears the
        // definition. The link came in as an argument, so it is still at hand afterwards.
        onClick?.Invoke();
        Device.Current.OpenLink(link.Contains("://") ? link : $"http://{link}");
    }
}
