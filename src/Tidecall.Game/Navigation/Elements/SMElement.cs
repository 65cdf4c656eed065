namespace Tidecall.Game.Navigation;

/// <summary>
/// A page, popup, overlay or world element. The screen manager calls it in this order: creation, loading; then for every
/// showing argument, content loading, initialise (once), show, enter animation, foreground, ongoing, background, exit
/// animation, waiting; at last destruction. A waiting element is hidden but keeps its state.
/// </summary>
public abstract class SMElement : Component
{
    /// <summary>The name of the state, popup or overlay that owns the element.</summary>
    public string Name { get; private set; } = "";

    [Inject]
    protected IMessageHub MessageHub { get; private set; } = null!;

    /// <summary>An element that listens calls the base of each callback that it overrides.</summary>
    protected virtual MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.Never;

    /// <summary>Those with a higher one hear a message first.</summary>
    protected virtual int MessagePriority => 0;

    /// <summary>Overrides call the base first.</summary>
    public virtual void OnCreation(string myName) => Name = myName;

    /// <summary>Once after creation; the navigation waits for it.</summary>
    public virtual Task LoadingTask() => Task.CompletedTask;

    /// <summary>Before every showing, after the argument; the navigation waits for it.</summary>
    public virtual Task ContentLoadingTask() => Task.CompletedTask;

    public virtual void OnMessage(object message, object? sender, float timeWhenSent, string? foregroundStateWhenSent) { }

    /// <summary>Once, before the first <see cref="OnShow"/>.</summary>
    public virtual void OnInitialize() { }

    public virtual void OnShow() { }

    public virtual void OnEnterAnimation(float normAnimTime) { }

    /// <summary>Before <see cref="OnForeground"/> when the element was hidden, not when it was only covered by a popup.</summary>
    public virtual void OnFirstForeground(int foregroundIteration, bool goingForward) =>
        Listen(MessageHubReceiverMode.OnlyWhenVisible);

    public virtual void OnForeground(bool goingForward) => Listen(MessageHubReceiverMode.OnlyWhenActive);

    /// <summary>Every frame while in front.</summary>
    public virtual void Ongoing() { }

    /// <param name="fromForeground">False when it is being made ready to stand behind a popup or a transparent state.</param>
    public virtual void OnBackground(bool fromForeground) => StopListening(MessageHubReceiverMode.OnlyWhenActive);

    public virtual void OnExitAnimation(float normAnimTime) { }

    public virtual void OnWaiting() => StopListening(MessageHubReceiverMode.OnlyWhenVisible);

    public virtual void OnDestruction() => StopListening(MessageReceiverMode);

    private void Listen(MessageHubReceiverMode mode)
    {
        if (mode == MessageReceiverMode)
            MessageHub.Subscribe(this, MessagePriority);
    }

    private void StopListening(MessageHubReceiverMode mode)
    {
        if (mode == MessageReceiverMode && mode != MessageHubReceiverMode.Never)
            MessageHub.Unsubscribe(this);
    }
}
