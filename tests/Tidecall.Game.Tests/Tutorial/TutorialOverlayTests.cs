/*
 * Checks what the player sees and can tap while a tutorial speaks, highlights, emphasizes or
 * animates an element. Each test gets a fresh game at sea with its popups closed. Start injects an
 * executor and returns its running task, so time passes only through the game's Run, Frames and
 * Finish, and a test can look at the task halfway. Show lets the highlight and the emphasis go
 * through the same checks, and Speak opens the dialog and returns its active layout.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using Tidecall.Scripted;
using static Tidecall.Game.Tutorial.HighlightCanvas;
using static Tidecall.Game.Tutorial.TutorialDialogOverlay;

namespace Tidecall.Game.Tests;

public sealed class TutorialOverlayTests : IDisposable
{
    private const string Wheel = nameof(UiElementId.SettingsButton);

    private readonly TestGame game = new TestGame().Start().ToSea().ClosePopups();

    private bool IsSpeaking => game.Service<ScreenManager>().IsVisible(SMItem.SMOverlay.TutorialDialogOverlay);

    private bool IsBlocked => game.Service<ScreenClickBlocker>().Locked;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_first_tap_completes_the_text_and_only_a_late_one_closes_while_a_countdown_ignores_the_games_speed()
    {
        var layout = Speak(closesAfter: 0);
        game.Run(0.4f);
        game.Tap(Vector2.One);
        Assert.Equal(("Welcome aboard", false), (layout.MessageTypewriter.Label.Text, layout.MessageTypewriter.IsTyping));
        // Comes right after the tap that completed the text, so it must not close the dialog. The
        // same tap one second later does.
        game.Tap(Vector2.One);
        game.Run(1);
        Assert.True(IsSpeaking);
        game.Tap(Vector2.One);
        game.Run(0.4f);
        Assert.False(IsSpeaking);

        Speak(closesAfter: 3);
        game.Run(0.3f);
        // At half speed the remaining 3.5 seconds would count as 1.75, or 2.05 in all, and the
        // countdown of 3 would not be over at the last check. It is, so it runs on real time.
        Clock.TimeScale = 0.5f;
        game.Run(2.7f);
        Assert.True(IsSpeaking);
        Assert.InRange(layout.ContinuationIcons[ContinuationIconType.Circle].Value, 0.5f, 0.65f);
        game.Run(0.8f);
        Assert.False(IsSpeaking);
    }

    [Fact]
    public void A_double_tap_completes_the_text_or_closes_the_dialog_and_touches_nothing_beneath()
    {
        var (layout, blocker, place) = (Speak(closesAfter: 0), game.Service<ScreenClickBlocker>(), Element(UiElementId.SettingsButton));
        // The dialog has to take its own taps even while the rest of the screen is locked.
        blocker.ToggleLock(this, true);
        game.Run(0.6f);
        DoubleTap();
        Assert.False(layout.MessageTypewriter.IsTyping);
        game.Run(1);
        Assert.True(IsSpeaking);

        // The first tap closes the dialog and the lock is lifted before the second, which lands on
        // the settings button. The boating screen must still be in front, so the closing dialog
        // itself has to absorb that tap. The single tap afterwards shows that the button does work
        // there.
        DoubleTap(() => blocker.ToggleLock(this, false));
        game.Run(1);
        Assert.Equal((false, true), (IsSpeaking, game.IsInFront(SMItem.SMScreen.BoatingScreen)));
        game.Tap(place);
        game.AwaitFront(SMItem.SMScreen.SettingsPage);

        void DoubleTap(Action? meanwhile = null)
        {
            var pixel = ((UiRect)place).WorldRect.Center;
            game.Tap(pixel);
            meanwhile?.Invoke();
            game.Run(0.4f);
            game.Tap(pixel);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_the_shown_element_takes_taps_also_after_the_window_has_changed(bool isHighlight)
    {
        // The task ends once the element is shown, but the effect stays until the matching cancel
        // executor runs.
        game.Finish(Show(isHighlight, Wheel));

        // Changes from portrait to landscape and back to a narrower portrait move the button, and
        // the area open to taps has to follow it each time.
        foreach (var size in new Vector2[] { new(720, 1280), new(1600, 900), new(540, 1200) })
        {
            Device.Current.ScreenSize = size;
            game.Run(1);
            Assert.True(Element(UiElementId.SettingsButton).CanBeTapped());
            Assert.False(Element(UiElementId.InventoryButton).CanBeTapped());
            Assert.True(game.Service<BackButtonBlocker>().Locked);
        }

        game.Finish(Start(isHighlight ? new CancelHighlightActionExecutor(0.25f) : new CancelEmphasizeElementActionExecutor(0.25f)));
        game.Frames(2);
        Assert.True(Element(UiElementId.InventoryButton).CanBeTapped());
        Assert.True(game.Service<MechanicsAvailabilityService>().Notifications.Value);
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_shown_is_whoever_bears_the_id_now_and_without_a_bearer_the_player_is_free(bool isHighlight)
    {
        const string Prize = "Prize";
        var registry = game.Service<UiElementsRegistry>();
        var (first, second) = (Element(UiElementId.SettingsButton), Element(UiElementId.InventoryButton));
        // Gives the button a second id, so the bearer of "Prize" can change while both buttons
        // stay registered under their own ids.
        registry.Register(Prize, first.Get<UberUiComponent>()!);
        game.Finish(Show(isHighlight, Prize));
        Assert.Equal((true, false), (first.CanBeTapped(), second.CanBeTapped()));

        registry.Unregister(Prize);
        // The show action is not repeated: it has to look the id up again while it is active and
        // move to the new bearer.
        registry.Register(Prize, second.Get<UberUiComponent>()!);
        game.Run(0.2f);
        Assert.Equal((false, true), (first.CanBeTapped(), second.CanBeTapped()));

        registry.Unregister(Prize);
        // Nobody bears the id now, and a highlight without an element would lock the player out,
        // so both buttons must be free again.
        game.Run(0.6f);
        Assert.Equal((true, true), (first.CanBeTapped(), second.CanBeTapped()));
    }

    [Fact]
    public void An_element_that_never_comes_blocks_the_player_for_five_seconds_at_most()
    {
        var mechanics = game.Service<MechanicsAvailabilityService>();
        mechanics.BlockingTutorial.SetValue(true, 10);
        using var cancellation = new CancellationTokenSource();
        // Only the highlight gets the token, so the cancellation below cannot touch the emphasis.
        var highlight = Start(new ShowHighlightActionExecutor("Nowhere", default, default, 0, true), cancellation.Token);
        var emphasis = Start(new ShowEmphasizeElementActionExecutor("Nowhere", 0, Vector2.One, true, true, true));
        game.Run(4.9f);
        Assert.True(IsBlocked);

        // 4.9 + 0.2 = 5.1 seconds, just past the limit of 5. The block is lifted then, but the two
        // tasks differ: the emphasis gives up and completes, while the highlight stays pending
        // until it is cancelled.
        game.Run(0.2f);
        Assert.Equal((false, true), (IsBlocked, mechanics.BackButton.Value));
        Assert.Equal((false, true), (highlight.IsCompleted, emphasis.IsCompleted));
        Assert.Contains("Could not find element with id 'Nowhere' during 5s.", Assert.Single(game.Problems).Text);

        cancellation.Cancel();
        game.Frames(2);
        // BlockingTutorial has been true all along. The back button is available only while the
        // highlight is pending, and its cancellation takes that away again.
        Assert.Equal((true, false), (highlight.IsCanceled, mechanics.BackButton.Value));
    }

    [Fact]
    public void A_second_animation_outlives_the_one_that_it_stops()
    {
        var canvas = Scenes.Find<AnimateOnElementCanvas>()!;
        var first = Start(new ShowAnimateOnElementActionExecutor(Wheel, "Tap", 0.5f, true));
        game.Run(1);
        var second = Start(new ShowAnimateOnElementActionExecutor(Wheel, "Tap", 0.5f, true));
        game.Run(1);
        // Starting the second animation completes the first one's task. The first must clean up
        // only after itself: the one remaining child and the block on the screen now belong to the
        // second.
        Assert.Equal((true, false, true), (first.IsCompleted, second.IsCompleted, IsBlocked));
        Assert.Single(canvas.Container.Children);

        game.Finish(Start(new CancelAnimateOnElementActionExecutor()));
        // Allows 0.6 seconds for a fade of 0.5. The extra frames before the check let the removed
        // child and the block disappear.
        game.Finish(second, seconds: 0.6f);
        game.Frames();
        Assert.Equal((0, 0f, false), (canvas.Container.Children.Count, canvas.Black.Alpha, IsBlocked));
    }

    private static Task Start(IActionExecutor action, CancellationToken token = default) => action.Inject(Env.Di!).Execute(token);

    private static Task Show(bool isHighlight, string id) => Start(isHighlight
        ? new ShowHighlightActionExecutor(id, default, HighlightingCenterType.Circle, 0.5f, true)
        : new ShowEmphasizeElementActionExecutor(id, 0.5f, new Vector2(1.3f), true, true, true));

    /// <summary>
    /// Looks the button up at the time of the call, so the id must be registered by then.
    /// </summary>
    private SceneObject Element(UiElementId id) => game.Service<UiElementsRegistry>().GetComponent(id)!.Object;

    /// <summary>
    /// A closesAfter of 0 means no countdown, and the dialog waits for taps. Two frames pass before
    /// the layout is picked, and Single fails unless exactly one layout is active.
    /// </summary>
    private TutorialDialogOverlayItem Speak(float closesAfter)
    {
        var dialog = new Argument(
            "Ahoy", "Welcome aboard", LayoutType.Top, ShowOverlay: true, ClickClosesPopup: true, TimeSpan.FromSeconds(1),
            TimeSpan.FromSeconds(closesAfter), Vector2.Zero, default, ContinuationIconType.Circle, TypewriterType.Typewriter);
        game.Service<ScreenManager>().ShowUIOverlay(SMItem.SMOverlay.TutorialDialogOverlay, dialog, TransitionType.Default);
        game.Frames(2);
        return Scenes.Find<TutorialDialogOverlay>()!.Layouts.Single(layout => layout.Object.Active);
    }
}
