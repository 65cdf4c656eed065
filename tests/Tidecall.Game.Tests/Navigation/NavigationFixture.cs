using Tidecall.Content;
using Tidecall.Game.App;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

/// <summary>
/// The game's own stage with the opaque states A, B and C, the transparent state T, the popups P and Q and the overlay O.
/// </summary>
public abstract class NavigationFixture : IDisposable
{
    private readonly Lock input = new();

    protected NavigationFixture()
    {
        var blocker = new CompositeBlocker();
        blocker.RegisterLock(input);
        var stage = ScreenStage.Create();
        var services = new Container(null, builder =>
        {
            builder.RegisterInstance(blocker);
            builder.RegisterInstance<IMessageHub>(new MessageHub());
        });
        services.InjectTree(stage);
        Stage = Host.Add(stage);
        Manager = ScreenManagerSetup.Create(() => services, blocker)!;
        Manager.AddStatesData([State("A"), State("B"), State("C"), State("T", isTransparent: true)]);
        Manager.AddPopupsData([Popup("P"), Popup("Q")]);
        Manager.AddOverlaysData([new UIOverlayDescription { Name = "O", OverlayTemplate = Template<OverlayProbe>("O") }]);
        Host.Frames();
    }

    protected TestHost Host { get; } = new();
    protected SceneObject Stage { get; }
    protected ScreenManager Manager { get; }
    protected bool IsInputBlocked => input.Locked;

    /// <summary>The names of the elements that are drawn, in the order of their layers and containers.</summary>
    protected string Shown => string.Join(' ', Stage.GetAllBelow<SMElement>().Select(element => element.Object.Name));

    private protected static Journal Journal => Journal.Current;

    public void Dispose()
    {
        var problems = Host.Problems.ToList();
        Host.Dispose();
        Assert.Empty(problems);
    }

    protected static T Template<T>(string name) where T : SMElement, new() => new UiRect(name).Stretch().Add(new T());

    protected static ScreenStateDescription State(string name, bool isTransparent = false) =>
        new() { Name = name, MainPageTemplate = Template<PageProbe>(name), IsTransparent = isTransparent };

    /// <summary>Pushes states and popups, each with its name in lower case as the argument, and forgets their callbacks.</summary>
    protected void Stack(string names)
    {
        foreach (var name in names.Split(' '))
        {
            if (name is "P" or "Q")
                Manager.ShowPopup(name, name.ToLower(), TransitionType.None, doNotUnwindStack: true);
            else
                Manager.GoToState(name, name.ToLower(), TransitionType.None, doNotUnwindStack: true);
        }

        Journal.Take();
    }

    /// <summary>Lets everything run out and returns the callbacks since the last look.</summary>
    protected string Settle()
    {
        Host.Run(1);
        return Journal.Take();
    }

    protected SceneObject Element(string name) =>
        Stage.GetAllBelow<SMElement>(includeInactive: true).Select(element => element.Object).Single(item => item.Name == name);

    protected void ExpectError(string text)
    {
        Assert.Contains(text, Assert.Single(Host.Problems).Text);
        Host.Log.Clear();
    }

    private static PopupDescription Popup(string name) => new()
    {
        Name = name,
        PopupTemplate = Template<PopupProbe>(name),
        CanvasHandlerIdentifier = "Popups",
        AutoCloseTransition = TransitionType.Fade,
    };
}
