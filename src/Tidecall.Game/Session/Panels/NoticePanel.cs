using Tidecall.Game.Localization;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>A title, a text and one button, shown outside the screen manager and before any translations are loaded.</summary>
public abstract class NoticePanel : Component
{
    /// <summary>Shown and hidden as a whole; the panel's own object stays active.</summary>
    public SceneObject Content { get; init; } = null!;

    public Label Title { get; init; } = null!;

    public Label Text { get; init; } = null!;

    public PressReleaseButton Button { get; init; } = null!;

    public Label ButtonLabel { get; init; } = null!;

    [Inject]
    protected TroubleSigns Signs { get; private set; } = null!;

    [Inject]
    protected OfflineLocalizationHelper OfflineTexts { get; private set; } = null!;

    protected abstract TroubleSign Sign { get; }

    /// <summary>There is something to say, though a graver sign may stand in front of it.</summary>
    protected bool IsCalledFor { get; private set; }

    protected override void OnCreated()
    {
        Content.Active = false;
        Button.OnClick += OnButtonClick;
        Signs.OnChanged += standing => Content.Active = standing == Sign;
    }

    protected abstract void OnButtonClick();

    protected void Toggle(bool isCalledFor) => Signs.Toggle(Sign, IsCalledFor = isCalledFor);

    protected void Show(string? title, string? text, string buttonKey)
    {
        (Title.Text, Text.Text, ButtonLabel.Text) = (title ?? "", text ?? "", OfflineTexts.GetTranslation(buttonKey) ?? "");
        Toggle(true);
    }
}
