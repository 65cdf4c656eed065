/*
 * Plays the game by looking and tapping until a test's condition holds. PlayUntil alternates
 * between one Act and a short run of the game. Act follows the guide first: a highlighted element,
 * then a dialog, and only when neither is there and the tutorial leaves room does PlayFreely
 * choose by the page in front. Taps on components end in the private Tap, which makes them exact
 * or trembling.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;

namespace Tidecall.Scripted;

/// <summary>
/// A player who taps what the guide shows. Left alone, they go back to the sea, and wake one boss after the other and smelt once taught to.
/// </summary>
/// <param name="tremble">Makes their hand tremble.</param>
public sealed class Newcomer(TestGame game, Random? tremble = null)
{
    private const float Glance = 0.5f, Stride = 0.1f;

    /// <summary>The ids of the highlighted elements that were tapped.</summary>
    public List<string> Tapped { get; } = [];

    public IReadOnlySet<string> Learned => game.Service<TutorialService>().CompletedCheckpoints;

    /// <summary>The element that is highlighted and waits for its tap.</summary>
    public UberUiComponent? Shown =>
        game.Service<ScreenClickBlocker>().Locked ? null : Scenes.Find<HighlightCanvas>()?.Target;

    public bool IsSpokenTo => game.Service<ScreenManager>().IsVisible(SMItem.SMOverlay.TutorialDialogOverlay);

    public bool IsBeingTaught => game.Service<MechanicsAvailabilityService>().BlockingTutorial.Value;

    // One smelting doesn't always pay for the workshop's first rank.
    private bool WantsDust =>
        Learned.Contains("smelting") && !Learned.Contains("workshop") && game.Service<CharacterStateStatsTracker>().CanDoAutoSmelt == 1;

    /// <summary>
    /// False while nothing is highlighted, even if the id has no element either; a bare comparison
    /// would find null equal to null.
    /// </summary>
    public bool IsShown(UiElementId id) => Shown is { } shown && shown == Element(id);

    public void PlayUntil(Func<bool> condition, float seconds = 1800)
    {
        // The condition is checked before the first act and before the time limit, so one that
        // already holds costs no tap, and one that comes true in the last run still counts. The
        // limit is measured on the game's Clock.
        for (var end = Clock.Time + seconds; !condition(); game.Run(Glance, Stride))
        {
            if (Clock.Time > end)
            {
                throw new TimeoutException(
                    $"Stuck on {game.Service<ScreenManager>().GetTopmostItemName()} at stage " +
                    $"{game.Service<CharacterStateStatsTracker>().MainPlotStage}, having learned [{string.Join(", ", Learned)}] " +
                    $"and tapped [{string.Join(", ", Tapped)}]. {string.Join('\n', game.Problems.Take(3))}");
            }

            Act();
        }
    }

    private UberUiComponent? Element(UiElementId id) => game.Service<UiElementsRegistry>().GetComponent(id);

    private void Act()
    {
        if (Shown is { } shown)
        {
            // An element can be registered under several ids. The first that differs from its own
            // Id is noted, and its own only if there is no other.
            Tapped.Add(game.Service<UiElementsRegistry>().GetRegistrationIds(shown).Find(id => id != shown.Id) ?? shown.Id);
            Tap(shown.ButtonRect);
        }
        else if (IsSpokenTo)
        {
            Tap(Scenes.Find<TutorialDialogOverlay>()!.Object);
        }
        else if (!game.Service<BackButtonBlocker>().Locked || !IsBeingTaught)
        {
            PlayFreely();
        }
    }

    private void PlayFreely()
    {
        // At sea, missing dust goes before the next boss. With neither to do, the player just lets
        // time pass.
        if (game.IsInFront(SMItem.SMScreen.BoatingScreen))
        {
            if (WantsDust)
                TapIfPossible(UiElementId.InventoryButton);
            else if (Learned.Contains("boss_in_sight"))
                TapIfPossible(UiElementId.ChallengeBossButton);
        }
        else if (game.IsInFront(SMItem.SMScreen.InventoryPage) && WantsDust)
        {
            TapIfPossible(UiElementId.AutoSmeltGearButton);
        }
        else if (game.IsInFront(SMItem.SMPopup.AutoSmeltConfirmationPopup))
        {
            Tap(Scenes.Find<AutoSmeltConfirmationPopup>()!.AcceptButton.Object);
        }
        else if (game.IsInFront(SMItem.SMPopup.QuickBattleInitialization) && !Learned.Contains("in_a_hurry"))
        {
            // Once this lesson is learned the branch no longer applies, and the popup falls
            // through to the last one, which leaves it.
            TapIfPossible(UiElementId.QuickBattleStartButton);
        }
        else if (game.IsInFront(SMItem.SMPopup.TeamChangePopup) && game.Shows("Ahoy!"))
        {
            game.Tap("Ahoy!");
        }
        else if (!TapIfPossible(UiElementId.ExploreButton))
        {
            // Whatever page or popup has no use here is left by the explore button, or by Back
            // where that can't be tapped.
            game.PressBack();
        }
    }

    /// <summary>
    /// Tells whether it tapped. An element that is missing, not interactable or out of reach gives
    /// false and no tap, which PlayFreely relies on to fall back to Back.
    /// </summary>
    private bool TapIfPossible(UiElementId id)
    {
        if (Element(id) is not { Interactable: true } button || !button.Object.CanBeTapped())
            return false;

        Tap(button.Object);
        return true;
    }

    private void Tap(SceneObject target)
    {
        if (tremble is null)
            game.Tap(target);
        else
            game.Fumble(((UiRect)target).WorldRect.Center, tremble);
    }
}
