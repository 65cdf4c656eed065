/*
 * Receives failed purchases from the message hub, finds a rule for the reason, logs the failure
 * and then either raises OnErrorFired or carries the rule out at once. Subscribers to the event
 * show the message and run its closing action. Purchases are heard of only between Initialize and
 * Dispose.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Session;

/// <summary>Turns a failed purchase into an error message by the configuration's error rules.</summary>
public sealed class PurchaseErrorsHandler(IMessageHub messageHub, Logger logger, ErrorMessageFactory factory, JsonParserService json)
    : IInitializable, IDisposable, IMessageReceiver<Message.State.PurchaseFailed>
{
    private static readonly ErrorRuleEntry Fallback =
        new() { Message = "purchase_failed", Severity = LogLevel.Error, Visible = true, NeedRestart = true };

    public event Action<ErrorMessage>? OnErrorFired;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.State.PurchaseFailed message, bool consumed)
    {
        // The store's own reason wins if there is one. The type of the enumeration matters too,
        // since FetchRule looks only among the rules for that type.
        var reason = (Enum?)message.StoreFailureReason ?? message.FailureReason;
        var rule = factory.FetchRule(reason) ?? Fallback;
        // The receipt is the proof of payment and stays out of the log.
        var product = message.Product is null ? null : message.Product with { Receipt = null };
        logger.LogRelease(rule.Severity, $"PurchaseFailed: {reason}, id {message.Id} data {json.SerializeObject(product)}");

        var error = factory.BuildMessage(rule, $"{reason}");
        // With no panel to close, the closing action runs directly, so a logout or restart the
        // rule asks for still happens.
        if (rule.Visible)
            OnErrorFired?.Invoke(error);
        else
            error.OnErrorClosed?.Invoke();
        return MessageAction.Consumed;
    }
}
