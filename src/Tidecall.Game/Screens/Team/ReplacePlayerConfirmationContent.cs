/*
 * Pairs a leaving member with a newcomer and keeps an index into the list of possible leavers.
 * Initialize sets both sides and starts at the first leaver, Step moves the index, and Refresh
 * redraws everything from the fields. The find-player sheet reads SelectedCharacter when the
 * player confirms, while TeamChangePopup passes one leaver at most.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The member who leaves beside the one who comes. Arrows page through those who could leave.</summary>
public sealed class ReplacePlayerConfirmationContent : Component
{
    [Inject] private readonly ILocalizationService localization = null!;
    private IReadOnlyList<ITeamMemberBrief> currentCharacters = [];
    private ITeamMemberBrief? newCharacter;
    private int selectedCharacterIndex;

    public TeamMemberSummaryView CharacterCurrent { get; init; } = null!;

    public TeamMemberSummaryView CharacterNew { get; init; } = null!;

    /// <summary>From the one to the other, if there are two.</summary>
    public SceneObject Arrow { get; init; } = null!;

    public UberUiComponent NextCharacterButton { get; init; } = null!;

    public UberUiComponent PrevCharacterButton { get; init; } = null!;

    /// <summary>Says in words what the swap would do.</summary>
    public Label? Explanation { get; init; }

    /// <summary>
    /// Null when the list is empty, so an absent leaver needs no check of the count.
    /// </summary>
    public ITeamMemberBrief? SelectedCharacter => currentCharacters.ElementAtOrDefault(selectedCharacterIndex);

    public bool CanRotate => currentCharacters.Count > 1;

    /// <summary>A side that has nobody is left out.</summary>
    public void Initialize(IReadOnlyList<ITeamMemberBrief> currentCharacters, ITeamMemberBrief? newCharacter)
    {
        (this.currentCharacters, this.newCharacter, selectedCharacterIndex) = (currentCharacters, newCharacter, 0);
        // Hiding the arrows for fewer than two members also keeps Step from dividing by a count of
        // zero.
        NextCharacterButton.Object.Active = PrevCharacterButton.Object.Active = CanRotate;
        Refresh();
    }

    protected override void OnCreated()
    {
        NextCharacterButton.OnClick += () => Step(1);
        PrevCharacterButton.OnClick += () => Step(-1);
    }

    private void Step(int direction)
    {
        // Adding the count keeps the remainder from going negative. With three members, a step
        // back from 0 gives (0 - 1 + 3) % 3 = 2, and a step on from 2 gives (2 + 1 + 3) % 3 = 0.
        selectedCharacterIndex = (selectedCharacterIndex + direction + currentCharacters.Count) % currentCharacters.Count;
        Refresh();
    }

    private void Refresh()
    {
        CharacterCurrent.Show(SelectedCharacter);
        CharacterNew.Show(newCharacter);
        Arrow.Active = SelectedCharacter is not null && newCharacter is not null;
        // The sentence needs both names; with one side empty the text is cleared.
        Explanation?.Text = (SelectedCharacter, newCharacter) is ({ } leaving, { } coming)
            ? localization.GetTranslation(
                "ReplacePlayerPopup_Text_Message", "oldPlayer", RichText.Literal(leaving.Name), "newPlayer", RichText.Literal(coming.Name))
            : "";
    }
}
