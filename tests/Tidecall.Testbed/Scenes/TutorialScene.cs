/*
 * Brings a game out to sea and shows it the tutorial's dialogs, highlights, emphasis and element
 * animation one after another. Speak opens a dialog through the screen manager, while Start and Do
 * run the tutorial's action executors with the game's own dependencies. Do waits for an action to
 * end, and Start hands back its task for the case where a picture is wanted halfway. Highlights
 * and emphasis are cancelled by actions of their own, and the last check makes sure that the
 * boating screen is in front again.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using Tidecall.Scripted;
using static Tidecall.Game.Tutorial.HighlightCanvas;
using static Tidecall.Game.Tutorial.TutorialDialogOverlay;

namespace Tidecall.Testbed;

/// <summary>Every dialog layout, and the three ways to point at an element.</summary>
public sealed class TutorialScene : TestScene
{
    /// <summary>
    /// The executors take an element by the name of its id, and nameof keeps that string in step
    /// with the enum.
    /// </summary>
    private const string Avatar = nameof(UiElementId.PlayerCharacterAvatar);

    /// <summary>
    /// Set at the start of Play; Do and Speak can't be used before that.
    /// </summary>
    private TestGame game = null!;

    protected override void Play()
    {
        game = Use(new TestGame()).Start().ToSea().ClosePopups();
        var screens = game.Service<ScreenManager>();

        Step("a dialog that a tap closes");
        Speak(LayoutType.BottomLeft, CharacterType.OriskaIdle, ContinuationIconType.Triangle, "Your first catch",
            "See the bubbles ahead? Something hungry is down there. Your fleet fights by itself, so just hold on to your hat!");
        game.Run(4);
        Picture("bottom");

        Step("a dialog over a round highlight");
        Speak(LayoutType.Top, CharacterType.OriskaSurprised, ContinuationIconType.Circle, "Boss in sight",
            "Ooh, a big one is hiding here! Tap the grumpy face and wake it up.");
        Do(new ShowHighlightActionExecutor(Avatar, default, HighlightingCenterType.Circle, 0.5f, true));
        game.Run(2.5f);
        Picture("top");

        Step("a dialog that counts down, over a square highlight");
        Speak(LayoutType.AlmostTop, CharacterType.OriskaThinking, ContinuationIconType.Square, "Too much stuff",
            "You've outgrown half of this. Pip can melt it down to tide dust.", closesAfter: 5);
        Do(new ShowHighlightActionExecutor(Avatar, default, HighlightingCenterType.RoundedSquare, 0, true));
        game.Run(3);
        Picture("almost-top");
        // With the three seconds before the picture this makes at least six, past the five after
        // which the dialog closes, while the picture itself still finds it open.
        game.Run(3);
        Check("it has closed by itself", !screens.IsVisible(SMItem.SMOverlay.TutorialDialogOverlay));
        // The highlight is separate from the dialog and has to be taken away by itself.
        Do(new CancelHighlightActionExecutor(0.25f));

        Step("emphasis");
        Do(new ShowEmphasizeElementActionExecutor(Avatar, 0.4f, new Vector2(1.3f), true, true, true));
        Picture("emphasis");
        Do(new CancelEmphasizeElementActionExecutor(0.25f));

        Step("an animation on an element");
        // Started without waiting, because Do would return only after the animation and the
        // picture would miss it.
        var animation = Start(new ShowAnimateOnElementActionExecutor(nameof(UiElementId.ChallengeBossButton), "Tap", 0.5f, true));
        game.Run(1.05f);
        Picture("animation");
        game.Finish(animation);
        Check("the game is the player's again", game.IsInFront(SMItem.SMScreen.BoatingScreen));
    }

    /// <summary>
    /// Needs a running game, since the dependencies come from Env.Di. The token can't be cancelled,
    /// so the action ends only by itself.
    /// </summary>
    private Task Start(IActionExecutor action) => action.Inject(Env.Di!).Execute(CancellationToken.None);

    private void Do(IActionExecutor action) => game.Finish(Start(action));

    /// <summary>
    /// Only the bottom-left dialog asks for the overlay; the other two stand over a highlight. A
    /// closesAfter of 0 becomes a zero time span, used for the dialogs that aren't meant to count
    /// down.
    /// </summary>
    private void Speak(
        LayoutType layout, CharacterType pose, ContinuationIconType icon, string title, string text, float closesAfter = 0) =>
        game.Service<ScreenManager>().ShowUIOverlay(
            SMItem.SMOverlay.TutorialDialogOverlay,
            new Argument(
                title, text, layout, ShowOverlay: layout == LayoutType.BottomLeft, ClickClosesPopup: true, TimeSpan.FromSeconds(1),
                TimeSpan.FromSeconds(closesAfter), Vector2.Zero, pose, icon, TypewriterType.Typewriter),
            TransitionType.Default);
}
