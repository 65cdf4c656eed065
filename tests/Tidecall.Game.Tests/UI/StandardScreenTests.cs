/*
 * Runs pages, popups, menus and toasts on an InterfaceHost and checks what is in front, what their
 * callbacks report and when they close. The constructor opens Home, so each test starts there, and
 * waiting for Home is how many of them know that a popup has closed. Navigation is queued and
 * takes time, so state is read after helpers such as Open, Await and Back have run frames. Dispose
 * also fails a test whose host has met problems.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Game.Tests.UI;

public sealed class StandardScreenTests : IDisposable
{
    /// <summary>
    /// Handed to the two blockers below and kept here, so the tap blocker test can see whether back
    /// key and notifications are held back.
    /// </summary>
    private readonly ValueStack<bool> backKey = new(true), notifications = new(true);
    private readonly InterfaceHost host;
    private readonly Page home;

    public StandardScreenTests()
    {
        host = new InterfaceHost(builder =>
        {
            builder.RegisterInstance(new BackButtonBlocker(backKey));
            builder.RegisterInstance(new NotificationsBlocker(notifications));
            builder.RegisterEntryPoint<TappableBlockerService>();
        });
        home = host.Open(NewPage("Home"), "first");
    }

    private enum Tab { Crew, Hold }

    private string? Front => host.Screens.GetTopmostItemName();

    public void Dispose()
    {
        // Copied before the host goes away and asserted after it, so the host is disposed even
        // when there are problems.
        var problems = host.Problems.ToList();
        host.Dispose();
        Assert.Empty(problems);
    }

    [Fact]
    public void TheBackKeyClosesThePopupThenThePageUnlessItsButtonIsHidden()
    {
        var second = host.Open(NewPage("Second"), "second");
        // With a popup above a page, the first back key takes just the popup and leaves Second in
        // front.
        host.OpenPopup(Screen("Popup").Add(new Popup()));
        Back();
        Assert.Equal("Second", Front);

        // Hiding the page's back button also switches off the back key for that page.
        second.BackButton!.Object.Active = false;
        Back();
        Assert.Equal("Second", Front);

        second.BackButton.Object.Active = true;
        host.Tap(second.BackButton);
        host.Await("Home");
        // Going back restores the argument Home was opened with.
        Assert.Equal("first", home.Given);
    }

    /// <summary>
    /// A popup leaves the page visible but no longer active, which is what separates the first two
    /// modes. A page opened on top ends the subscription in all three.
    /// </summary>
    [Theory]
    [InlineData(MessageHubReceiverMode.OnlyWhenVisible, true, true)]
    [InlineData(MessageHubReceiverMode.OnlyWhenActive, true, false)]
    [InlineData(MessageHubReceiverMode.Never, false, false)]
    public void APageListensForAsLongAsItsModeSays(MessageHubReceiverMode mode, bool inFront, bool underPopup)
    {
        var page = host.Open(Screen("Listener").Add(new Page { Mode = mode }));
        Assert.Equal(inFront, host.Hub.IsSubscribed(page));
        host.OpenPopup(Screen("Popup").Add(new Popup()));
        Assert.Equal(underPopup, host.Hub.IsSubscribed(page));
        host.Open(NewPage("Cover"));
        Assert.False(host.Hub.IsSubscribed(page));
    }

    [Fact]
    public void OnlyTheLastAutomaticCloseCountsAndNoneOutlivesItsShowing()
    {
        var popup = host.OpenPopup(Screen("Popup").Add(new Popup()));
        popup.CloseAfter(1);
        // Replaces the close after one second: the popup is still there at 2.5 seconds and gone by
        // 3.5.
        popup.CloseAfter(3);
        host.Run(2.5f);
        Assert.Equal("Popup", Front);
        host.Run(1);
        Assert.Equal("Home", Front);

        host.OpenPopup<object?>("Popup", null);
        // This close is still pending when the popup is hidden by hand. After reopening, three
        // seconds pass, more than the two it was set to, and the popup must stay.
        popup.CloseAfter(2);
        host.Screens.HidePopup("Popup");
        host.Await("Home");
        host.OpenPopup<object?>("Popup", null);
        host.Run(3);
        Assert.Equal("Popup", Front);
    }

    [Fact]
    public void AChoiceIsReportedOnceAndClosingReportsNone()
    {
        var answers = new List<object?>();
        var choices = Enumerable.Range(1, 5).Select(number => new ChoiceDescription($"Way {number}", number)).ToList();
        // Closing without choosing passes a null choice, which is recorded as a null answer.
        var question = new ChoicePopup.Argument("Title", "Which?", choices, (choice, _) => answers.Add(choice?.Value));
        var registry = host.Services.Resolve<UiElementsRegistry>();
        var tracked = host.Record<Message.Tracking.ChoiceTaken>();

        host.OpenPopup(SMItem.SMPopup.ChoicePopup, question);
        // The registry answers only for elements at rest, so the buttons need a few frames first.
        host.Frames(3);
        // Three of the five choices are in the registry. The fourth can still be tapped by its
        // text.
        Assert.Equal(
            ["Way 1", "Way 2", "Way 3"], registry.GetRegisteredComponents().Select(id => registry.GetComponent(id)!.Caption().Text));
        host.Tap("Way 4");
        host.Await("Home");
        host.OpenPopup(SMItem.SMPopup.ChoicePopup, question);
        Back();

        Assert.Equal([4, null], answers);
        // The second showing, closed by the back key, gives an answer of null but no tracking
        // message.
        Assert.Single(tracked);
        Assert.Empty(registry.GetRegisteredComponents());
    }

    [Fact]
    public void TheCallerOfADynamicChoiceGetsBackTheContentItFilled()
    {
        var template = Piece("Content", 400, 100).Add(TextRole.Body.ToLabel());
        var (filled, returned) = (new List<Label>(), new List<Label>());
        // Two rounds are needed to see what becomes of the first content once the popup is shown
        // again.
        for (var round = 0; round < 2; round++)
        {
            host.OpenPopup(SMItem.SMPopup.DynamicContentChoicePopup, new DynamicContentChoicePopup.Argument<Label>(
                "Title", template, filled.Add, (_, content) => returned.Add(content), [new("Yes")]));
            host.Tap("Yes");
            host.Await("Home");
        }

        Assert.Equal(filled, returned);
        // The latest content still exists after its popup has closed, while the one from the round
        // before is destroyed.
        Assert.Equal([true, false], filled.Select(content => content.IsDestroyed));
    }

    [Fact]
    public void AConfirmationIsTrueOnlyByItsButton()
    {
        var answers = new List<bool>();
        // The three ways out are the button, the back key and a tap in the screen's corner,
        // outside the box. Each must report exactly one answer.
        foreach (var close in new Action[] { () => host.Tap("Fine"), Back, () => host.Tap(Vector2.One) })
        {
            host.OpenPopup(SMItem.SMPopup.ConfirmationPopup, new ConfirmationPopup.Argument("Title", "Text", "Fine", answers.Add));
            close();
            host.Await("Home");
        }

        Assert.Equal([true, false, false], answers);
    }

    [Fact]
    public void AToastStaysThreeSecondsAndANewOneTakesItsPlace()
    {
        var toasts = host.Services.Resolve<SystemUtilsService>();
        toasts.DisplayToast("First");
        host.Run(2);
        Assert.True(host.Shows("First"));
        toasts.DisplayToast("Second");
        host.Run(2);
        // Showing the same text again restarts its three seconds. Without that it would vanish one
        // second into the next run of 2.8; with it, it is gone by 2.8 + 0.7 = 3.5.
        toasts.DisplayToast("Second");
        host.Run(2.8f);
        Assert.True(host.Shows("Second"));
        host.Run(0.7f);
        Assert.False(host.Shows("Second"));
    }

    [Fact]
    public void ATabBarSwitchesItsSheetsByTapOrMessage()
    {
        var screen = Screen("Tabs");
        var (crew, hold) = (screen.Area("Crew").Add(new MenuSheet()), screen.Area("Hold").Add(new MenuSheet()));
        var bar = screen.Add(new MenuBar<Tab>
        {
            Buttons = screen.Tabs(100, 800, 400, (Tab.Crew, "Crew"), (Tab.Hold, "Hold")),
            SheetByType = new() { [Tab.Crew] = crew, [Tab.Hold] = hold },
        });
        var changes = new List<(Tab?, bool, bool, bool)>();
        // The states are read inside the handler, which proves that sheets and tabs have switched
        // before the event is raised. Buttons[1] is the tab for Hold.
        bar.OnChanged += key => changes.Add((key, crew.Object.Active, hold.Object.Active, bar.Buttons[1].SelectedStateView.Active));
        host.Show(screen);

        host.Tap("Hold");
        host.Hub.PublishMessage(new Message.Ui.RequestMenuBarSwitch<Tab>(Tab.Crew));
        // Null selects no tab, which hides both sheets.
        bar.SetSelected(null);

        Assert.Equal([(Tab.Hold, false, true, true), (Tab.Crew, true, false, false), (null, false, false, false)], changes);
    }

    [Fact]
    public void AMenuOfPagesShowsOnlyOverItsPagesAndLeadsBetweenThem()
    {
        var menu = Screen("Menu");
        var rail = menu.MenuRail();
        // Select is lazy and each entry adds a tab to the rail, so entries must be enumerated just
        // once, as the overlay's list below does.
        var entries = new[] { "Left", "Right" }.Select((name, index) => rail.MenuTab(index, $"To {name}", "icon-map").Opens(name));
        var overlay = menu.Add(new SMMenuOverlay { VisualHolder = rail, MenuElements = [.. entries] });
        host.Screens.AddOverlaysData([new UIOverlayDescription { Name = "Menu", OverlayTemplate = overlay, BlocksRaycasts = true }]);
        host.Screens.EnqueueShowUIOverlay("Menu");
        host.Frames(2);
        // The overlay has been requested, but Home is not one of the pages its entries lead to, so
        // its rail stays hidden.
        Assert.False(host.Shows("To Left"));

        var right = host.Open(NewPage("Right"));
        var left = host.Open(NewPage("Left"));
        host.Tap("To Right");
        // Stops halfway through the host's 0.2 second transition, when both pages are still
        // moving: the page of the later entry has to be to the right.
        host.Run(0.1f);
        Assert.True(right.UiRect.WorldRect.X > left.UiRect.WorldRect.X);
        host.Await("Right");
        // Looks up the overlay in the scene, because the variable above holds the template it was
        // made from.
        Assert.Equal([false, true], Scenes.Find<SMMenuOverlay>()!.MenuElements.Select(entry => entry.SelectedStateView.Active));

        host.Open(NewPage("Elsewhere"));
        Assert.False(host.Shows("To Left"));
    }

    [Fact]
    public void TheTapBlockerHoldsEverythingBackUntilOneTap()
    {
        var (blocker, states) = (host.Services.Resolve<TappableBlockerService>(), new List<bool>());
        blocker.OnLockStateChanged += states.Add;
        // Releasing a blocker that is not blocking, or blocking twice, raises no event, so states
        // ends with one true and one false.
        blocker.ToggleBlock(false);
        blocker.ToggleBlock(true);
        blocker.ToggleBlock(true);
        host.Frames(3);
        // Fails if even one of the three is still available: back key, notifications or the page's
        // button.
        Assert.False(backKey.Value || notifications.Value || home.BackButton!.Object.CanBeTapped());

        // The tap may land anywhere; it lifts the block without a call to ToggleBlock.
        host.Tap(new Vector2(500));
        host.Frames(3);
        Assert.Equal([true, false], states);
        Assert.True(backKey.Value && notifications.Value && home.BackButton!.Object.CanBeTapped());
    }

    private static Page NewPage(string name)
    {
        var page = new PageFrame(name, name);
        // Page gets the frame's button because the back key depends on whether that button is
        // showing.
        return page.Root.Add(new Page { BackButton = page.BackButton });
    }

    private void Back()
    {
        host.Hub.PublishMessage(new Message.UserInput.OnBackButtonPressed());
        // Half a second outlasts the host's 0.2 second transitions, so the front item can be read
        // right after.
        host.Run(0.5f);
    }

    private sealed class Page : StandardFlowPage<string>
    {
        /// <summary>
        /// Can be set only while the page is being created, so it is fixed before the page opens.
        /// </summary>
        public MessageHubReceiverMode Mode { get; init; } = MessageHubReceiverMode.OnlyWhenActive;

        public string Given => CurrentArgument;

        protected override MessageHubReceiverMode MessageReceiverMode => Mode;
    }

    private sealed class Popup : StandardFlowPopup
    {
        /// <summary>
        /// Gives the tests access to the popup's inherited timer.
        /// </summary>
        public void CloseAfter(float seconds) => ScheduleAutoClose(TimeSpan.FromSeconds(seconds));
    }
}
