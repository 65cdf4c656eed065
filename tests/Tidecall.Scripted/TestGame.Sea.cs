using Tidecall.Game.App;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Testing;

namespace Tidecall.Scripted;

public partial class TestGame
{
    /// <summary>Plays a started game onto the sea with a new hero, without the creation page, and closes the first popups.</summary>
    public TestGame ToSea(ClassType heroClass = default, string name = "Finn")
    {
        ToTitle();
        var choices = Service<NewCharacterService>();
        choices.SetName(name);
        choices.SetClass(heroClass.GetClass(Service<Model>()));
        var creation = Service<StartupFlow>().InitializeNewCharacter();
        RunUntil(() => creation.IsCompleted);
        Service<StartupFlow>().ShowBoatingScene();
        RunUntil(() => Service<IsGameReady>()() || Breathe(), seconds: 60);
        Run(1);
        return ClosePopups();

        // Bundles are read by worker threads.
        static bool Breathe()
        {
            Thread.Sleep(1);
            return false;
        }
    }

    /// <summary>Presses the back key on every popup until the boating page is in front.</summary>
    public TestGame ClosePopups()
    {
        for (var tries = 0; tries < 40 && !IsInFront(SMItem.SMScreen.BoatingScreen); tries++)
        {
            if (Service<ScreenManager>().IsAnyPopupVisible())
                this.PressBack();
            Run(0.6f);
        }

        AwaitFront(SMItem.SMScreen.BoatingScreen, seconds: 5);
        return this;
    }
}
