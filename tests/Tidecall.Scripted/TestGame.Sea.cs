using Tidecall.Game.Battles;
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;

namespace Tidecall.Scripted;

public partial class TestGame
{
    public BoatingScreen Hud => Scenes.Find<BoatingScreen>()!;

    /// <summary>Waits for the sea, then presses the back key on every popup until the boating page stays in front.</summary>
    public TestGame ClosePopups()
    {
        RunUntil(() => Service<IsGameReady>()(), seconds: 60);
        for (var tries = 0; tries < 40; tries++)
        {
            Run(0.6f);
            if (IsInFront(SMItem.SMScreen.BoatingScreen))
                return this;
            if (Service<ScreenManager>().IsAnyPopupVisible())
                this.PressBack();
        }

        throw new TimeoutException($"{Service<ScreenManager>().GetTopmostItemName()} stays in front of the boating page.");
    }
}
