/*
 * Puts error messages into the one notice panel, whether they come from the network handler, the
 * purchase handler or the state of the save file. Setup shows the latest message, while the field
 * decisive remembers whose close action is due. OnUpdate looks at Preferences only while no
 * message is up, and closing by button or back key ends in OnButtonClick, which runs the action
 * that is due.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Session;

/// <summary>Shows the latest server or purchase error, and says when the game can't be saved, or was saved and can't be read.</summary>
public sealed class ErrorPanel : NoticePanel
{
    /// <summary>
    /// The close action is empty but not null, since Setup hides the button when the decisive
    /// message has none.
    /// </summary>
    private static readonly ErrorMessage SaveFailed = new(new ErrorRuleEntry())
    {
        TitleKey = "save_failed_title", MessageKey = "save_failed_content", OnErrorClosed = () => { },
    };

    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly NetworkErrorsHandler networkErrors = null!;
    [Inject] private readonly PurchaseErrorsHandler purchaseErrors = null!;

    /// <summary>Whose close action is due. A later message takes the panel, but cannot call off a restart or a logout.</summary>
    private ErrorMessage? decisive;
    private bool hasToldOfDisk;

    protected override TroubleSign Sign => TroubleSign.Error;

    public void Setup(ErrorMessage message)
    {
        // Equal gravity goes to the newer message. After a restart message (1), a plain one (0)
        // replaces the texts, but closing still restarts.
        if (decisive is null || Gravity(message) >= Gravity(decisive))
            decisive = message;

        var title = message switch
        {
            { TitleKey.Length: > 0 } => Translate(message.TitleKey),
            { TitleText.Length: > 0 } => message.TitleText,
            _ => OfflineTexts.GetTranslation("error_title"),
        };
        var text = message.MessageKey.Length > 0 ? Translate(message.MessageKey) : message.MessageText;
        Button.Object.Active = decisive.OnErrorClosed is not null;
        Show(title, message.ExtraText.Length > 0 ? $"{text}\n{message.ExtraText}" : text, "error_button");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        purchaseErrors.OnErrorFired += Setup;
        networkErrors.RequestShowPopup += Setup;
        Signs.OnBackKey += CloseByBackKey;
    }

    protected override void OnUpdate()
    {
        if (IsCalledFor)
            return;

        // Damage stays set until its own close action clears it, so the notice returns if a graver
        // message took over the closing.
        if (Preferences.Damage is { } damage)
        {
            Setup(SaveDamaged(damage));
        }
        else if (hasToldOfDisk != Preferences.IsFailing)
        {
            // Following the flag both ways gives one notice for each time saving starts to fail,
            // not one per frame.
            hasToldOfDisk = Preferences.IsFailing;
            if (hasToldOfDisk)
                Setup(SaveFailed);
        }
    }

    protected override void OnDestroyed()
    {
        purchaseErrors.OnErrorFired -= Setup;
        networkErrors.RequestShowPopup -= Setup;
        Signs.OnBackKey -= CloseByBackKey;
    }

    protected override void OnButtonClick()
    {
        // Cleared and hidden before the action runs, so that a message which the action itself
        // sets up is neither forgotten nor hidden.
        var onClosed = decisive?.OnErrorClosed;
        decisive = null;
        Toggle(false);
        onClosed?.Invoke();
    }

    private void CloseByBackKey(TroubleSign standing)
    {
        // Without an active button the message cannot be closed, so the back key must not close it
        // either.
        if (standing == Sign && Button.Object.Active)
            OnButtonClick();
    }

    private static ErrorMessage SaveDamaged(PreferencesDamage damage) => new(new ErrorRuleEntry())
    {
        TitleKey = "save_damaged_title",
        MessageKey = damage.IsMadeUpFor ? "save_damaged_content" : "save_lost_content",
        ExtraText = $"{Path.GetFileName(damage.KeptIn)}\n{Path.GetDirectoryName(damage.KeptIn)}",
        OnErrorClosed = () => Preferences.Damage = null,
    };

    private static int Gravity(ErrorMessage message) => message.Rule.NeedLogout ? 2 : message.Rule.NeedRestart ? 1 : 0;

    private string? Translate(string key) =>
        localization.HasTranslation(key) == true ? localization.GetTranslation(key) : OfflineTexts.GetTranslation(key);
}
