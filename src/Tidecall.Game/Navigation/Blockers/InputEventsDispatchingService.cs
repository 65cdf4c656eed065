using Tidecall.Game.Navigation;

namespace Tidecall.Game;

/// <summary>Turns taps, the back key and the application's focus into hub messages.</summary>
public sealed class InputEventsDispatchingService : Component
{
    [Inject]
    private readonly IMessageHub messageHub = null!;

    // Locked exactly while the back-button mechanic is unavailable, whoever made it so.
    [Inject]
    private readonly BackButtonBlocker backButton = null!;

    protected override void OnUpdate()
    {
        if (Input.PointerWentDown)
            messageHub.PublishMessage(new Message.UserInput.Click());
        if (Input.WasReleased(Key.Escape) && !backButton.Locked)
            messageHub.PublishMessage(new Message.UserInput.OnBackButtonPressed());
    }

    protected override void OnFocusChanged(bool hasFocus) => messageHub.PublishMessage(new Message.UserInput.ApplicationFocus(hasFocus));

    protected override void OnPauseChanged(bool paused) => messageHub.PublishMessage(new Message.UserInput.ApplicationPause(paused));
}
