using Tidecall.Game.Config;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>A page that receives hub messages and goes back by key or button.</summary>
public class StandardFlowPage : SMPage, IMessageReceiver<Message.UserInput.OnBackButtonPressed>
{
    /// <summary>While its object is switched off, the back key does nothing either.</summary>
    public PressReleaseButton? BackButton { get; init; }

    [Inject]
    protected Model Model { get; private set; } = null!;

    [Inject]
    protected ScreenManager ScreenManager { get; private set; } = null!;

    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenActive;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        BackButton?.OnClick += HandleBackPressed;
    }

    public virtual MessageAction OnMessageReceived(Message.UserInput.OnBackButtonPressed message, bool consumed)
    {
        // Some pages also hear messages while a popup covers them.
        if (consumed || !IsInForeground)
            return MessageAction.Ignored;

        HandleBackPressed();
        return MessageAction.Consumed;
    }

    protected virtual void HandleBackPressed()
    {
        if (BackButton is not { Object.Active: false })
            ScreenManager.GoBack(TransitionType.Default);
    }
}

/// <summary>Keeps the argument it was opened with, also when the player comes back to it.</summary>
public class StandardFlowPage<TArgument> : StandardFlowPage where TArgument : class
{
    // Not "Argument": that is the name of the nested class of most heirs.
    protected TArgument CurrentArgument { get; private set; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        if (goingForward)
            CurrentArgument = (TArgument)argument!;
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
    }
}
