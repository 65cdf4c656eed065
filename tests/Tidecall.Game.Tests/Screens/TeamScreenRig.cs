/*
 * Supplies team tests with crew data, ways to open the team page, and checks on popups and
 * tooltips. Mates and briefs take the lower-case name as id, so both mean the same person when the
 * name is the same. OpenTeamPage adds the mates before it sails, and the lookups of tab and rows
 * need that page to be open.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Tests.Screens;

/// <summary>The team's screens, for a hero who leads.</summary>
public abstract class TeamScreenRig : MetaScreenRig
{
    protected static readonly string TeamPage = SMItem.SMScreen.TeamManagementPage, ChangePopup = SMItem.SMPopup.TeamChangePopup;

    /// <summary>
    /// Gives reset requests a standing reply, so a test that reads its news to the end need not
    /// script one.
    /// </summary>
    protected TeamScreenRig() => Server.Answer<ResetTeamUpdateRequest>(new ResetTeamUpdateReply());

    protected static TeamManagementPage.TabType? Tab => Scenes.Find<TeamManagementPage>()!.MenuBar.SelectedElement;

    /// <summary>Those of the open sheet, from the top.</summary>
    protected static List<T> Rows<T>() where T : TeamRow => [.. Scenes.Find<TeamManagementPage>()!.Object.GetAllBelow<T>()];

    /// <summary>
    /// Zero days away means online; 2 days give In(-172800) as the last time online.
    /// </summary>
    protected static Proto.CharacterSummary Mate(string name, double daysAway = 0) => new()
    {
        Id = name.ToLowerInvariant(), Name = name, ClassType = ClassType.Dps1, Level = 3, StageId = Model.GetStage(12).Id,
        Online = daysAway == 0, LastOnlineTime = In(-86_400 * daysAway), Stats = { ["Attack"] = 40 },
    };

    protected static CharacterBrief Brief(string name) => new() { Id = name.ToLowerInvariant(), Name = name, ClassType = ClassType.Dps1 };

    protected static TeamSummary Crew(string id, params string[] names) =>
        new() { Id = id, StageId = Model.GetStage(20).Id, Teammates = { names.Select(name => Mate(name)) } };

    protected void OpenTeamPage(int stage, params Proto.CharacterSummary[] mates)
    {
        Team.Characters.AddRange(mates);
        Sail(stage);
        Game.TapElement(UiElementId.TeamButton);
        AwaitFront(TeamPage);
    }

    protected void OpenTab(string title)
    {
        Game.Tap(title);
        Game.Run(0.3f);
        Settle();
    }

    /// <summary>
    /// Taps after checking the text and does not wait for the popup to close, so calls in a row can
    /// read one piece of news after another.
    /// </summary>
    protected void Confirm(string news)
    {
        AwaitFront(ChangePopup);
        var labels = Scenes.Find<TeamChangePopup>()!.Object.GetAllBelow<Label>();
        Assert.Contains(news, string.Join('\n', labels.Select(label => label.Text)));
        Game.Tap("Ahoy!");
    }

    /// <summary>
    /// Meant for a button that is switched off: the tap must bring up the tooltip and leave the
    /// button inactive.
    /// </summary>
    protected void AssertExplains(UberUiComponent button, string tooltip)
    {
        Game.Tap(button);
        Game.Run(0.4f);
        Assert.False(button.Activity.Active);
        Assert.True(Game.Shows(tooltip), tooltip);
    }
}
