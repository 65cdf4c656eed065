/*
 * Shows and takes away effects on UI elements by sending messages to overlays. A show executor
 * first waits for its element if told to, then gives Request a factory that builds the message
 * from the element, the token and a done callback. Highlighting waits without passing a time
 * limit, while the other two give up after a timeout and fail an assertion. The cancel executors
 * need no element and go through the message hub directly.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.Tutorial;

public sealed class ShowHighlightActionExecutor(
    string elementId, Rect offset, HighlightCanvas.HighlightingCenterType centerType, float fadingTime, bool waitForElementRegistration)
    : ElementActionExecutor(elementId)
{
    public override async Task Execute(CancellationToken token)
    {
        if (waitForElementRegistration)
            await AwaitElement(token);
        // The factory reads ButtonRect when Request calls it, not when the executor is made, so
        // the rectangle belongs to the element found by then.
        await Request(
            (element, done) => new Message.Ui.HighlightElement(
                ElementId, element.ButtonRect, offset, fadingTime, centerType, token, done),
            token);
    }
}

public sealed class ShowEmphasizeElementActionExecutor(
    string elementId, float fadingTime, Vector2 bounceScale, bool needOverlay, bool waitForElementRegistration, bool skipFrameBefore)
    : ElementActionExecutor(elementId)
{
    public override async Task Execute(CancellationToken token)
    {
        // With the flag off nothing is awaited and the request follows at once. A false result
        // means the element did not turn up in time, and the return keeps the message from being
        // sent.
        if (waitForElementRegistration && !await AwaitElementBlocking(WaitingTimeout.TotalSeconds, TimeBase.Real, token))
        {
            Assert.Fail(FormattableString.Invariant($"{NotFound} during {WaitingTimeout.TotalSeconds:0.#}s."));
            return;
        }

        if (skipFrameBefore)
        {
            // The lock covers just this one frame, and the using releases it even when
            // cancellation ends the wait.
            using (Blocker.DoLock(this))
                await Wait.NextFrame(token);
        }

        await Request(
            (element, done) => new Message.Ui.EmphasizeElement(
                ElementId, element, fadingTime, bounceScale, needOverlay, token, done),
            token);
    }
}

public sealed class ShowAnimateOnElementActionExecutor(
    string elementId, string templateName, float fadingTime, bool waitForElementRegistration)
    : ElementActionExecutor(elementId)
{
    /// <summary>
    /// In seconds of scaled time, unlike the emphasize executor, which counts real time.
    /// </summary>
    private const int AwaitTimeout = 5;

    public override async Task Execute(CancellationToken token)
    {
        // The else branch serves both cases: the element was found, or no wait was wanted.
        if (waitForElementRegistration && !await AwaitElementBlocking(AwaitTimeout, TimeBase.Scaled, token))
            Assert.Fail($"{NotFound} for {AwaitTimeout}s.");
        else
            await Request((element, done) => new Message.Ui.AnimateOnElement(element, fadingTime, templateName, token, done), token);
    }
}

/// <summary>Asks an overlay to take away what it shows.</summary>
public abstract class CancelOverlayActionExecutor<T>(Func<CancellationToken, Action, T> request) : IActionExecutor where T : class
{
    [Inject] private readonly IMessageHub messageHub = null!;

    /// <summary>
    /// The callback from the hub is put into the message, so the overlay that receives it can
    /// report that it is done.
    /// </summary>
    public Task Execute(CancellationToken token) => messageHub.AskOverlay(done => request(token, done), token);
}

public sealed class CancelHighlightActionExecutor(float fadingTime)
    : CancelOverlayActionExecutor<Message.Ui.CancelHighlight>((token, done) => new(fadingTime, token, done));

public sealed class CancelEmphasizeElementActionExecutor(float fadingTime)
    : CancelOverlayActionExecutor<Message.Ui.CancelEmphasizeElement>((token, done) => new(fadingTime, token, done));

public sealed class CancelAnimateOnElementActionExecutor()
    : CancelOverlayActionExecutor<Message.Ui.CancelAnimateOnElement>((token, done) => new(token, done));
