/*
 * Goes through the team screens in one game, with each change building on the team left by the
 * last. Look waits for a screen, lets it settle and takes the picture; Confirm does this for the
 * team change popup and then dismisses it. After a confirmed change the team page is awaited again
 * before the next tap, because the popup was in front of it.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>A look at a teammate, the team page with its searches, and each kind of team change.</summary>
public sealed class TeamScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().CreateHero("WilhelminaMo").ClosePopups().JumpToStage(14);
        Step("a teammate");
        game.TapElement(UiElementId.TeamCharacterAvatar2);
        Look(game, SMItem.SMPopup.TeamDetailsPopup, "details");
        game.PressBack();

        Step("my team");
        game.ClosePopups().TapElement(UiElementId.TeamButton);
        Look(game, SMItem.SMScreen.TeamManagementPage, "mine");
        game.TapElement(UiElementId.MyTeamFirstMemberKickButton);
        Look(game, SMItem.SMScreen.TeamManagementPage, "kick");

        Step("join a team");
        game.Tap("Find crew");
        Look(game, SMItem.SMScreen.TeamManagementPage, "find-team");
        game.TapElement(UiElementId.FindTeamFirstTeamJoinButton);
        game.AwaitFront(SMItem.SMPopup.ChoicePopup);
        game.TapElement(UiElementId.ConfirmationPopupChoice1);
        Confirm(game, "joined");

        Step("invite a player");
        game.AwaitFront(SMItem.SMScreen.TeamManagementPage);
        game.Tap("Find players");
        Look(game, SMItem.SMScreen.TeamManagementPage, "find-players");
        game.TapElement(UiElementId.FindPlayerFirstMemberInviteButton);
        Look(game, SMItem.SMPopup.DynamicContentChoicePopup, "replace");
        game.Tap("Swap");
        Confirm(game, "replaced");

        Step("news of newcomers");
        game.AwaitFront(SMItem.SMScreen.TeamManagementPage);
        game.PressBack();
        // The characters the team service offers for replacement stand in as the newcomers, and
        // the message is published by hand, so the popup appears without anybody joining.
        var newcomers = TeamChangeData.NewPlayersJoined(game.ClosePopups().Service<TeamService>().GetCharactersToReplace(null));
        game.Service<IMessageHub>().PublishMessage(new Message.State.TeamChanged(newcomers));
        Confirm(game, "newcomers");
        game.ClosePopups();
    }

    /// <summary>
    /// Takes the screen's name as a plain string, so pages and popups both fit. The second of
    /// running comes after the wait, to let the opening finish before the picture.
    /// </summary>
    private void Look(TestGame game, string screen, string picture)
    {
        game.AwaitFront(screen);
        game.Run(1);
        Picture(picture);
    }

    /// <summary>
    /// The tap on the popup's button comes after the picture, and callers rely on it to clear the
    /// way for their next step.
    /// </summary>
    private void Confirm(TestGame game, string picture)
    {
        Look(game, SMItem.SMPopup.TeamChangePopup, picture);
        game.Tap("Ahoy!");
    }
}
