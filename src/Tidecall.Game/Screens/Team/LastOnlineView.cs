using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>Says whether a hero is online, or when the hero was last seen.</summary>
public sealed class LastOnlineView : Component
{
    [Inject] private readonly TeamService team = null!;

    public Label LastOnlineText { get; init; } = null!;

    public Color OnlineColor { get; init; }

    public Color OfflineColor { get; init; }

    /// <summary>For one who has been away long enough to be replaced.</summary>
    public Color OverdueColor { get; init; }

    public void Initialize(TeamMemberSummary member)
    {
        LastOnlineText.Text = team.GetLastOnlineText(member);
        LastOnlineText.Color = team.IsLastOnlineActive(member) ? OnlineColor : team.PlayerCanBeKicked(member) ? OverdueColor : OfflineColor;
    }
}
