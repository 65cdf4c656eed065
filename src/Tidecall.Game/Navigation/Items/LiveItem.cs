/*
 * Keeps the elements of one item together with the handlers that hold them, and passes the steps
 * of its life on to them in the order of adoption. Subclasses fill both lists through Adopt and
 * set their phase before calling the protected steps. Apart from that it tracks whether
 * initialisation, loading and the first foreground are done.
 */
namespace Tidecall.Game.Navigation;

/// <summary>A state, popup or overlay whose elements exist: turns each step of a navigation into calls on all of them.</summary>
public abstract class LiveItem<TElement>(ItemDescription description) : ILiveItem where TElement : SMElement
{
    /// <summary>
    /// Cleared on waiting, so the next time in front counts as a first one again.
    /// </summary>
    private bool firstForegroundDone;
    /// <summary>
    /// How many first foregrounds there have been, across all waitings.
    /// </summary>
    private int firstForegroundIteration;
    private bool initializeDone;

    public string Name => description.Name;

    /// <summary>The real time at which it was created or last left the front.</summary>
    public float LastUsedAt { get; private set; }

    public bool IsLoaded { get; private set; }

    public abstract bool IsWaiting { get; }

    public abstract bool AcceptsMessages { get; }

    /// <summary>The handlers that hold its elements.</summary>
    internal List<SMHandler> Handlers { get; } = [];

    private protected List<TElement> Elements { get; } = [];

    /// <summary>
    /// Doesn't check AcceptsMessages itself; HeldMessages does so before it delivers.
    /// </summary>
    void ILiveItem.CallOnMessage(MessageDescription message)
    {
        foreach (var element in Elements)
            element.OnMessage(message.Content, message.SenderObject, message.TimeWhenSent, message.ForegroundStateWhenSent);
    }

    public override string ToString() => Name;

    /// <summary>
    /// Runs once in the item's life, waiting or not. The flag is set last, so if an element throws,
    /// a later call starts again with all of them.
    /// </summary>
    internal void CallOnInitialize()
    {
        if (!initializeDone)
            Elements.ForEach(element => element.OnInitialize());
        initializeDone = true;
    }

    internal void CallOnShow() => Elements.ForEach(element => element.OnShow());

    internal void CallOngoing() => Elements.ForEach(element => element.Ongoing());

    /// <summary>
    /// World handlers are passed over, as they have no group to switch.
    /// </summary>
    internal void SetInteractable(bool interactable)
    {
        foreach (var handler in Handlers)
            (handler as SMRectHandler)?.SetInteractable(Name, interactable);
    }

    internal void ResetPose()
    {
        foreach (var handler in Handlers)
            (handler as SMRectHandler)?.Manipulate(Name, Pose.Rest, 1);
    }

    /// <summary>Ends the elements, whatever they have to say against it.</summary>
    private protected void Free(string kind)
    {
        // A failing element is logged and skipped, so the others still hear of their end and the
        // containers are still removed. RemoveItem comes last because it destroys the objects.
        foreach (var element in Elements)
        {
            try
            {
                element.OnDestruction();
            }
            catch (Exception failure)
            {
                PlatformLog.Error(
                    $"SM:: The {kind} {Name} throw an exception while OnDestruction was called: {failure.GetType()}, " +
                    $"message: {failure.Message}");
            }
        }

        Handlers.ForEach(handler => handler.RemoveItem(Name));
    }

    /// <summary>
    /// The only way into both lists, so a handler is noted for each element.
    /// </summary>
    private protected T Adopt<T>(SMHandler handler, T element) where T : TElement
    {
        Handlers.Add(handler);
        Elements.Add(element);
        return element;
    }

    private protected void Create()
    {
        LastUsedAt = Clock.RealTime;
        Elements.ForEach(element => element.OnCreation(Name));
    }

    /// <summary>
    /// IsLoaded turns true only when all elements have finished; if one fails, it stays false and
    /// the exception reaches whoever awaits.
    /// </summary>
    private protected async Task Load()
    {
        await Task.WhenAll(Elements.ConvertAll(element => element.LoadingTask()));
        IsLoaded = true;
    }

    private protected Task LoadContent() => Task.WhenAll(Elements.ConvertAll(element => element.ContentLoadingTask()));

    private protected void Enter(float time)
    {
        foreach (var element in Elements)
            element.OnEnterAnimation(time);
    }

    private protected void Exit(float time)
    {
        foreach (var element in Elements)
            element.OnExitAnimation(time);
    }

    private protected void ComeToFront(bool goingForward)
    {
        // The first time in front passes iteration 0. Coming back from the background makes no
        // such call, but after a waiting the next one passes 1. The flag and the count change
        // before the elements are called, so a throwing element doesn't bring the same iteration
        // round again.
        var (isFirst, iteration) = (!firstForegroundDone, firstForegroundIteration);
        firstForegroundDone = true;
        if (isFirst)
            firstForegroundIteration++;

        foreach (var element in Elements)
        {
            if (isFirst)
                Host.Guard(() => element.OnFirstForeground(iteration, goingForward));
            (element as SMStackElement)?.IsInForeground = true;
            element.OnForeground(goingForward);
        }
    }

    /// <summary>
    /// IsInForeground is already false when an element gets OnBackground.
    /// </summary>
    private protected void LeaveFront(bool fromForeground)
    {
        LastUsedAt = Clock.RealTime;
        foreach (var element in Elements)
        {
            (element as SMStackElement)?.IsInForeground = false;
            element.OnBackground(fromForeground);
        }
    }

    private protected void StartWaiting()
    {
        firstForegroundDone = false;
        Elements.ForEach(element => element.OnWaiting());
    }
}

/// <summary>
/// Lets HeldMessages serve items of differing element types alike.
/// </summary>
internal interface ILiveItem
{
    string Name { get; }

    bool AcceptsMessages { get; }

    void CallOnMessage(MessageDescription message);
}

/// <summary>
/// Keeps the time and foreground state of the sending, which may be long past when a held message
/// is delivered.
/// </summary>
internal readonly record struct MessageDescription(
    object Content, object? SenderObject, float TimeWhenSent, string? ForegroundStateWhenSent);
