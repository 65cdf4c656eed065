using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>A teammate as news of a team change describes it, with the server's figure for its power.</summary>
public sealed record TeamMemberBrief(string Id, string Name, Gender Gender, string ClassTypeId, int Level, bool IsBot, long PowerScore)
    : ITeamMemberBrief
{
    public CharacterClassEntry ClassType(Model model) => model.Get<CharacterClassEntry>(ClassTypeId);

    public long Power(Model model) => PowerScore;
}
