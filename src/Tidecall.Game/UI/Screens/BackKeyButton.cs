using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>
/// On the button that closes a panel inside a page or popup: while it is in sight, the back key taps it and reaches nothing below.
/// </summary>
public sealed class BackKeyButton : ComponentSubscriber, IMessageReceiver<Message.UserInput.OnBackButtonPressed>
{
    /// <summary>Before popups and pages.</summary>
    private const int Priority = 20;

    public MessageAction OnMessageReceived(Message.UserInput.OnBackButtonPressed message, bool consumed)
    {
        if (consumed || Object.GetAbove<SMStackElement>() is { IsInForeground: false })
            return MessageAction.Ignored;

        if (UiSystem.Current.HitTest(UiRect.WorldRect.Center)?.Object.IsAtOrBelow(Object) == true)
            Object.Require<PressReleaseButton>().Click();
        return MessageAction.Consumed;
    }

    protected override void Subscribe() => MessageHub.Subscribe(this, Priority);
}
