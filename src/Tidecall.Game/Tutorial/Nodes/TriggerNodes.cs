/*
 * Describes the events that start a tutorial step or end a wait as graph nodes. Each GetTrigger
 * builds a new trigger from the authored settings, so two users of one node don't share a
 * subscription. The trigger does nothing for the wait action until that has subscribed and enabled
 * it. Events that need no settings derive from MessageTriggerNode and only name their message
 * type; the others pass on a filter, a priority or a time.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Tutorial;

/// <summary>A trigger without settings: it fires on every message of one kind.</summary>
public abstract class MessageTriggerNode<TMessage> : TriggerNode
{
    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new MessageTrigger<TMessage>();
}

/// <summary>
/// The message type is all that such a node adds, and a further event without settings can be
/// written the same way.
/// </summary>
public sealed class CharacterLevelChangeTriggerNode : MessageTriggerNode<Message.State.CharacterLevelChanged>;

public sealed class CharacterStateStatsChangeTriggerNode : MessageTriggerNode<Message.State.CharacterStateStatsChanged>;

public sealed class CharacterStatsChangeTriggerNode : MessageTriggerNode<Message.State.CharacterStatsChanged>;

/// <summary>
/// Wider than its name: it fires on every EquipmentsChanged message, whatever the change was.
/// </summary>
public sealed class GearEquippedTriggerNode : MessageTriggerNode<Message.State.EquipmentsChanged>;

public sealed class NotificationPopupChangeTriggerNode : MessageTriggerNode<Message.Ui.NotificationPopupChange>;

/// <summary>
/// Doesn't use the generic base, because that creates its trigger without a priority.
/// </summary>
public sealed class MechanicsAvailabilityChangeTriggerNode : TriggerNode
{
    /// <summary>
    /// Goes to the message trigger; it is not the priority with which an availability value is set.
    /// </summary>
    public int Priority { get; init; } = 10;

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) =>
        new MessageTrigger<Message.State.MechanicsAvailabilityChange>(Priority);
}

public sealed class BattleStartTriggerNode : TriggerNode
{
    public List<BattleType> Type { get; init; } = [];

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new BattleStartTrigger(Type);
}

public sealed class BattleEndTriggerNode : TriggerNode
{
    public List<BattleType> Type { get; init; } = [];
    /// <summary>
    /// The values combine as flags. Both are set by default, so wins and losses alike are let
    /// through; True alone keeps only wins.
    /// </summary>
    public BooleanValue IsWin { get; init; } = BooleanValue.False | BooleanValue.True;

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new BattleEndTrigger(Type, IsWin);
}

public sealed class EnterPageTriggerNode : TriggerNode
{
    public SmItemReference PageName { get; init; } = new();

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new EnterPageTrigger(PageName.Name);
}

public sealed class ClosePageTriggerNode : TriggerNode
{
    public SmItemReference PageName { get; init; } = new();

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new ClosePageTrigger(PageName.Name);
}

public sealed class ElementClickTriggerNode : TriggerNode
{
    /// <summary>
    /// Refers to the element by id, so the node can be authored and parsed before the element
    /// exists.
    /// </summary>
    public UiElementReference Element { get; init; } = new();

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new ElementClickTrigger(Element.Id);
}

public sealed class TutorialStepFinishedTriggerNode : TriggerNode
{
    /// <summary>Empty for any step.</summary>
    public string StepId { get; init; } = "";

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new TutorialStepFinishedTrigger(StepId);
}

public sealed class InstantTriggerNode : TriggerNode
{
    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new InstantTrigger();
}

public sealed class DelayedTriggerNode : TriggerNode
{
    /// <summary>In seconds.</summary>
    public float Interval { get; init; } = 0.5f;
    /// <summary>
    /// Left unset it is the enum's zero value.
    /// </summary>
    public TimeBase DelayType { get; init; }

    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new DelayTrigger(Interval, DelayType);
}

public sealed class PeriodicTriggerNode : TriggerNode
{
    /// <summary>In seconds.</summary>
    public float Interval { get; init; } = 0.5f;
    public TimeBase DelayType { get; init; }
    public long MaxRepeats { get; init; } = -1;

    /// <summary>
    /// The repeats come before the time base here, though the properties are declared the other way
    /// round.
    /// </summary>
    public override IConditionalTrigger GetTrigger(TutorialGraphParser parser) => new PeriodicTrigger(Interval, MaxRepeats, DelayType);
}
