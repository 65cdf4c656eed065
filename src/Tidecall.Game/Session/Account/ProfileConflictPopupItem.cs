/*
 * Fills one side of the conflict popup, showing either the character list or the blank note, never
 * both.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Session;

/// <summary>One profile, as the list of its characters.</summary>
public sealed class ProfileConflictPopupItem : Component
{
    [Inject] private readonly ILocalizationService localization = null!;

    public Label Characters { get; init; } = null!;

    /// <summary>Shown instead for a profile without characters.</summary>
    public SceneObject Blank { get; init; } = null!;

    public void Setup(PlayerState profile)
    {
        Blank.Active = profile.CharacterSummaries.Count == 0;
        Characters.Object.Active = !Blank.Active;
        // Each character becomes one translated line with name and level, so three characters give
        // three lines. Without characters the text is empty and its label is hidden.
        Characters.Text = string.Join('\n', profile.CharacterSummaries.Select(character =>
            localization.GetTranslation("ProfileConflictPopup_Text_PlayerInfo", ("name", character.Name), ("level", character.Level))));
    }
}
