/*
 * Checks a typed hero name against the least length and shows why a name was refused. A change of
 * the text leads to HandleChanged, which clears an old error and decides whether the button is
 * usable; Submit relies on that state for both the button and the field's own submit. Initialize
 * has to run first and only once, since it sets the limits and subscribes the handlers.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>The name field of the creation page with its error text and its button. All rules but the length are the server's.</summary>
public sealed class HeroNameForm : Component
{
    private const string ErrorKeys = "CharacterCreationScreen_Text_ErrorMessage_";

    [Inject] private readonly ILocalizationService localizationService = null!;
    private int shortestName;

    public event Action? OnSubmit;

    public TextField Field { get; init; } = null!;

    /// <summary>Says how long a name must be, until it is.</summary>
    public Label Counter { get; init; } = null!;

    /// <summary>With {min} and {max}.</summary>
    public string LengthKey { get; init; } = "";

    public Label ErrorMessage { get; init; } = null!;

    /// <summary>Gives way to the error.</summary>
    public SceneObject Heading { get; init; } = null!;

    public string UnknownLetterKey { get; init; } = "";

    public PressReleaseButton CreateButton { get; init; } = null!;

    /// <summary>Blanks at its ends don't belong to a name.</summary>
    public string HeroName => Field.Text.Trim();

    public void Initialize(int shortest, int longest)
    {
        (shortestName, Field.CharacterLimit) = (shortest, longest);
        Field.Changed += HandleChanged;
        Field.LetterRefused += () => ShowError(UnknownLetterKey);
        Field.Submitted += _ => Submit();
        CreateButton.OnClick += Submit;
    }

    /// <summary>
    /// Calls HandleChanged directly, so the error, button and counter are reset whether or not
    /// setting the text raises Changed.
    /// </summary>
    public void Clear() => HandleChanged(Field.Text = "");

    public void ShowError(ServerError.Types.Code reason) => ShowError(reason switch
    {
        ServerError.Types.Code.CharacterNameIsTooShort => ErrorKeys + "NameIsTooShort",
        ServerError.Types.Code.CharacterNameIsTooLong => ErrorKeys + "NameIsTooLong",
        ServerError.Types.Code.CharacterNameHasIllegalCharacters => ErrorKeys + "NameHasIllegalCharacters",
#pragma warning disable CS0612 // Older servers still send it.
        ServerError.Types.Code.CharacterNameUnavailable => ErrorKeys + "NameUnavailable",
#pragma warning restore CS0612
        ServerError.Types.Code.CharacterNameHasProfanity => ErrorKeys + "NameHasProfanity",
        _ => null,
    });

    /// <summary>
    /// A null key, as for a reason without a text of its own, still plays the animation but leaves
    /// the message blank and the heading on.
    /// </summary>
    public void ShowError(string? key)
    {
        Field.PlayErrorAnimation();
        ErrorMessage.Text = key == null ? "" : localizationService.GetTranslation(key);
        (ErrorMessage.Object.Active, Heading.Active) = (true, key == null);
    }

    private void HandleChanged(string name)
    {
        (ErrorMessage.Object.Active, Heading.Active) = (false, true);
        // Counts the trimmed name, while the counter shows the raw text: with a least length of 3,
        // "ab " keeps the button off, and "abc " turns it on with a count of 4.
        CreateButton.Interactable = HeroName.Length >= shortestName;
        Counter.Text = CreateButton.Interactable
            ? $"{name.Length}/{Field.CharacterLimit}"
            : localizationService.GetTranslation(LengthKey, ("min", shortestName), ("max", Field.CharacterLimit));
    }

    private void Submit()
    {
        if (CreateButton.Interactable)
        {
            OnSubmit?.Invoke();
            return;
        }

        // The field can submit while the button is off, so a short name is answered here without
        // raising OnSubmit, and editing resumes.
        ShowError(ServerError.Types.Code.CharacterNameIsTooShort);
        Field.BeginEdit();
    }
}
