using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>Makes the button on its object close the popup that it is in, as the back key would.</summary>
public sealed class PopupCloseButton : Component
{
    protected override void OnCreated() => Object.Require<UberUiComponent>().OnClick += Close;

    private void Close()
    {
        var popup = Object.GetAbove<SMPopup>();
        if (popup is StandardFlowPopup standard)
            standard.Dismiss();
        else if (popup != null)
            ScreenManager.Instance?.HidePopup(popup.Name, popup.DescriptionOfPopup.AutoCloseTransition);
    }
}
