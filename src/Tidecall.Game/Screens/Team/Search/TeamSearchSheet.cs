/*
 * Holds what the two search sheets share: an id field, a search button, a refresh button and a
 * list with a remark. Both buttons go through Fetch, which dims the results, sends the request and
 * cools the button down. The rows are filled separately: a derived sheet calls ShowNewList when
 * its message arrives, and Fill then asks FillRows for the rows and the remark.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The server's suggestions, or the one match of an id.</summary>
public abstract class TeamSearchSheet<TRow>(UiElementId outlineId, UiElementId buttonId) : TeamSheet<TRow>(outlineId, buttonId)
    where TRow : TeamRow
{
    /// <summary>
    /// Keeps the cool-down apart from the length check, which toggles the same search button
    /// without a priority.
    /// </summary>
    private const int PriorityCoolingDown = 10;
    private const float WaitingAlpha = 0.4f;

    [Inject] private readonly ThrobberService throbber = null!;

    public TextField SearchField { get; init; } = null!;

    public Label SearchError { get; init; } = null!;

    public UberUiComponent SearchButton { get; init; } = null!;

    public UberUiComponent RefreshButton { get; init; } = null!;

    public ScrollView ScrollView { get; init; } = null!;

    /// <summary>Pale during a search: its result may be there long before the loading indicator lets taps through again.</summary>
    public UiGroup Results { get; init; } = null!;

    protected abstract int MinSearchLength { get; }

    protected abstract string TooShortKey { get; }

    protected abstract bool HasList { get; }

    // A pasted id often brings a blank along.
    private string SearchText => SearchField.Text.Trim();

    public override void OnActivate()
    {
        base.OnActivate();
        SearchField.Text = "";
    }

    protected abstract Task Request(string? id, bool refresh);

    /// <summary>Fills the list, and returns the key of what is to be said about it.</summary>
    protected abstract string? FillRows();

    protected override void OnCreated()
    {
        base.OnCreated();
        SearchButton.OnClick += Search;
        RefreshButton.OnClick += () => Fetch(RefreshButton, id: null).Forget();
        SearchField.Changed += _ => UpdateSearchButton();
        // Submitting the field bypasses the button, which is why Search checks the button's
        // activity itself.
        SearchField.Submitted += _ => Search();
        // The first list is requested without Fetch, so it neither dims the results nor starts a
        // cool-down. A list that is there already is used as it is.
        if (!HasList)
            Request(id: null, refresh: false).Forget();
    }

    protected sealed override TRow? Fill()
    {
        UpdateSearchButton();
        var remark = FillRows();
        SearchError.Object.Active = remark is not null;
        SearchError.Text = remark is null ? "" : Localization.GetTranslation(remark);
        return ItemsContainer.Items.FirstOrDefault();
    }

    protected MessageAction ShowNewList()
    {
        // A new list starts at the top; a plain Refresh leaves the scroll position alone.
        ScrollView.Content.AnchoredPosition = Vector2.Zero;
        return Refresh();
    }

    private void UpdateSearchButton()
    {
        // Counts the trimmed text: with a minimum of three, " ab " has length 2 and is too short.
        var isLongEnough = SearchText.Length >= MinSearchLength;
        SearchButton.Activity.SetInactivityTooltip(
            isLongEnough ? null : AvailabilityConditionTooltipData.ByLocalizationKey(TooShortKey, TooltipOrientation.UpLeft));
        SearchButton.Activity.ToggleActivity(isLongEnough);
    }

    private void Search()
    {
        if (SearchButton.Activity.Active)
            Fetch(SearchButton, SearchText).Forget();
    }

    private async Task Fetch(UberUiComponent button, string? id)
    {
        // Held until the method ends, so through the cool-down as well as the request.
        using var indicator = throbber.DoLock(button);
        button.Activity.ToggleActivity(false, PriorityCoolingDown);
        Results.Alpha = WaitingAlpha;
        try
        {
            // Without an id this is the refresh button asking for other suggestions; a search asks
            // for its id with refresh off.
            await Request(id, refresh: id is null);
            // The cool-down starts after the request has ended. If the request throws, it is
            // skipped and the finally block restores the button at once.
            await Wait.Delay(Model.Settings.TeamManagementRefreshButtonCooldown, GetToken());
        }
        finally
        {
            Results.Alpha = 1;
            // The wait can also end by cancellation, when the button may be gone. Null withdraws
            // the cool-down's own setting and doesn't force the button on.
            if (button.Exists())
                button.Activity.ToggleActivity(null, PriorityCoolingDown);
        }
    }
}
