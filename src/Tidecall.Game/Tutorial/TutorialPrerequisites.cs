/*
 * Answers three conditions by asking an injected service at each read of IsValid, so no result is
 * kept and the answer can change from one read to the next.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Tutorial;

// Whoever creates one of these injects it before it is first read.

public sealed class HasFinishedTutorialPrerequisite(string checkpointId) : StatePrerequisite
{
    [Inject] private TutorialService tutorialService = null!;

    /// <summary>
    /// An id that no checkpoint bears simply reads as false.
    /// </summary>
    public override bool IsValid => tutorialService.CompletedCheckpoints.Contains(checkpointId);
}

public sealed class HasNotificationPopupsPrerequisite : StatePrerequisite
{
    [Inject] private NotificationPopupService notificationPopupService = null!;

    public override bool IsValid => notificationPopupService.IsProcessingRequest;
}

public sealed class MayTellPrerequisite : StatePrerequisite
{
    [Inject] private SeaTurns turns = null!;

    public override bool IsValid => turns.MayTell;
}
