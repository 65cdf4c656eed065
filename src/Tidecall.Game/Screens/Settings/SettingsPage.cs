/*
 * Places the sheets side by side in a container and moves that container to show one of them.
 * OnOpened chooses the first tab, measures the sheets and sets the strip without animation. After
 * that the menu bar's OnChanged leads to SlideTo, which animates. Both ways aim at StripPosition,
 * which depends on activeTab and tabWidth, so these must be up to date before it is read.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The account and the settings, as two sheets of a strip that slides sideways.</summary>
public sealed class SettingsPage : StandardFlowPage
{
    [Inject] private CharacterService characterService = null!;
    [Inject] private BuildInfo buildInfo = null!;
    [Inject] private SystemUtilsService systemUtils = null!;
    [Inject] private IAuthTokenProvider authTokenProvider = null!;
    [Inject] private ILocalizationService localization = null!;
    private Tween? transitionTween;
    /// <summary>
    /// Null until the page is first opened. StripPosition then treats it as the first tab.
    /// </summary>
    private TabType? activeTab;
    private float tabWidth;

    /// <summary>In the order of the strip.</summary>
    public enum TabType { Account, Settings }

    public SettingsPageMenuBar MenuBar { get; init; } = null!;

    public UberUiComponent AppVersionButton { get; init; } = null!;

    public UberUiComponent PlayerIdButton { get; init; } = null!;

    public Label AppVersionText { get; init; } = null!;

    public Label PlayerIdText { get; init; } = null!;

    public UiRect SheetsContainer { get; init; } = null!;

    public float TransitionAnimationDuration { get; init; } = 0.2f;

    private string AppVersion => buildInfo.FullVersion;

    private string PlayerId => characterService.ActiveCharacter.Id;

    /// <summary>
    /// The strip moves left by one width for each tab before the active one: with a width of 1000,
    /// Account stands at 0 and Settings at -1000.
    /// </summary>
    private Vector2 StripPosition => SheetsContainer.AnchoredPosition with { X = -tabWidth * (int)activeTab.GetValueOrDefault() };

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        MakeCopy(AppVersionButton, AppVersion, "SettingsPage_AppVersion_Tooltip_Description", TooltipOrientation.UpRight);
        MakeCopy(PlayerIdButton, PlayerId, "SettingsPage_PlayerId_Tooltip_Description", TooltipOrientation.UpLeft);
        AppVersionText.Text = localization.GetTranslation("SettingsPage_Text_AppVersion", "version", AppVersion);
        PlayerIdText.Text = localization.GetTranslation("SettingsPage_Text_PlayerId", "id", PlayerId);
        MenuBar.OnChanged += SlideTo;
    }

    public override void OnOpened(object? argument)
    {
        // A guest lands where linking is offered.
        activeTab = authTokenProvider.AuthCredentials is { IsGuest: false } ? TabType.Settings : TabType.Account;
        // Comes after activeTab is set: should the menu bar report this selection, SlideTo finds
        // the same tab and returns without sliding.
        MenuBar.SetSelected(activeTab);
        foreach (var (tab, sheet) in MenuBar.Sheets)
        {
            // One width serves for the whole strip, so the sheets have to be equally wide.
            tabWidth = sheet.Size.X;
            sheet.AnchoredPosition = sheet.AnchoredPosition with { X = tabWidth * (int)tab };
        }

        SheetsContainer.AnchoredPosition = StripPosition;
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        // A killed tween leaves the strip where it was, perhaps between two sheets, so the next
        // line puts it at its goal.
        transitionTween?.Kill();
        SheetsContainer.AnchoredPosition = StripPosition;
    }

    private void MakeCopy(UberUiComponent button, string text, string tooltipKey, TooltipOrientation side)
    {
        button.OnClick += () => systemUtils.Clipboard = text;
        button.Tooltip.SetData(AvailabilityConditionTooltipData.ByLocalizationKey(tooltipKey, side), priority: 0);
    }

    private void SlideTo(TabType? tab)
    {
        if (tab == activeTab)
            return;

        activeTab = tab;
        // A quick second choice would otherwise leave two tweens pulling the same container. The
        // new one starts from wherever the strip is now.
        transitionTween?.Kill();
        transitionTween = SheetsContainer.TweenAnchoredPosition(StripPosition, TransitionAnimationDuration).SetEase(Ease.OutCubic);
    }
}
