/*
 * Shows the type, condition and stack trace of an exception that is passed in as the argument,
 * until the close button has the ScreenManager hide the overlay.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

public sealed class ExceptionOverlay : SMUIOverlay
{
    [Inject] private readonly ScreenManager screenManager = null!;

    public Label ExceptionDescription { get; init; } = null!;

    public PressReleaseButton CloseButton { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        CloseButton.OnClick += () => screenManager.HideUIOverlay(SMItem.SMOverlay.ExceptionOverlay);
    }

    /// <summary>
    /// An argument of another type, or null, leaves the text as it was.
    /// </summary>
    public override void OnArgument(object? argument)
    {
        if (argument is ExceptionsHandler.ExceptionData data)
            ExceptionDescription.Text = $"<color=#DA4B2C>{data.Type}</color>: {data.Condition}\n\n{data.Stacktrace}";
    }
}
