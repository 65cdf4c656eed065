/*
 * Shows one summary and hands its id to a click handler, which is ClickAction when the owner has
 * set one and otherwise opens the details popup.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A member's card. A tap opens the member's details.</summary>
public sealed class TeamCharactersPanelItem : Component
{
    [Inject] private readonly ScreenManager screenManager = null!;

    public CharacterSummaryView CharacterView { get; init; } = null!;

    public UberUiComponent Button { get; init; } = null!;

    public SceneObject? Selected { get; init; }

    /// <summary>Gets the member's id, and takes the place of the details.</summary>
    public Action<string>? ClickAction { get; set; }

    public string CharacterId { get; private set; } = "";

    public void Initialize(CharacterSummary summary)
    {
        CharacterId = summary.Id;
        CharacterView.Initialize(summary, reactToEvents: false);
    }

    public void ShowSelected(bool selected) => Selected?.Active = selected;

    /// <summary>
    /// ClickAction and CharacterId are read at the tap, not here, so a card can be given another
    /// member or action later without a second subscription.
    /// </summary>
    protected override void OnCreated() => Button.OnClick += () => (ClickAction ?? ShowDetails)(CharacterId);

    private void ShowDetails(string id) =>
        screenManager.EnqueueShowPopup(SMItem.SMPopup.TeamDetailsPopup, new TeamDetailsPopup.Argument(id), TransitionType.Default);
}
