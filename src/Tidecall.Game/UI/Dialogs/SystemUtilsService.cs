using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>Toasts and the clipboard.</summary>
public sealed class SystemUtilsService(ScreenManager screenManager)
{
    public const float DefaultToastDuration = 3;

    public string Clipboard
    {
        get => Device.Current.ReadClipboard();
        set => Device.Current.WriteClipboard(value);
    }

    public void DisplayToast(string message, float duration = DefaultToastDuration) =>
        screenManager.EnqueueShowUIOverlay(
            SMItem.SMOverlay.ToastNotificationOverlay, new ToastNotificationOverlay.Argument(message, duration));
}
