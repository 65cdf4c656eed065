/*
 * Shows the current profile beside the one already linked to the account and reports the player's
 * choice through the argument's callback. AuthLinkingService waits for that callback, so both
 * buttons and the back action end in Close, which answers first and then closes the popup.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.UI;
using static Tidecall.Game.Session.AuthLinkingService;

namespace Tidecall.Game.Session;

/// <summary>Lets the player keep the current profile or switch to the one that the account already has.</summary>
public sealed class ProfileConflictPopup : StandardFlowPopup<ProfileConflictPopup.Argument>
{
    [Inject] private readonly PlayerService playerService = null!;

    public PressReleaseButton CancelButton { get; init; } = null!;

    public PressReleaseButton SwitchButton { get; init; } = null!;

    public ProfileConflictPopupItem CurrentProfile { get; init; } = null!;

    public ProfileConflictPopupItem LinkedProfile { get; init; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        CurrentProfile.Setup(playerService.State);
        LinkedProfile.Setup(CurrentArgument.PlayerState);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        CancelButton.OnClick += HandleBackPressed;
        SwitchButton.OnClick += () => Close(ProfileLinkingResult.ConflictUseRemote);
    }

    /// <summary>
    /// Going back counts as keeping the current profile; without an answer the waiting caller would
    /// hang until its token is cancelled.
    /// </summary>
    protected override void HandleBackPressed() => Close(ProfileLinkingResult.ConflictCancel);

    private void Close(ProfileLinkingResult choice)
    {
        CurrentArgument.OnSelection(choice);
        // The base method is called on purpose: the override above would call Close again and
        // never end.
        base.HandleBackPressed();
    }

    /// <param name="PlayerState">The profile that is linked to the account already.</param>
    public sealed record Argument(PlayerState PlayerState, Action<ProfileLinkingResult> OnSelection);
}
