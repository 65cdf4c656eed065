/*
 * Shows a tutorial dialog with translated texts and, if it can close by itself, waits until it has
 * gone. Execute completes a copy of the prepared argument, queues the overlay and then follows its
 * visibility.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Conditions;
using Tidecall.Game.Localization;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tutorial;

/// <summary>Ends when the dialog has closed; at once for a dialog that can't close by itself, which then stays.</summary>
/// <param name="dialog">Everything but its two texts.</param>
public sealed class ShowTutorialDialogActionExecutor(
    IValueEvaluator<LocalizationTextDataComplex> title,
    IValueEvaluator<LocalizationTextDataComplex> message,
    TutorialDialogOverlay.Argument dialog)
    : IActionExecutor
{
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly ScreenManager screens = null!;

    public async Task Execute(CancellationToken token)
    {
        var name = SMItem.SMOverlay.TutorialDialogOverlay;
        var argument = dialog with
        {
            Title = await localization.GetTranslationContent(title.Evaluate()),
            Message = await localization.GetTranslationContent(message.Evaluate()),
        };
        // The translations take no token, so a cancellation during them is noticed here, before
        // the dialog is queued.
        token.ThrowIfCancellationRequested();
        screens.EnqueueShowUIOverlay(name, argument, TransitionType.Default);
        // With no closing click, a delay of 0 returns here, while one of 3 seconds goes on to
        // wait.
        if (!dialog.ClickClosesPopup && dialog.AutoCloseDelay <= TimeSpan.Zero)
            return;

        // The overlay is only queued so far; without this wait the next one could end before the
        // dialog appears.
        await Wait.Until(() => screens.IsVisible(name), token);
        await Wait.While(() => screens.IsVisible(name), token);
    }
}
