/*
 * Shows one tooltip at a time. ShowTooltip first waits until the active ones are hidden, then
 * takes the view for the data's class, fills, places and unfolds it. A view is "arriving" until
 * its animation ends and in activeTooltips from then on; taps and the timer hide only the active
 * ones, while the back key, a page or a popup also drop the arriving one. Initialize has to come
 * before the first tooltip, as it brings the token source and the hook for new views.
 */
using Tidecall.Game.Config;
using static Tidecall.Game.UI.TooltipOrientation;

namespace Tidecall.Game.UI;

/// <summary>Shows the tooltip that anybody asks for beside its caller, until the next tap, the next page or popup, or for a while.</summary>
public sealed class TooltipCanvas : ComponentSubscriber,
    IMessageReceiver<Message.Ui.ShowTooltip>, IMessageReceiver<Message.UserInput.OnBackButtonPressed>,
    IMessageReceiver<Message.ScreenManager.PopupShown>, IMessageReceiver<Message.ScreenManager.PageShown>
{
    /// <summary>A tooltip lies over everything that the back key could close.</summary>
    private const int Priority = 30;

    private const float StepTime = 0.07f;

    /// <summary>
    /// Three steps of StepTime each, 0.21 in all at speed 1 and 0.105 at speed 2. Show starts them
    /// from a scale of zero in X and Y.
    /// </summary>
    private static readonly Vector3[] ShowScales = [new(0.1f, 0.4f, 1), new(1, 0.6f, 1), Vector3.One];
    private static readonly Vector3[] HideScales = [Vector3.One, new(1, 0.6f, 1), Vector3.UnitZ];

    /// <summary>
    /// One view for each data class, kept for reuse. A null is kept too, so a class without a
    /// template is searched for only once.
    /// </summary>
    private readonly Dictionary<Type, TooltipView?> views = [];
    private readonly List<TooltipView> activeTooltips = [];
    private readonly LatestCall autoClose = new();
    private readonly LatestRun showing = new();
    [Inject] private Model model = null!;
    private Func<CancellationToken> getCancellationToken = () => default;
    private Action<TooltipView>? onTooltipInstantiated;
    /// <summary>
    /// The latest data asked for. End clears it, which also calls off a request that is still
    /// waiting for the hide.
    /// </summary>
    private TooltipData? nextTooltip;
    private TooltipView? arriving;
    /// <summary>
    /// The running or last hide. Completed from the start, so the first call begins one of its own.
    /// </summary>
    private Task hiding = Task.CompletedTask;
    private bool isRequested;

    public List<TooltipView> TooltipsTemplates { get; init; } = [];

    public float DefaultSideOffset { get; init; } = 10;

    public UiGroup CanvasGroup { get; init; } = null!;

    public float ShowAnimationsSpeed { get; init; } = 1;

    public float HideAnimationsSpeed { get; init; } = 1;

    public void Initialize(Func<CancellationToken> getToken, Action<TooltipView>? onInstantiated) =>
        (getCancellationToken, onTooltipInstantiated) = (getToken, onInstantiated);

    public MessageAction OnMessageReceived(Message.Ui.ShowTooltip message, bool consumed)
    {
        ShowTooltip(message.Data, message.Caller).Forget();
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.UserInput.OnBackButtonPressed message, bool consumed)
    {
        // A tooltip counts as active until its hide animation is over, so the key is consumed
        // during that as well.
        if (consumed || (activeTooltips.Count == 0 && arriving is null))
            return MessageAction.Ignored;

        End();
        return MessageAction.Consumed;
    }

    // It would lie over the popup.
    public MessageAction OnMessageReceived(Message.ScreenManager.PopupShown message, bool consumed)
    {
        End();
        return MessageAction.Ignored;
    }

    // What it belongs to is gone.
    public MessageAction OnMessageReceived(Message.ScreenManager.PageShown message, bool consumed)
    {
        End();
        return MessageAction.Ignored;
    }

    public async Task ShowTooltip(TooltipData data, UiRect caller)
    {
        // The tap that ends a tooltip may be one on what it belongs to.
        if (activeTooltips.Exists(view => view.Data == data))
        {
            StartHiding();
            return;
        }

        nextTooltip = data;
        // An earlier call is waiting for the hide and will pick up nextTooltip when it resumes, so
        // this one can leave.
        if (isRequested)
            return;

        isRequested = true;
        try
        {
            await HideActiveTooltips(getCancellationToken());
        }
        finally
        {
            // Also after a failed hide; a flag left set would turn away all later requests.
            isRequested = false;
        }

        if (nextTooltip is not { } next)
            return;

        if (GetView(next.GetType()) is not { } view)
        {
            Assert.Fail($"Could not find a tooltip for type {next.GetType().Name}");
            return;
        }

        // A tooltip still arriving is not in activeTooltips, so the hide above has passed it by.
        DropArriving();
        using var run = showing.Start(getCancellationToken());
        arriving = view;
        try
        {
            await Show(view, next, caller, run.Token);
        }
        finally
        {
            // After a newer request, arriving and perhaps this very view belong to that one and
            // must be left alone.
            if (run.IsLatest)
            {
                arriving = null;
                // Show ended early, because the caller vanished or the run was cancelled, so
                // nobody else would switch the view off.
                if (!activeTooltips.Contains(view))
                    PutAway(view);
            }
        }
    }

    /// <summary>Joins a hide that is running already.</summary>
    public Task HideActiveTooltips(CancellationToken token)
    {
        autoClose.Cancel();
        // A joined hide keeps the token it began with. If one throws, activeTooltips stays filled
        // and the next call hides them again.
        return hiding.IsCompleted ? hiding = HideAll(token) : hiding;
    }

    protected override void Subscribe() => MessageHub.Subscribe((object)this, Priority);

    protected override void Unsubscribe() => MessageHub.Unsubscribe((object)this);

    protected override void OnUpdate()
    {
        if (Input.PointerWentUp)
            StartHiding();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        autoClose.Cancel();
        showing.Cancel();
    }

    private static void PutAway(TooltipView view)
    {
        view.Object.Active = false;
        // Place measures the view before the next show shrinks it, so it has to be left at full
        // size.
        view.Content.LocalScale = Vector3.One;
    }

    private static async Task Animate(TooltipView view, Vector3[] scales, float speed, CancellationToken token)
    {
        foreach (var scale in scales)
            await view.Content.TweenScale(scale, StepTime / speed).ToTaskSafe(token);
    }

    private void StartHiding() => HideActiveTooltips(getCancellationToken()).Forget();

    /// <summary>With what is only arriving, which a tap leaves alone: it may be the one that has asked for it.</summary>
    private void End()
    {
        nextTooltip = null;
        DropArriving();
        StartHiding();
    }

    private void DropArriving()
    {
        showing.Cancel();
        if (arriving is not null)
            PutAway(arriving);
        arriving = null;
    }

    private async Task HideAll(CancellationToken token)
    {
        // With no active tooltips this completes at once, and a new one need not wait.
        await Task.WhenAll(activeTooltips.Select(view => Hide(view, token)));
        activeTooltips.Clear();
    }

    private async Task Show(TooltipView view, TooltipData data, UiRect caller, CancellationToken token)
    {
        // The view must be active to be filled and laid out, but stays invisible until it has its
        // place.
        CanvasGroup.Alpha = 0;
        view.Object.Active = true;
        await view.Initialize(data, token);
        await Wait.NextFrame(token);
        // The caller may have been destroyed during the two waits above.
        if (!caller.Exists())
            return;

        Place(view, caller);
        // Visible and shrunk with no wait in between, so the full size does not flash up before
        // the animation.
        CanvasGroup.Alpha = 1;
        view.Content.LocalScale = Vector3.UnitZ;
        await Animate(view, ShowScales, ShowAnimationsSpeed, token);
        activeTooltips.Add(view);
        // The time counts from the end of the animation, not from the request.
        autoClose.Start(data.OverrideDefaultDuration ?? model.Settings.TooltipAutoCloseTime, StartHiding, getCancellationToken());
    }

    private async Task Hide(TooltipView view, CancellationToken token)
    {
        await Animate(view, HideScales, HideAnimationsSpeed, token);
        PutAway(view);
    }

    private TooltipView? GetView(Type dataType)
    {
        if (views.TryGetValue(dataType, out var view))
            return view;

        // The class must match exactly; a template for a base class is not taken.
        view = TooltipsTemplates.Find(template => template.DataType == dataType)?.Copy(Object);
        // Once for each copy and before its first Initialize, which may need what the hook
        // injects.
        if (view != null)
            onTooltipInstantiated?.Invoke(view);
        return views[dataType] = view;
    }

    private void Place(TooltipView view, UiRect caller)
    {
        var content = view.Content;
        Layout.Rebuild(content);
        var orientation = view.Data!.Orientation == None ? Up : view.Data.Orientation;
        var pixelsPerUnit = content.Parent!.WorldScale.AsVector2();
        // World units. With an offset of 10 and a parent scale of 2 the gap is 20; for Up, a
        // target top at 300 and an own bottom at 100 give y = 300 - 100 + 20 = 220, which moves
        // the content by 220 / 2 = 110 of its own units.
        var (own, target, gap) = (content.WorldRect, caller.WorldRect, DefaultSideOffset * pixelsPerUnit);
        var x = orientation switch
        {
            Left => target.Min.X - own.Max.X - gap.X,
            Right => target.Max.X - own.Min.X + gap.X,
            UpLeft or DownLeft => target.Center.X - own.Max.X,
            UpRight or DownRight => target.Center.X - own.Min.X,
            _ => target.Center.X - own.Center.X,
        };
        var y = orientation switch
        {
            Left or Right => target.Center.Y - own.Center.Y,
            Up or UpLeft or UpRight => target.Max.Y - own.Min.Y + gap.Y,
            _ => target.Min.Y - own.Max.Y - gap.Y,
        };
        content.AnchoredPosition += new Vector2(x, y) / pixelsPerUnit;
        view.UpdateStatesVisibility(orientation);

        // Measured again, since the move and the offset of the state have changed the rect.
        var (placed, window) = (content.WorldRect, UiRect.WorldRect);
        // Positive pushes right, negative left, zero when it fits. With a window from 0 to 1000, a
        // gap of 20 and a right edge at 1010, it is 1000 - 20 - 1010 = -30.
        var outside = Math.Max(window.Min.X + gap.X - placed.Min.X, 0) + Math.Min(window.Max.X - gap.X - placed.Max.X, 0);
        view.Nudge(orientation, outside / pixelsPerUnit.X);
    }
}
