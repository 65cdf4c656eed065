using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A hero or a team in a list of the team page.</summary>
public abstract class TeamRow : Component
{
    /// <summary>The whole row, for tutorials.</summary>
    public UberUiComponent Outline { get; init; } = null!;

    /// <summary>Kicks, joins or invites.</summary>
    public UberUiComponent Button { get; init; } = null!;

    [Inject]
    protected Model Model { get; private set; } = null!;

    [Inject]
    protected TeamService TeamService { get; private set; } = null!;

    [Inject]
    protected ILocalizationService Localization { get; private set; } = null!;

    protected static TooltipData Because(string text) => AvailabilityConditionTooltipData.ByText(text, TooltipOrientation.UpLeft);

    protected TooltipData UntilUnlocked(string key) =>
        AvailabilityConditionTooltipData.ByCondition(Model.Settings.TeamManagementFullUnlockCondition, key, TooltipOrientation.UpLeft);
}
