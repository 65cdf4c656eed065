/*
 * Lays the team out over a fixed list of card views, without creating or removing any. Refresh
 * does the work: it runs on subscribing, on both messages and from ShowSelected, and pairs the
 * member at each index with the view at that index. It leaves the selection marks alone.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A card for each member of the team.</summary>
public sealed class TeamCharactersPanel : ComponentSubscriber,
    IMessageReceiver<Message.State.TeamStatusChanged>, IMessageReceiver<Message.State.CharacterStateStatsChanged>
{
    [Inject] private readonly TeamService team = null!;
    [Inject] private readonly CharacterService characters = null!;

    public List<TeamCharactersPanelItem> MembersViews { get; init; } = [];

    /// <summary>The player's own character comes first; else it is left out.</summary>
    public bool ShowPlayerCharacter { get; init; }

    /// <summary>
    /// The cards take their members first, since the comparison reads the ids that Refresh has just
    /// assigned.
    /// </summary>
    public void ShowSelected(string characterId)
    {
        Refresh();
        MembersViews.ForEach(view => view.ShowSelected(view.CharacterId == characterId));
    }

    public void SetCustomClickAction(Action<string> action) => MembersViews.ForEach(view => view.ClickAction = action);

    public MessageAction OnMessageReceived(Message.State.TeamStatusChanged message, bool consumed) => Refresh();

    public MessageAction OnMessageReceived(Message.State.CharacterStateStatsChanged message, bool consumed) => Refresh();

    protected override void Subscribe()
    {
        base.Subscribe();
        Refresh();
    }

    private MessageAction Refresh()
    {
        var members = team.GetTeamMembers(ShowPlayerCharacter ? characters.ActiveCharacter : null)
            .FindAll(member => ShowPlayerCharacter || !member.IsPlayerCharacter);
        for (var i = 0; i < MembersViews.Count; i++)
        {
            // With 5 views and 3 members, views 0 to 2 are filled and 3 and 4 are switched off;
            // members beyond the last view get no card.
            MembersViews[i].Object.Active = i < members.Count;
            if (i < members.Count)
                MembersViews[i].Initialize(members[i]);
        }

        return MessageAction.Ignored;
    }
}
