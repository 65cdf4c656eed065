using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;

namespace Tidecall.Scripted;

public partial class TestGame
{
    /// <summary>A page or popup is in front, has come to rest, and takes taps.</summary>
    public bool IsInFront(string item) =>
        ScreenManager.Instance is { } screens && screens.IsForegroundItem(item)
        && !Service<ScreenClickBlocker>().Locked && !Service<ThrobberService>().Locked;

    public void AwaitFront(string item, float seconds = 30) => RunUntil(() => IsInFront(item), seconds);

    /// <summary>Plays a started game up to the title screen, giving consent if it is asked for.</summary>
    public TestGame ToTitle()
    {
        LoadUntil(() => IsInFront(SMItem.SMPopup.GdprPopup) || IsInFront(SMItem.SMScreen.InitialPage));
        if (IsInFront(SMItem.SMPopup.GdprPopup))
            this.Tap(Scenes.Find<GdprPopup>()!.ConfirmButton);
        AwaitWork(() => IsInFront(SMItem.SMScreen.InitialPage));
        return this;
    }
}
