/*
 * Turns messages of the hub into triggers, each narrowed by a filter given at construction. The
 * page triggers register their listeners in their constructors, through ListenFor; the others name
 * one message type as their base's argument, and those with a filter override NeedTrigger. Names
 * and ids are compared exactly, case included.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

// In all of these an empty filter accepts everything.

/// <summary>Fires twice for a screen of that name: with the screen manager's message, and a frame later.</summary>
public abstract class PageTrigger(string? pageName) : BaseMessageTrigger
{
    /// <summary>
    /// The constraints tie the message to its kind of element, which is what gives Matches a name
    /// to compare and NextFrame an Origin of the same type.
    /// </summary>
    protected void ListenFor<TElement, TMessage>()
        where TElement : SMElement
        where TMessage : Message.ScreenManager.SmElementMessage<TElement, TMessage>
    {
        Listen<TMessage>(Matches);
        // The follow-up is judged by the message it follows, so both pass the filter or neither
        // does.
        Listen<Message.ScreenManager.SmElementMessage<TElement, TMessage>.NextFrame>(followUp => Matches(followUp.Origin));

        bool Matches(TMessage message) => string.IsNullOrEmpty(pageName) || pageName == message.Element.Name;
    }
}

public sealed class EnterPageTrigger : PageTrigger
{
    /// <summary>
    /// Pages, popups and overlays share one filter: a popup and a page of the same name both fire
    /// this.
    /// </summary>
    public EnterPageTrigger(string? pageName) : base(pageName)
    {
        ListenFor<SMPage, Message.ScreenManager.PageShown>();
        ListenFor<SMPopup, Message.ScreenManager.PopupShown>();
        ListenFor<SMUIOverlay, Message.ScreenManager.OverlayShown>();
    }
}

public sealed class ClosePageTrigger : PageTrigger
{
    public ClosePageTrigger(string? pageName) : base(pageName)
    {
        ListenFor<SMPage, Message.ScreenManager.PageHidden>();
        ListenFor<SMPopup, Message.ScreenManager.PopupHidden>();
        ListenFor<SMUIOverlay, Message.ScreenManager.OverlayHidden>();
    }
}

public sealed class ElementClickTrigger(string? elementId) : MessageTrigger<Message.Ui.ElementClick>
{
    protected override bool NeedTrigger(Message.Ui.ElementClick message) => string.IsNullOrEmpty(elementId) || elementId == message.Id;
}

public sealed class BattleStartTrigger(IReadOnlyList<BattleType> type) : MessageTrigger<Message.Battle.BattleStarted>
{
    /// <summary>
    /// The count is tested first because an empty list contains nothing and would otherwise refuse
    /// every battle.
    /// </summary>
    protected override bool NeedTrigger(Message.Battle.BattleStarted message) =>
        type.Count == 0 || type.Contains(message.BattleInfo.MetaData.BattleType);
}

/// <summary>
/// Both filters have to agree: a won battle of a type that isn't listed doesn't fire, whatever
/// isWin accepts.
/// </summary>
public sealed class BattleEndTrigger(IReadOnlyList<BattleType> type, BooleanValue isWin) : MessageTrigger<Message.Battle.BattleEnded>
{
    protected override bool NeedTrigger(Message.Battle.BattleEnded message) =>
        (type.Count == 0 || type.Contains(message.BattleInfo.MetaData.BattleType)) && isWin.Contains(message.BattleInfo.MetaData.IsWon);
}

/// <summary>Hears its message after everybody who acts on it.</summary>
public sealed class TutorialStepFinishedTrigger(string? stepId) : MessageTrigger<Message.Tutorial.StepFinished>(priority: -10)
{
    protected override bool NeedTrigger(Message.Tutorial.StepFinished message) => string.IsNullOrEmpty(stepId) || stepId == message.Step.Id;
}

/// <summary>Hears its message after everybody who acts on it.</summary>
public sealed class TutorialCheckpointSavedTrigger(string? checkpointId) : MessageTrigger<Message.Tutorial.CheckpointSaved>(priority: -10)
{
    protected override bool NeedTrigger(Message.Tutorial.CheckpointSaved message) =>
        string.IsNullOrEmpty(checkpointId) || checkpointId == message.CheckpointId;
}

/// <summary>
/// Without a filter of its own, as is the inventory trigger below.
/// </summary>
public sealed class CharacterStateStatsChangeTrigger : MessageTrigger<Message.State.CharacterStateStatsChanged>;

public sealed class InventoryChangeTrigger : MessageTrigger<Message.State.InventoryChanged>;
