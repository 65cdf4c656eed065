using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.UI;

/// <summary>Toasts, the clipboard and the browser.</summary>
public sealed class SystemUtilsService(ScreenManager screenManager)
{
    public const float DefaultToastDuration = 3;

    public string Clipboard { set => Device.Current.WriteClipboard(value); }

    public Task<string> ReadClipboard() => Device.Current.ReadClipboard();

    /// <summary>Where no browser opens, the player gets the address.</summary>
    public void OpenLink(string address)
    {
        if (!Device.Current.OpenLink(address))
            DisplayToast(Env.Loc.GetTranslation("SettingsPage_Toast_NoBrowser", "address", address), duration: 12);
    }

    public void DisplayToast(string message, float duration = DefaultToastDuration) =>
        screenManager.EnqueueShowUIOverlay(
            SMItem.SMOverlay.ToastNotificationOverlay, new ToastNotificationOverlay.Argument(message, duration));
}
