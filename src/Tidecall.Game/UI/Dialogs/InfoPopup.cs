using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Game.UI;

/// <summary>Lists the rows of an information entry of the configuration.</summary>
public sealed class InfoPopup : StandardFlowPopup<InfoPopup.Argument>
{
    [Inject] private ILocalizationService localization = null!;

    public Label Title { get; init; } = null!;

    public PoolBasedItemsContainer<InfoPopupItem> Rows { get; init; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        if (!goingForward)
            return;

        var entry = CurrentArgument.Entry;
        Title.Text = localization.GetTranslation(entry.Title);
        Rows.SetData(entry.Items, (row, item) => row.Show(Translate(item.Title), Translate(item.Message)));
    }

    private string Translate(string? key) => string.IsNullOrEmpty(key) ? "" : localization.GetTranslation(key);

    public sealed record Argument(InfoPopupEntry Entry);
}

public sealed class InfoPopupItem : Component
{
    public Label Title { get; init; } = null!;

    public Label MessageLabel { get; init; } = null!;

    public void Show(string title, string message) => (Title.Text, MessageLabel.Text) = (title, message);
}
