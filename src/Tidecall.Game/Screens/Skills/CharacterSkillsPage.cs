/*
 * Shows the active character's skills and lets the player reorder them by dragging. Refresh copies
 * the skill slots into the views and runs on arrival, on return to the foreground and when skills
 * change. During a drag the other unlocked views shake, and the one under the pointer zooms as the
 * possible target. A drop on a target swaps both views in SkillsViews, which defines the order on
 * screen and the one sent to the skills service. A drop elsewhere only puts the view back.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The hero's skills in the order of their use. One that is dropped onto another changes places with it.</summary>
public sealed class CharacterSkillsPage : StandardFlowPage, IMessageReceiver<Message.State.SkillsChanged>
{
    public const string Shake = "Shake", Zoom = "Zoom";

    [Inject] private CharacterService characterService = null!;
    [Inject] private SkillsService skillsService = null!;
    [Inject] private UiElementsRegistry uiElementsRegistry = null!;
    [Inject] private AudioService audioService = null!;
    /// <summary>
    /// Set only while a drag is under way; IsTarget uses it to keep a skill from being its own
    /// target.
    /// </summary>
    private SkillItemView? dragged;

    /// <summary>Kept in the order in which they stand.</summary>
    public List<SkillItemView> SkillsViews { get; init; } = [];

    public UiRect DraggedSkillsContainer { get; init; } = null!;

    public Character3DUI Presenter { get; init; } = null!;

    public InfoButton InfoButton { get; init; } = null!;

    public AudioTrack? SkillEquipSound { get; init; }

    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenVisible;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        InfoButton.Initialize(Model.Settings.SkillsInfoPopup);
        foreach (var view in SkillsViews)
        {
            // The handlers hold the view and not its index, so they stay right after SkillsViews
            // has been reordered.
            view.OnSkillDragBegin += () => OnSkillDragBegin(view);
            view.OnSkillDragOnGoing += OnSkillDragOngoing;
            view.OnSkillDragEnd += () => OnSkillDragEnd(view);
        }
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        Refresh();
    }

    public override Task ContentLoadingTask() => Presenter.ShowIdle(characterService.ActiveCharacter, withRide: true);

    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        // Needed besides the refresh in OnArgument, since the views lose their skills while they
        // are switched off.
        Refresh();
    }

    // Not only when it waits: by then the views have been switched off and have forgotten their skills.
    public override void OnBackground(bool fromForeground)
    {
        base.OnBackground(fromForeground);
        dragged?.Reset();
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        uiElementsRegistry.Unregister(UiElementId.NonEmptySkillSlot);
    }

    public MessageAction OnMessageReceived(Message.State.SkillsChanged message, bool consumed)
    {
        // An inactive page ignores the change without losing it, because OnForeground reads the
        // slots again.
        if (Object.ActiveInHierarchy)
        {
            audioService.Play(SkillEquipSound);
            Refresh();
        }

        return MessageAction.Ignored;
    }

    private void Refresh()
    {
        var slots = characterService.ActiveCharacter.SkillSlots;
        // Removed before the views are filled, so a character without slots leaves no old button
        // registered.
        uiElementsRegistry.Unregister(UiElementId.NonEmptySkillSlot);
        // Views beyond the last slot get null: with three slots and five views, the last two are
        // set up without a skill.
        foreach (var (index, view) in SkillsViews.Index())
            view.Setup(slots.ElementAtOrDefault(index)?.Skill);
        if (slots.Count > 0)
            uiElementsRegistry.Register(UiElementId.NonEmptySkillSlot, SkillsViews[0].Button);
    }

    private void OnSkillDragBegin(SkillItemView view)
    {
        dragged = view;
        // Shaking marks the views that can accept the drop, so locked ones and the dragged one
        // stay still.
        SkillsViews.ForEach(other => other.Animator.SetBool(Shake, other != view && other.IsUnlocked));
        view.Lift(DraggedSkillsContainer);
    }

    /// <summary>
    /// Sets the flag on all views at each step, which also ends the zoom of a view the pointer has
    /// just left.
    /// </summary>
    private void OnSkillDragOngoing() => SkillsViews.ForEach(view => view.Animator.SetBool(Zoom, IsTarget(view)));

    private void OnSkillDragEnd(SkillItemView view)
    {
        foreach (var other in SkillsViews)
        {
            other.Animator.SetBool(Shake, false);
            other.Animator.SetBool(Zoom, false);
        }

        // Has to be found while dragged is still set; otherwise the dropped view could match
        // itself under the pointer. If views overlap, the later one in the list wins.
        var target = SkillsViews.FindLast(IsTarget);
        dragged = null;
        view.RestoreUnlockedViewDefaults();
        if (target is null)
            return;

        ReorderSkills(target, view);
        view.SwapVfx.Restart();
        Presenter.SetCharactersAnimator(Character3DUI.AnimationType.Attack);
    }

    private bool IsTarget(SkillItemView view) =>
        view != dragged && view.IsUnlocked && view.UiRect.ContainsScreenPoint(Input.PointerPosition);

    private void ReorderSkills(SkillItemView first, SkillItemView second)
    {
        // Both indices are taken before the swap, as the first assignment would already change
        // what IndexOf finds. With A, B, C numbered 1, 2, 3 and A dropped on C, the list becomes
        // C, B, A. The number texts are exchanged too, so the places still read 1, 2, 3.
        var (i, j) = (SkillsViews.IndexOf(first), SkillsViews.IndexOf(second));
        (SkillsViews[i], SkillsViews[j]) = (second, first);
        (first.OrderText.Text, second.OrderText.Text) = (second.OrderText.Text, first.OrderText.Text);
        // Moving each view to the end in list order makes the sibling order, and with it the
        // layout, match the list.
        SkillsViews.ForEach(view => view.Object.SetAsLastSibling());
        // Views without a skill are skipped, so the service receives only real skills in their new
        // order.
        skillsService.RearrangeSkills(SkillsViews.Select(view => view.Skill).OfType<SkillInventoryItem>()).Forget();
        audioService.Play(SkillEquipSound);
    }
}
