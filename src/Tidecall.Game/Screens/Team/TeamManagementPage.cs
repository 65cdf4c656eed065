/*
 * Opens on the player's own team, whatever tab was selected before, and announces tab changes
 * through the message hub.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The player's team, and the searches for another team or another teammate.</summary>
public sealed class TeamManagementPage : StandardFlowPage
{
    public enum TabType { Team, FindTeam, FindPlayer }

    public MenuBar<TabType> MenuBar { get; init; } = null!;

    public InfoButton InfoButton { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        InfoButton.Initialize(Model.Settings.TeamManagementInfoPopup ?? new());
        MenuBar.OnChanged += selection =>
        {
            // An empty selection publishes nothing; listeners get a message only when there is a
            // tab to show.
            if (selection is { } tab)
                MessageHub.PublishMessage(new Message.Ui.MenuBarSwitched<TabType>(tab));
        };
    }

    public override void OnOpened(object? argument) => MenuBar.SetSelected(TabType.Team);
}
