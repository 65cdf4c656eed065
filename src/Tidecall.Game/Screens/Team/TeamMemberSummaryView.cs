using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>A hero's card with the hero's power.</summary>
public sealed class TeamMemberSummaryView : Component
{
    [Inject] private readonly Model model = null!;

    public CharacterSummaryView Summary { get; init; } = null!;

    public Label? Power { get; init; }

    public void Initialize(ITeamMemberBrief member, bool reactToEvents = false)
    {
        Summary.Initialize(member, reactToEvents);
        Power?.SetNumber(member.Power(model));
    }

    /// <summary>Without a member the card is switched off.</summary>
    public void Show(ITeamMemberBrief? member)
    {
        Object.Active = member is not null;
        if (member is not null)
            Initialize(member);
    }
}
