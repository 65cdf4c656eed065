/*
 * Gives states and popups their phases and turns each step of their life into a phase change
 * followed by a call on the elements. The calls themselves live in LiveItem; subclasses only
 * decide which elements exist. Instantiate has to come first, since with no elements adopted the
 * later calls reach nobody.
 */
namespace Tidecall.Game.Navigation;

/// <summary>A live state or popup. Its phase is always written before its elements are called.</summary>
public abstract class ActiveItem(StackItemDescription description) : LiveItem<SMStackElement>(description)
{
    /// <summary>
    /// The order matters: AcceptsMessages compares phases by their position.
    /// </summary>
    public enum Phase { Creation, Loading, ContentLoading, EnterAnimation, Ongoing, Background, ExitAnimation, Waiting, Destruction }

    public StackItemDescription Description { get; } = description;

    public Phase CurrentPhase { get; internal set; }

    public override bool IsWaiting => CurrentPhase == Phase.Waiting;

    /// <summary>
    /// Always starts with EnterAnimation and still holds in Waiting, while ForegroundAndBackground
    /// ends with ExitAnimation. A message for a waiting item is therefore taken under the first
    /// option and refused under the second.
    /// </summary>
    public override bool AcceptsMessages => Description.ReceiverOption switch
    {
        MessageReceiverOption.Always => CurrentPhase > Phase.ContentLoading,
        MessageReceiverOption.ForegroundAndBackground => CurrentPhase is >= Phase.EnterAnimation and <= Phase.ExitAnimation,
        MessageReceiverOption.ForegroundOnly => CurrentPhase == Phase.Ongoing,
        _ => false,
    };

    /// <summary>Has the handlers copy its templates. An element whose handler is missing is left out.</summary>
    internal abstract void Instantiate(HandlerRegistry registry);

    internal virtual void CallOnCreation() => In(Phase.Creation).Create();

    internal Task CallLoadingTask() => In(Phase.Loading).Load();

    internal Task CallContentLoadingTask() => In(Phase.ContentLoading).LoadContent();

    /// <summary>
    /// Leaves the phase as it is, so an argument can be passed at any step.
    /// </summary>
    internal void CallOnArgument(object? argument, bool isCachedArgument, string? previousItem, bool goingForward) =>
        Elements.ForEach(element => element.OnArgument(argument, isCachedArgument, previousItem, goingForward));

    internal void CallOnEnterAnimation(float time) => In(Phase.EnterAnimation).Enter(time);

    internal void CallOnForeground(bool goingForward) => In(Phase.Ongoing).ComeToFront(goingForward);

    internal void CallOnBackground(bool fromForeground) => In(Phase.Background).LeaveFront(fromForeground);

    internal void CallOnExitAnimation(float time) => In(Phase.ExitAnimation).Exit(time);

    internal void CallOnWaiting() => In(Phase.Waiting).StartWaiting();

    internal void Free() => In(Phase.Destruction).Free("element");

    /// <summary>
    /// Returns the item so that the phase is set before the chained call runs; it stays set if that
    /// call throws.
    /// </summary>
    private ActiveItem In(Phase phase)
    {
        CurrentPhase = phase;
        return this;
    }
}
