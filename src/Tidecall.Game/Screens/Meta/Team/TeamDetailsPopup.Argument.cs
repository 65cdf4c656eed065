/*
 * Names by id the team member whose details are wanted.
 */
namespace Tidecall.Game.Screens;

public sealed partial class TeamDetailsPopup
{
    public sealed record Argument(string TeamMemberId);
}
