/*
 * Checks what a player sees when the crew changes: a popup that tells the news piece by piece, the
 * sea and stage the hero is moved to, and the details of crew mates. A test prepares the crew and
 * the scripted server's answers, sails to a stage, then pushes a notification or publishes a
 * message and reads the result off the screen. Confirm, from the base class, ties the steps
 * together, since it waits for the popup, checks its text and taps the button that moves on.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.Screens;

public sealed class TeamPopupTests : TeamScreenRig
{
    /// <summary>
    /// Looked up anew on each access, so it follows the open scenes; read it while the popup is
    /// open, since a failed search gives null.
    /// </summary>
    private static TeamChangePopup Popup => Scenes.Find<TeamChangePopup>()!;

    private static string Sky => Scenes.Active.Name;

    [Fact]
    public void EveryChangeIsToldInOrderWhetherItComesBeforeDuringOrAtTheEndOfAShowing()
    {
        Sail(stage: 12);
        // The crew request stays unanswered, so the two announced changes and Di's leaving gather
        // while the boating screen is still in front.
        Server.Hold<GetTeamRequest>();
        Announce("Bob", "Cy");
        Announce("Cy", "<color=#F00>Di");
        Game.Run(1);
        Push(new LeftTeamNotification { LeftTeammate = Brief("Di") });
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        Server.Answer<GetTeamRequest>(Team);
        // Answer sets what later requests get, while Reply serves the one held so far; the popup
        // is awaited after both.
        Server.Reply<GetTeamRequest>(Team);
        AwaitFront(ChangePopup);
        Push(new KickedFromTeamNotification());
        AwaitFront(ChangePopup);
        // Back must not skip unread news: the first Confirm below still finds Bob and Cy.
        Game.PressBack();
        Game.Run(0.5f);

        Confirm("Bob has sailed on.<br>Cy joins");
        Confirm($"{RichText.Literal("<color=#F00>Di")} joins");
        // Confirm joins the label texts with line feeds, so the trailing one demands that the
        // label ends after this sentence, with no "joins" part behind it.
        Confirm("Di has sailed on.\n");
        Confirm("Your old crew sailed on without you.");
        // Published right after the tap on the last waiting piece, so it falls at the end of the
        // showing and must still be told.
        Announce("Eve", "Flo");
        Game.Run(1);
        Confirm("Flo joins");
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        Assert.False(Game.Service<BackButtonBlocker>().Locked || Game.Service<NotificationsBlocker>().Locked);

        // Publishes on the game's own message hub, so a change can arrive while the server still
        // withholds the crew.
        void Announce(string removed, string added) => Game.Service<IMessageHub>().PublishMessage(
            new Message.State.TeamChanged(TeamChangeData.TeamUpdate(Brief(removed).Parse(Model), Brief(added).Parse(Model))));
    }

    [Fact]
    public void ATeamInAnotherSeaIsFollowedThereAfterThePlayerHasReadOfIt()
    {
        Sail(stage: 12);
        Game.TapElement(UiElementId.MapButton);
        AwaitFront(SMItem.SMScreen.MapProgressionPage);
        Team.StageId = Model.GetStage(27).Id;
        AnswerBattle(stage: 27);
        Push(new KickedFromTeamNotification());
        AwaitFront(ChangePopup);
        // Five seconds pass without a tap and the popup must still be there; the region popup of
        // the new sea is awaited after the news has been read.
        Game.Run(5);
        Confirm("Your old crew sailed on without you.");

        AwaitTurnOf(SMItem.SMPopup.RegionUnlockedPopup);
        Back(to: SMItem.SMScreen.BoatingScreen);
        // The map button counts in tens, so stage 27 is place 7 of its sea: 27 - 20 = 7.
        Assert.Equal(("7/10", "Stage 27"), (Game.Hud.MapButton.StageNumberText.Text, Game.Hud.BossButton.StageText.Text));
    }

    [Fact]
    public void ACrewThatTheServerRefusesForAWhileIsTakenUpWhenItComes()
    {
        Sail(stage: 12);
        Server.Refuse<GetTeamRequest>(ServerError.Types.Code.Internal);
        Push(new KickedFromTeamNotification());
        Game.Run(1);
        AwaitFront(SMItem.SMScreen.BoatingScreen);

        Team.Characters.Add(Mate("Bob"));
        Server.Answer<GetTeamRequest>(Team);
        // No second notification is pushed, so the game has to repeat the refused request by
        // itself for the news to appear.
        Game.Run(3);
        Confirm("Your old crew sailed on without you.");
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        Assert.Equal("bob", Game.Service<Player>().ListBoatFriends[0].TeamMemberSummary?.Id);
    }

    [Theory]
    [InlineData(15, "5/10")]
    [InlineData(20, "10/10")]
    public void ACrewThatFightsForItsNextStageIsFoundAtTheStageOfThatFight(int stage, string place)
    {
        Sail(stage: 12);
        // The crew's own stage is one ahead of its fight. For 20 it says 21, the first stage of
        // the next sea, yet the hero must land at 10/10 with stage 20.
        Team.StageId = Model.GetStage(stage + 1).Id;
        AnswerBattle(stage, startsIn: 30);
        Push(new KickedFromTeamNotification());
        Confirm("Your old crew sailed on without you.");
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        Assert.Equal((place, $"Stage {stage}"), (Game.Hud.MapButton.StageNumberText.Text, Game.Hud.BossButton.StageText.Text));
    }

    [Fact]
    public void ACrewWhoseFightIsHeardOfLateIsInTheSeaOfThatFightUntilItIsOver()
    {
        Sail(stage: 12);
        var sea = Sky;
        Team.StageId = Model.GetStage(21).Id;
        // With no word of the battle, the crew's stage 21 decides, and that lies one sea beyond
        // stage 12.
        Server.Hold<GetCurrentBattleRequest>();
        Push(new KickedFromTeamNotification());
        Confirm("Your old crew sailed on without you.");
        Game.ClosePopups();
        Assert.NotEqual(sea, Sky);

        // The late answer names a fight at stage 20, so the hero returns to the first sea; the
        // region popup and stage 21 follow when that fight is over.
        Server.Reply<GetCurrentBattleRequest>(BattleAt(stage: 20, startsIn: 20));
        Game.RunWithServerUntil(() => Sky == sea);
        Assert.Equal(("10/10", "Stage 20"), (Game.Hud.MapButton.StageNumberText.Text, Game.Hud.BossButton.StageText.Text));
        AwaitTurnOf(SMItem.SMPopup.RegionUnlockedPopup);
        Assert.NotEqual(sea, Sky);
        Assert.Equal("Stage 21", Game.Hud.BossButton.StageText.Text);
        ExpectProblem("Telemetry hash mismatch");
    }

    [Fact]
    public void ACrewAtASeaThatCannotBeFetchedHoldsNobodyUp()
    {
        using var host = new ScriptedHttp();
        Game.WithContentHost(host.Url).ServeBundles(host, _ => true);
        Sail(stage: 3);
        // Set after Sail, because the first sea still has to load from this host.
        host.Outage = () => null;
        Team.StageId = Model.GetStage(27).Id;
        AnswerBattle(stage: 27);
        Push(new KickedFromTeamNotification());
        var start = Clock.Time;
        Game.Run(5);
        Confirm("Your old crew sailed on without you.");
        Game.ClosePopups();
        // Run(5) alone meets the lower bound. The upper one is the point: waiting for a sea that
        // does not come has to end.
        Assert.InRange(Clock.Time - start, 5, 20);
        Game.Log.Clear();
    }

    [Fact]
    public void NewsOfAnAbsenceThatComesLateIsReadBeforeTheServerForgetsIt()
    {
        IsTeamNewsLate = true;
        TeamNews.NewTeammates.Add(Brief("Bob"));
        Sail(stage: 12);
        Push(new AddedToTeamNotification());
        AwaitFront(ChangePopup);
        Server.Reply<GetTeamUpdateRequest>(TeamNews);
        Settle();
        Confirm("Ann's Crew asked for you by name.");
        Game.RunWithServerUntil(() => Game.Shows("New in your crew: Bob"));
        // The welcome has been read but the newcomers have not, so the server must not yet be
        // asked to reset them.
        Assert.Empty(Server.Received<ResetTeamUpdateRequest>());
        Confirm("New in your crew: Bob");
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        Settle();
        Assert.Single(Server.Received<ResetTeamUpdateRequest>());
    }

    [Fact]
    public void NewcomersOfAnAbsenceAreShownOverTheSeaAndThenForgotten()
    {
        TeamNews.NewTeammates.AddRange([Brief("Bob"), Brief("Cy"), Brief("Di"), Brief("Eve")]);
        Embark(stage: 12);
        AwaitFront(ChangePopup);
        Assert.False(Popup.OpaqueView.Active);

        Push(new AddedToTeamNotification());
        // The opaque view switches on while the first piece of news is still unread, since nothing
        // is confirmed before this wait.
        Game.RunWithServerUntil(() => Popup.OpaqueView.Active);
        Confirm("New in your crew: Bob, Cy, Di, Eve");
        Confirm("Ann's Crew asked for you by name.");
        AwaitFront(SMItem.SMScreen.BoatingScreen);
        Settle();
        Assert.Single(Server.Received<ResetTeamUpdateRequest>());
    }

    [Fact]
    public void DetailsSwitchBetweenMembersAndFallBackToTheOwnHero()
    {
        Team.Characters.AddRange([Mate("Bob"), Mate("Cy")]);
        // Index 1 is Bob, behind the hero's own entry. His weapon names a model the configuration
        // lacks, and the popup must open all the same.
        Team.Characters[1].EquippedItems.Add(new Proto.CharacterSummary.Types.EquippedItem
        {
            Slot = ItemSlot.Weapon, Item = new() { Id = "1", ModelId = "gear of a newer version" },
        });
        var weapon = Model.GetAll<Config.EquipmentStatEntry>().First(entry => entry.EquipmentItem.SlotType == EquipmentSlotType.Weapon);
        Sail(stage: 12);
        var worn = new EquipmentInventoryItem("rod", weapon.EquipmentItem.Id, weapon.Id, primary: 38, 0, 0, powerLevel: 1, gearScore: 1);
        Game.TapElement(UiElementId.TeamCharacterAvatar1);
        AwaitFront(SMItem.SMPopup.TeamDetailsPopup);
        var popup = Scenes.Find<TeamDetailsPopup>()!;
        var (name, figures) = (popup.CharacterView.CharacterInfoPanel.PlayerNameText, popup.Character3Dui.LoadedCharacters);
        Game.RunWithServerUntil(() => figures.Count == 1);
        var figure = figures[0];
        Assert.Equal("Bob", name.Text);

        // Cy's weapon goes straight into the service's member, without the server; its primary
        // value of 38 is what the tooltip later shows as "Attack +38".
        Game.Service<TeamService>().MemberById["cy"].Equipments.Add(new(worn, EquipmentSlotType.Weapon));
        Game.TapElement(UiElementId.OtherCharacter2Avatar);
        // Both mates are of class Dps1, and the figure loaded for Bob stays in use for Cy.
        Assert.Equal(("Cy", figure), (name.Text, figures.Single()));
        Game.Tap(popup.CharacterView.AllSlots[EquipmentSlotType.Weapon]);
        Game.Run(0.4f);
        Assert.True(Game.Shows("Attack +38"));

        // Index 2 is Cy, whose details are open. The pushed status change brings the shorter crew,
        // and the popup turns to Ann with another figure.
        Team.Characters.RemoveAt(2);
        Push(new ChangedOnlineStatusNotification());
        Game.RunWithServerUntil(() => name.Text == "Ann" && figures.Count == 1);
        Assert.False(figure.CharacterModel.Exists());
    }
}
