/*
 * Shows the active character's summary and keeps it current. Both messages, as well as
 * subscribing, end in Refresh, which reads the character anew and takes nothing from the message.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The player's own card on the boating page, with the row of skills.</summary>
public sealed class PlayerCharacterPanel : ComponentSubscriber,
    IMessageReceiver<Message.State.TeamStatusChanged>, IMessageReceiver<Message.State.CharacterStateStatsChanged>
{
    [Inject] private readonly CharacterService characters = null!;
    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly Model model = null!;

    public CharacterSummaryView SummaryView { get; init; } = null!;

    public PlayerSkillsViewPanel SkillsView { get; init; } = null!;

    public UberUiComponent TeamDetailsButton { get; init; } = null!;

    public MessageAction OnMessageReceived(Message.State.TeamStatusChanged message, bool consumed) => Refresh();

    public MessageAction OnMessageReceived(Message.State.CharacterStateStatsChanged message, bool consumed) => Refresh();

    protected override void OnStarted()
    {
        base.OnStarted();
        // The id is read at the tap, so the popup is about the character who is active then.
        TeamDetailsButton.OnClick += () => screenManager.EnqueueShowPopup(
            SMItem.SMPopup.TeamDetailsPopup, new TeamDetailsPopup.Argument(characters.ActiveCharacter.Id), TransitionType.Default);
        // Read once at the start; Refresh doesn't look at the setting again.
        SkillsView.Object.Active = model.Settings.ExplorationPageSkillsViewEnabled;
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        // Draws the card without waiting for a message, which also covers changes made before the
        // panel was listening.
        Refresh();
    }

    private MessageAction Refresh()
    {
        SummaryView.Initialize(CharacterHelper.GetCharacterSummary(characters.ActiveCharacter), reactToEvents: true);
        return MessageAction.Ignored;
    }
}
