/*
 * Keeps a pooled list in step with the team while subscribed, and one of its rows registered under
 * two ids. Refresh runs on subscribing and on team changes: it drops the old registration, has the
 * subclass fill the list in Fill, and registers the outline and button of the row returned. Clicks
 * on row buttons end in the subclass's HandleRowButton.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A sheet of the team page: a list that follows the team, with one row that tutorials can point at.</summary>
public abstract class TeamSheet<TRow>(UiElementId outlineId, UiElementId buttonId) : MenuSheet,
    IMessageReceiver<Message.State.TeamStatusChanged> where TRow : TeamRow
{
    [Inject] private readonly UiElementsRegistry registry = null!;

    public PoolBasedItemsContainer<TRow> ItemsContainer { get; init; } = null!;

    [Inject]
    protected Model Model { get; private set; } = null!;

    [Inject]
    protected TeamService Team { get; private set; } = null!;

    [Inject]
    protected TeamChangeService TeamChanges { get; private set; } = null!;

    [Inject]
    protected ScreenManager ScreenManager { get; private set; } = null!;

    [Inject]
    protected ILocalizationService Localization { get; private set; } = null!;

    [Inject]
    protected GetMainScopeCancellationToken GetToken { get; private set; } = null!;

    public MessageAction OnMessageReceived(Message.State.TeamStatusChanged message, bool consumed) => Refresh();

    /// <summary>Fills the sheet, and returns the row for tutorials.</summary>
    protected abstract TRow? Fill();

    protected abstract void HandleRowButton(TRow row);

    /// <summary>
    /// Connected as a row is created, because doing it in Fill would add another handler to a
    /// reused row at each refresh. It must happen before the first Fill, or rows created there
    /// would stay without a handler.
    /// </summary>
    protected override void OnCreated() => ItemsContainer.OnItemInstantiated += row => row.Button.OnClick += () => HandleRowButton(row);

    protected override void Subscribe()
    {
        base.Subscribe();
        Refresh();
    }

    protected override void Unsubscribe()
    {
        base.Unsubscribe();
        // Otherwise the registry would still hold a row of a sheet that no longer follows the
        // team.
        UnregisterRow();
    }

    protected MessageAction Refresh()
    {
        UnregisterRow();
        // When Fill returns null, both ids stay unregistered.
        if (Fill() is { } row)
        {
            registry.Register(outlineId, row.Outline);
            registry.Register(buttonId, row.Button);
        }

        return MessageAction.Ignored;
    }

    protected ChoiceDescription Choice(string key, object value) => new(Localization.GetTranslation(key), value);

    private void UnregisterRow()
    {
        registry.Unregister(outlineId);
        registry.Unregister(buttonId);
    }
}
