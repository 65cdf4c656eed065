/*
 * Keeps Character.SkillSlots in step with two sources: the order a caller asks for, which is
 * applied first and then sent to the server, and the inventory, whose every change message is
 * searched for skills without a slot. Both edit the same list in place and end by telling the
 * screens.
 */
using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Keeps one slot for each skill that the character owns, holding its highest level.</summary>
public sealed class SkillsService(StateServiceContext context, InventoryService inventoryService, CompositeBlocker blocker)
    : BaseStateService(context), IInitializable, IDisposable, IMessageReceiver<Message.State.InventoryChanged>
{
    // The slots are settled before the screens hear of the change.
    private const int HubPriority = 1000;

    public void Initialize() => MessageHub.Subscribe(this, HubPriority);

    public void Dispose() => MessageHub.Unsubscribe(this);

    /// <summary>The new order holds at once, unless the server refuses. Skills that came meanwhile stay all the same.</summary>
    public async Task RearrangeSkills(IEnumerable<SkillInventoryItem> skills)
    {
        using var hold = blocker.DoLock(new object());
        // A copy, because SetSlots empties the list itself.
        var formerSlots = Character.SkillSlots.ToList();
        SetSlots(skills.Select(skill => new SkillSlot(skill)));
        var request = new EquipSkillsRequest { SkillIds = { Character.SkillSlots.Select(slot => slot.ItemId) } };
        // With A, B before, B, A asked for and C gained meanwhile, a refusal gives A, B, C. Taking
        // the present slots keeps a level gained meanwhile and lets Union recognise them, so that
        // only C is added.
        if (await Request<EquipSkillsReply>(request) is null)
            SetSlots(formerSlots.Select(slot => FindSlot(slot.Skill?.ModelId) ?? slot).Union(Character.SkillSlots));
        MessageHub.PublishMessage(new Message.State.SkillsChanged());
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        var slots = Character.SkillSlots;
        // Listed in full first, because the loop removes items from the inventory.
        var unslotted = Character.GetAllSkillItems().ExceptBy(slots.Select(slot => slot.ItemId), skill => skill.UniqueId).ToList();
        foreach (var skill in unslotted)
        {
            if (FindSlot(skill.ModelId) is not { Skill: { } slotted } slot)
            {
                slots.Add(new SkillSlot(skill));
                continue;
            }

            // A slot at level 3 takes a skill of level 5, and the old one leaves the inventory. At
            // equal levels the newcomer leaves.
            var isBetter = slotted.Level < skill.Level;
            if (isBetter)
                slot.Equip(skill);
            inventoryService.RemoveItem(isBetter ? slotted : skill);
        }

        if (unslotted.Count > 0)
            MessageHub.PublishMessage(new Message.State.SkillsChanged());
        return MessageAction.Ignored;
    }

    private SkillSlot? FindSlot(string? modelId) => Character.SkillSlots.Find(slot => slot.Skill?.ModelId == modelId);

    private void SetSlots(IEnumerable<SkillSlot> slots)
    {
        // The sequence may read the very list that is cleared next, as the restored order does, so
        // it is run to its end first.
        var order = slots.ToList();
        Character.SkillSlots.Clear();
        Character.SkillSlots.AddRange(order);
    }
}
