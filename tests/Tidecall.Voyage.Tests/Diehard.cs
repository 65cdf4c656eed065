/*
 * Chooses one deed per call of Act, for a player who wants to get to sea. A shown label from Leads
 * comes first, then the button that leads on from the page in front, and once the boating scene is
 * there, a random deed of the monkey or the back key. Each call returns a short account of what
 * was done, or an empty string if nothing could be, so the caller has to let the game run and call
 * again.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Scripted;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;
using Popup = Tidecall.Game.Navigation.SMItem.SMPopup;

namespace Tidecall.Voyage.Tests;

/// <summary>A player who wants to sea whatever happens, and taps whatever leads there. Once there, they try this and that.</summary>
public sealed class Diehard(TestGame game, int seed)
{
    public const string NoPage = "no page";

    /// <summary>
    /// Compared with the whole text of a label, so a changed wording in the game has to be changed
    /// here too.
    /// </summary>
    private static readonly string[] Leads = ["Try again", "Reload", "All right", "Play as guest", "Agree and continue", "Ahoy!"];

    private readonly Monkey monkey = new(game, seed);
    /// <summary>
    /// Shares its seed with the monkey, so a run can be repeated from one number.
    /// </summary>
    private readonly Random random = new(seed);

    /// <summary>Whether anything takes a tap.</summary>
    public static bool HasAWayOn => Scenes.FindAll<IPressHandler>().Concat<object>(Scenes.FindAll<IClickHandler>()).Cast<Component>()
        .Any(target => target.IsActiveAndEnabled && target.Object is UiRect rect && UiGroup.Allows(rect) && rect.CanBeTapped());

    /// <summary>
    /// NoPage stands in while there is no screen manager or it has no topmost item.
    /// </summary>
    public static string Front => ScreenManager.Instance?.GetTopmostItemName() ?? NoPage;

    /// <summary>Yields what was done, if anything could be.</summary>
    public string Act()
    {
        // If several leads are shown, the last one listed is taken.
        var lead = game.ShownLabels().LastOrDefault(
            label => Leads.Contains(label.Text) && label.Object.CanBeTapped() && UiGroup.Allows(label.Object));
        if (lead is not null)
        {
            // Kept before the tap, which may change or remove the label.
            var text = lead.Text;
            game.Tap(lead);
            return $"tapped {text}";
        }

        var front = Front;
        if (front == Page.InitialPage)
            return Tap(Scenes.Find<InitialPage>()?.StartButton);
        if (front == Page.CharacterSelectionPage)
            return Tap(Scenes.Find<CharacterSelectionPage>()?.EnterButton);
        if (front == Page.CharacterCreationPage)
            return CreateHero(Scenes.Find<CharacterCreationPage>());
        if (front == Popup.ConfirmationPopup)
            return Tap(Scenes.Find<ConfirmationPopup>()?.ConfirmButton);
        if (!game.IsInFront(front))
            return "";
        // Next(3) gives 0, 1 or 2, so two times in three the monkey acts, provided the boating
        // scene is loaded.
        if (random.Next(3) > 0 && Scenes.Get(game.Service<ScenesList>().Boating) is not null)
        {
            monkey.Act();
            return monkey.Trail.Split(": ")[^1];
        }

        if (front == Page.BoatingScreen)
            return "";
        game.PressBack();
        return $"went back from {front}";
    }

    private string Tap(Component? target)
    {
        if (target is null || !target.Object.CanBeTapped())
            return "";
        game.Tap(target);
        return $"tapped {target.Object.Name}";
    }

    /// <summary>
    /// Goes one stage further per call: skips the intro, then picks the class, and fills in the
    /// name once its field takes taps.
    /// </summary>
    private string CreateHero(CharacterCreationPage? page)
    {
        if (page is null)
            return "";
        if (page.FtueDirector.IsPlaying)
            return Tap(page.SkipIntroButton);
        if (!page.NameForm.Field.Object.CanBeTapped())
            return Tap(page.SelectButton);
        Tap(page.NameForm.Field);
        // Selects what is in the field, so that typing replaces it instead of adding to it.
        game.PressKeys(Key.LeftControl, Key.A);
        game.Type("Marlow");
        return Tap(page.NameForm.CreateButton);
    }
}
