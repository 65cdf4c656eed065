/*
 * Keeps one member on display, with teamMemberId as the state between refreshes. Opening, a tap on
 * a card and both messages lead to Show, which looks the member up in a newly requested team list,
 * marks the card and updates gear and stats. The 3D figure loads separately in ShowFigure, and
 * Show does not wait for it.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>One member of the team with gear and stats; the cards below switch to another.</summary>
public sealed class TeamDetailsPopup : StandardFlowPopup<TeamDetailsPopup.Argument>,
    IMessageReceiver<Message.State.TeamStatusChanged>, IMessageReceiver<Message.State.CharacterStateStatsChanged>
{
    [Inject] private readonly CharacterService characters = null!;
    [Inject] private readonly TeamService team = null!;
    private string teamMemberId = "";

    public TeamCharactersPanel TeamCharactersPanel { get; init; } = null!;

    public Character3DUI Character3Dui { get; init; } = null!;

    public CharacterView CharacterView { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        // Taps switch the member inside this popup, where a card's own handling would enqueue
        // another details popup.
        TeamCharactersPanel.SetCustomClickAction(id => Show(id));
        CharacterView.Initialize(ShowTooltip, ItemContext.TeamPage);
        CharacterView.RegisterCharacter3Dui(Character3Dui);
    }

    public override void OnOpened(object? argument) => Show(CurrentArgument?.TeamMemberId ?? "", force: true);

    public MessageAction OnMessageReceived(Message.State.TeamStatusChanged message, bool consumed) => Refresh();

    public MessageAction OnMessageReceived(Message.State.CharacterStateStatsChanged message, bool consumed) => Refresh();

    private MessageAction Refresh()
    {
        Show(teamMemberId);
        return MessageAction.Ignored;
    }

    /// <summary>The player's own hero stands in for one who is no longer in the team.</summary>
    private void Show(string id, bool force = false)
    {
        var members = team.GetTeamMembers(characters.ActiveCharacter);
        // The list must not be empty, as the fallback takes its first entry. The id stored next is
        // that of the member found, so after a fallback later refreshes stay with the hero.
        var member = members.Find(candidate => candidate.Id == id) ?? members[0];
        teamMemberId = member.Id;
        TeamCharactersPanel.ShowSelected(member.Id);
        CharacterView.Refresh(member);
        // Opening forces the figure to load; later calls leave it standing unless NeedUpdate asks
        // for a new one.
        if (force || Character3Dui.NeedUpdate(member))
            ShowFigure(member).Forget();
    }

    private async Task ShowFigure(TeamMemberSummary member)
    {
        await Character3Dui.ShowCharacter(member, withRide: false);
        Character3Dui.SetCharactersAnimator(Character3DUI.AnimationType.IdlePopup);
    }

    private void ShowTooltip(EquipmentSlotView slot)
    {
        if (slot.Item is { } item)
            MessageHub.PublishMessage(new Message.Ui.ShowTooltip(new EquipmentTooltipData(item), slot.UiRect));
    }

    public sealed record Argument(string TeamMemberId);
}
