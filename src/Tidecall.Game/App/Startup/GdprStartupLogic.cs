/*
 * Shows the consent popup at start-up while the stored flag is not set. Trigger only queues the
 * popup; the flag is written by the callback handed to it, so a popup that never calls it leaves
 * the condition true.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Asks for consent until the player has given it.</summary>
public sealed class GdprStartupLogic : IStartupLogic
{
    private const string AcceptedKey = "GDPR_ACCEPTED";

    [Inject] private readonly ServerSyncPlayerClientDataStorage clientDataStorage = null!;
    [Inject] private readonly ScreenManager screenManager = null!;

    public int Priority => 100;

    public bool HasTriggerCondition => !clientDataStorage.GetBool(AcceptedKey);

    public void Trigger() => screenManager.EnqueueShowPopup(
        SMItem.SMPopup.GdprPopup,
        new GdprPopup.Argument(() => clientDataStorage.SetBool(AcceptedKey, true)),
        TransitionType.FadeFromBottom);
}
