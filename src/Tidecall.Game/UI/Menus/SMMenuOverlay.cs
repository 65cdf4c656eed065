/*
 * Highlights the menu entry of the current page and queues navigation when an entry is clicked.
 * Both clicks and PageShown messages end in Mark, so the highlight also follows page changes that
 * began elsewhere.
 */
using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>A menu of pages: it slides between them in its own order and shows only while one of them does.</summary>
public class SMMenuOverlay : StandardFlowOverlay, IMessageReceiver<Message.ScreenManager.PageShown>
{
    private string? currentScreenName;

    public SceneObject VisualHolder { get; init; } = null!;

    public List<SMMenuElement> MenuElements { get; init; } = [];

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        VisualHolder.Active = false;
        foreach (var element in MenuElements)
            element.Button.OnClick += () => Navigate(element.ScreenType);
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PageShown message, bool consumed)
    {
        // An unlisted page hides the menu but leaves currentScreenName, so the next slide is
        // measured from the last listed page.
        var isListed = IndexOf(message.Element.Name) >= 0;
        if (isListed)
            Mark(message.Element.Name);
        VisualHolder.Active = isListed;
        return MessageAction.Ignored;
    }

    private void Navigate(string screenName)
    {
        // Compared before Mark overwrites the current name. Going from entry 2 to 0 slides left to
        // right; with no current page its index is -1, so any listed entry slides right to left.
        var transition = IndexOf(screenName) > IndexOf(currentScreenName) ? Transition.RightToLeftSlide : Transition.LeftToRightSlide;
        ScreenManager.EnqueueGoToState(screenName, transition, doNotUnwindStack: true);
        Mark(screenName);
    }

    private void Mark(string screenName)
    {
        currentScreenName = screenName;
        foreach (var element in MenuElements)
            element.SetSelected(element.ScreenType == screenName);
    }

    private int IndexOf(string? screenName) => MenuElements.FindIndex(element => element.ScreenType == screenName);
}
