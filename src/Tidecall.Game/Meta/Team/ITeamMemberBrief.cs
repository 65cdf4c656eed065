/*
 * Lets team views treat full member summaries and short news briefs alike, whether power is
 * computed or already supplied.
 */
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>What team views show of any character.</summary>
public interface ITeamMemberBrief
{
    string Id { get; }
    string Name { get; }
    Gender Gender { get; }
    string ClassTypeId { get; }
    int Level { get; }
    bool IsBot { get; }

    CharacterClassEntry ClassType(Model model);

    long Power(Model model);
}
