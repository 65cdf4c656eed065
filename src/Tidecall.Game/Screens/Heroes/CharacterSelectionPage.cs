/*
 * Shows the player's heroes as a row of items with a panel for a new one at its end, and starts
 * the voyage with the chosen hero. Opening the page, clicks on heroes or the panel and changed
 * summaries all lead to Select, which updates the portal and lets UpdateState bring items, buttons
 * and panel in line with selectedCharacter and mode. A null selectedCharacter means that the panel
 * itself is chosen, or that there are no heroes.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The player's heroes in a row and the chosen one in a portal. It leads to the sea, or to the creation of another.</summary>
public sealed class CharacterSelectionPage : StandardFlowPage, IMessageReceiver<Message.State.CharacterSummariesChanged>
{
    private const float ScrollTime = 0.3f;

    [Inject] private readonly CompositeBlockerWithThrobber blocker = null!;
    [Inject] private readonly StartupFlow startupFlow = null!;
    [Inject] private readonly PlayerState playerState = null!;
    [Inject] private readonly IResolver resolver = null!;
    /// <summary>
    /// Grows with the number of heroes and doesn't shrink: surplus items are hidden and used again,
    /// so an item's place equals its hero's place in the summaries.
    /// </summary>
    private readonly List<CharacterSelectionPageItem> items = [];
    private CharacterSummary? selectedCharacter;
    private Mode mode;

    /// <summary>In edit mode the panel for a new hero is open, and there is no way to the sea.</summary>
    public enum Mode { Default, Edit }

    public CharacterPortalSelection CharacterPortalSelection { get; init; } = null!;

    public UiRect ItemsContainer { get; init; } = null!;

    public CharacterSelectionPageItem ItemTemplate { get; init; } = null!;

    public CharacterSelectionAddSlotView AddSlotsPanel { get; init; } = null!;

    public ScrollView LayoutScrollRect { get; init; } = null!;

    public UberUiComponent EnterButton { get; init; } = null!;

    public UberUiComponent ExitEditModeButton { get; init; } = null!;

    public IReadOnlyList<CharacterSelectionPageItem> Items => items;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        EnterButton.OnClick += () => Enter().Forget();
        ExitEditModeButton.OnClick += ShowFirstHero;
        AddSlotsPanel.Button.OnClick += HandleAddSlotsPanelClick;
        AddSlotsPanel.ButtonCreate.OnClick += () => startupFlow.ShowCharacterCreationScreen(canGoBack: true);
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        CharacterPortalSelection.SetCharactersAnimator(Character3DUI.AnimationType.AppearFromPortal);
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
    }

    public override void OnOpened(object? argument)
    {
        // Forgetting the last choice makes Select see the first hero as a change, so the portal is
        // refreshed even if that hero was chosen before.
        selectedCharacter = null;
        ShowFirstHero();
    }

    public MessageAction OnMessageReceived(Message.State.CharacterSummariesChanged message, bool consumed)
    {
        // The items still hold the summaries from before the change, so the choice is found by its
        // place in the row and kept there. With nothing found the place is -1, and Select gets
        // null.
        var place = items.FindIndex(item => item.CharacterSummary == selectedCharacter);
        Select(playerState.CharacterSummaries.ElementAtOrDefault(place));
        return MessageAction.Ignored;
    }

    // A row that fits stands in the middle of the window.
    public override void OnShow() => OnResized();

    protected override void OnResized()
    {
        // The content is at least as wide as the page, which gives a short row room to be centred.
        // In edit mode the new width moves the end of the row, hence the scroll after it.
        LayoutScrollRect.Content.Require<LayoutElement>().MinWidth = UiRect.Size.X;
        if (mode == Mode.Edit)
            ScrollTo(1);
    }

    private void ShowFirstHero()
    {
        mode = Mode.Default;
        Select(playerState.CharacterSummaries.FirstOrDefault());
        ScrollTo(0);
    }

    private void Select(CharacterSummary? character)
    {
        // Without a hero the portal keeps its last one; the same hero again doesn't restart it.
        if (character != null && character != selectedCharacter)
            CharacterPortalSelection.SelectClassState(character.ClassType(Model), character.Gender, update3DCharacter: true);
        selectedCharacter = character;
        UpdateState();
    }

    private void UpdateState()
    {
        foreach (var (index, summary) in playerState.CharacterSummaries.Index())
        {
            // The index rises by one a step, so one new item is enough to catch up. With two items
            // and three heroes, the third step adds the item that it then fills.
            if (index == items.Count)
                AddItem();
            items[index].Initialize(summary);
            items[index].SetSelected(summary == selectedCharacter);
        }

        for (var index = 0; index < items.Count; index++)
            items[index].Object.Active = index < playerState.CharacterSummaries.Count;

        EnterButton.Activity.SetInactivityTooltip(
            InformationTooltipData.ByLocalizationKey("CharacterSelectionPage_Tooltip_EnterNoCharacter", TooltipOrientation.Up));
        EnterButton.Activity.ToggleActivity(selectedCharacter != null);
        (EnterButton.Object.Active, ExitEditModeButton.Object.Active) = (mode == Mode.Default, mode == Mode.Edit);
        AddSlotsPanel.Initialize(mode);
        AddSlotsPanel.SetSelected(selectedCharacter == null);
    }

    private void AddItem()
    {
        var item = ItemTemplate.Copy(ItemsContainer, resolver);
        item.SetIndex(items.Count);
        // The summary is read at the time of the click, since the item may have been given another
        // hero by then.
        item.OnClick += () => Select(item.CharacterSummary);
        items.Add(item);
    }

    private void HandleAddSlotsPanelClick()
    {
        // The first tap opens the panel and keeps the chosen hero; a second one, with the panel
        // open, chooses the panel instead.
        var wasOpen = mode == Mode.Edit;
        mode = Mode.Edit;
        Select(wasOpen ? null : selectedCharacter);
        ScrollTo(1);
    }

    private void ScrollTo(float position)
    {
        Tween.KillAllOf(LayoutScrollRect);
        // The layout must count items and panels that were just switched on or off before the
        // position, 0 for the start and 1 for the end, is applied.
        Layout.Rebuild(LayoutScrollRect.Content);
        LayoutScrollRect.TweenHorizontalPosition(position, ScrollTime);
    }

    private async Task Enter()
    {
        using var block = blocker.DoLock(this);
        // The button is inactive without a hero, so there is one here. The id is kept because the
        // selection may change during the wait, and the sea opens only if that same hero has
        // become the current one.
        var id = selectedCharacter!.Id;
        await startupFlow.InitializeCharacter(id);
        if (playerState.Character?.Id == id)
            startupFlow.ShowBoatingScene();
    }
}
