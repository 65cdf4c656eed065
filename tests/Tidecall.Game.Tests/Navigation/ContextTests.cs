/*
 * Checks how ScreenManager keeps contexts alive and how it treats duplicates. The first test
 * follows a context through loading, a change of state and disposal, with TackleBox writing down
 * what is done to it. The second puts two managers and two handlers of one name into a scene and
 * reads the reported problems.
 */
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

public sealed class ContextTests
{
    [Fact]
    public void AContextLivesWhileTheGameOrAShownStateAsksForIt()
    {
        using var host = new TestHost();
        var tackle = new ContextDescription
        {
            Name = "Tackle",
            Classes = [new() { TypeName = "Gone" }, new() { TypeName = "System.Object" }, ClassTypeContainer.Of<TackleBox>()],
            Templates = [new SceneObject("Rod")],
        };
        var manager = new ScreenManager
        {
            StartupState = "Pier",
            DefaultConfigurationData = new SMConfigurationData
            {
                ScreenStates = [new() { Name = "Pier", UsesContexts = ["Tackle"] }, new() { Name = "Home" }],
                Contexts = [tackle],
            },
        };
        var boxes = new List<object>();
        // Subscribed before the manager joins the scene, because the startup state uses the
        // context and may already create its classes then.
        manager.OnContextClassInstantiated += boxes.Add;
        host.Add(new SceneObject { manager });

        manager.LoadContext("Tackle", "worm");
        // Home does not use the context, so the claim of Pier ends here. The explicit LoadContext
        // still holds it, and the box must stay open.
        manager.GoToState("Home");
        // Distinct compares references, so the event may repeat for one box, but a second box
        // would fail.
        var box = Assert.IsType<TackleBox>(Assert.Single(boxes.Distinct()));
        Assert.Equal("opened worm", box.History);
        Assert.Contains(Scenes.Objects(), item => item.Name == "Rod");

        Assert.True(manager.DisposeContext("Tackle"));
        Assert.Equal("opened worm closed", box.History);
        Assert.DoesNotContain(Scenes.Objects(), item => item.Name == "Rod");
        Assert.Empty(host.Problems);
    }

    [Fact]
    public void ASecondManagerAndASecondHandlerOfOneNameAreRefused()
    {
        using var host = new TestHost();
        var (manager, extra, handler) = (new ScreenManager(), new ScreenManager(), new SMWorldHandler { Name = "Sea" });
        var twin = new SceneObject { new SMWorldHandler { Name = "Sea" } };
        host.Add(new SceneObject { manager, handler, twin, new SceneObject { extra } });
        // The refused handler bears the same name as the accepted one. Destroying it must not
        // unsubscribe the first.
        twin.DestroyNow();

        Assert.True(extra.IsDestroyed && manager.IsSubscribed(handler));
        // Assert.Collection demands exactly these two problems in this order, the handler before
        // the manager.
        Assert.Collection(
            host.Problems,
            line => Assert.StartsWith("SM:: More than one WorldHandler with name Sea", line.Text),
            line => Assert.StartsWith("SM:: Multiple instances", line.Text));
    }

    /// <summary>
    /// Appends a word for each call, so History shows both order and number: Init, Feed with worm
    /// and Dispose give "opened worm closed", and a repeated call would lengthen it.
    /// </summary>
    private sealed class TackleBox : ISMContextClass, IDisposable
    {
        public string History { get; private set; } = "";

        public void Init() => History += "opened";

        public void Feed(object argument) => History += $" {argument}";

        public void Dispose() => History += " closed";
    }
}
