/*
 * Draws a context from pooled views and rebuilds the whole panel when the active categories
 * change. Each update asks the context for its list and compares it by reference with the one last
 * shown. Init supplies the context and the close action; without it the first update falls back to
 * the default context. Clicks on tabs and picks from a choice list rebuild at once.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

/// <summary>Shows a context: its categories as tabs, the groups of the selected one as blocks, and a row for each entry.</summary>
public sealed class CheatPanelCanvas : Component
{
    private CheatPanelContext? context;
    private Action? close;
    private string? selectedCategoryId;
    /// <summary>
    /// The very list last drawn. Null matches no list, so setting it forces a rebuild at the next
    /// update.
    /// </summary>
    private IReadOnlyList<CheatCategoryItems>? shownCategories;

    public event Action<string?>? OnTabChanged;

    public UiRect CategoriesContainer { get; init; } = null!;

    public UiRect GroupsContainer { get; init; } = null!;

    public CheatPanelSelectValueCanvas SelectValueItemsCanvas { get; init; } = null!;

    public CheatPanelChoice CategoryTemplate { get; init; } = null!;

    public CheatPanelGroup GroupTemplate { get; init; } = null!;

    public CheatPanelEntry EntryTemplate { get; init; } = null!;

    public PressReleaseButton? CloseButton { get; init; }

    public string? SelectedCategoryId
    {
        get => selectedCategoryId;
        set
        {
            if (value == selectedCategoryId)
                return;

            (selectedCategoryId, shownCategories) = (value, null);
            // Raised only through this setter. When the context moves the selection itself, it
            // writes the field directly and no event follows.
            OnTabChanged?.Invoke(value);
        }
    }

    /// <summary>
    /// Made at first use, by which time the template has been set.
    /// </summary>
    private ViewPool<CheatPanelChoice> Tabs => field ??= new(CategoryTemplate);

    private ViewPool<CheatPanelGroup> Blocks => field ??= new(GroupTemplate);

    private ViewPool<CheatPanelEntry> Rows => field ??= new(EntryTemplate);

    public void Init(CheatPanelContext shown, Action? onClose)
    {
        context = shown ?? throw new NullReferenceException("Specified 'context' is null. Non-null value is expected");
        close = onClose;
        // With nothing to close, the button can not be pressed.
        CloseButton?.Interactable = close is not null;
        Rebuild();
    }

    public void HandleCategoryClick(string categoryId)
    {
        SelectedCategoryId = categoryId;
        Rebuild();
    }

    /// <summary>
    /// The lambda reads the field at the click, so a later Init can change what closing does.
    /// </summary>
    protected override void OnCreated() => CloseButton?.OnClick += () => close?.Invoke();

    /// <summary>
    /// Values may have changed while the panel was hidden, so it is drawn anew.
    /// </summary>
    protected override void OnEnabled() => shownCategories = null;

    protected override void OnUpdate()
    {
        if (context is null)
        {
            PlatformLog.Warning("Init() was not called. Initializing the panel with the default context.");
            Init(CheatPanelService.DefaultContext, onClose: null);
        }
        else if (!Input.IsTyping && context.GetGroupedEntries(ref selectedCategoryId).ItemsByCategory != shownCategories)
        {
            // Not while somebody types: a field whose row goes would write half a number into the game.
            Rebuild();
        }
    }

    private void Rebuild()
    {
        // Views go back to their pools before any are taken, so that they can be reused. The
        // choice list goes too, since it may belong to a row that is about to vanish.
        Tabs.ReturnAll();
        Blocks.ReturnAll();
        Rows.ReturnAll();
        SelectValueItemsCanvas.Hide();

        (shownCategories, var groups) = context!.GetGroupedEntries(ref selectedCategoryId);
        foreach (var (tab, _) in shownCategories)
            Tabs.Take(CategoriesContainer).Init(tab.Name ?? tab.Id, tab.Id == selectedCategoryId, () => HandleCategoryClick(tab.Id));
        foreach (var (definition, entries) in groups)
        {
            var block = Blocks.Take(GroupsContainer);
            block.Init(definition);
            foreach (var entry in entries)
                Rows.Take(block.ItemsContainer).Init(entry, () => OnApplied(entry), ShowChoices);
        }
    }

    private void OnApplied(CheatEntry entry)
    {
        // Runs for each applied row, but closes only for an entry that asks for it.
        if (entry.Options.CloseAfterApply)
            close?.Invoke();
    }

    /// <summary>
    /// The choices and the present one are read when the list opens. The rebuild after a pick
    /// refreshes the rows and hides the list.
    /// </summary>
    private void ShowChoices(CheatEntrySelectValue entry) => SelectValueItemsCanvas.Show(entry.Values(), entry.SelectedValue(), element =>
    {
        entry.OnValueSelected(element);
        Rebuild();
    });
}
