using Tidecall.Game.Config;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>Opens the information popup with the entry that its screen gave it.</summary>
public sealed class InfoButton : Component
{
    [Inject] private ScreenManager screenManager = null!;
    private InfoPopupEntry data = new();

    public UberUiComponent Button { get; init; } = null!;

    public void Initialize(InfoPopupEntry? entry) => data = entry ?? new();

    protected override void OnStarted() =>
        Button.OnClick += () => screenManager.EnqueueShowPopup(
            SMItem.SMPopup.InfoPopup, new InfoPopup.Argument(data), TransitionType.Default);
}
