using Tidecall.Content;
using Tidecall.Content.UI;
using Tidecall.Game.Common;
using Tidecall.Game.Localization;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.Tests;
using Tidecall.Game.UI;

namespace Tidecall.Testing;

/// <summary>
/// The screen manager with the game's built screens and the services that buttons and dialogs need, but no game behind it.
/// It knows the texts that were registered with <see cref="FixedTexts"/> in this process.
/// </summary>
public sealed class InterfaceHost : TestHost
{
    private readonly Env env = new();

    public InterfaceHost(Action<ScopeBuilder>? services = null)
    {
        var localization = new LocalizationService();
        localization.SetJsonLocalization(FixedTexts.All);
        Add(ScreenStage.Create());
        Screens = ScreenManager.Instance!.SetAnimationsDurations(0.2f);
        Services = new Container(null, builder =>
        {
            builder.RegisterInstance(Hub);
            builder.RegisterInstance(Screens);
            builder.RegisterInstance<Logger>(new EngineLogger());
            builder.RegisterInstance(BuiltInModel.Instance);
            builder.RegisterInstance<GetMainScopeCancellationToken>(() => CancellationToken.None);
            builder.RegisterEntryPoint<UiElementsRegistry>();
            builder.RegisterEntryPoint<ScreenManagerDispatchingService>();
            builder.Register<SystemUtilsService>();
            builder.RegisterInstance<ILocalizationService>(localization);
            services?.Invoke(builder);
        });
        Env.SetDi(Services, Env.MainPriority);
        Screens.OnElementInstantiated += element => Services.InjectTree(element.Object);
    }

    public IMessageHub Hub { get; } = new MessageHub();

    public ScreenManager Screens { get; }

    public IResolver Services { get; }

    /// <summary>Injects a tree and shows it on a canvas of its own, under the screen manager's pages.</summary>
    public UiRect Show(UiRect screen)
    {
        Services.InjectTree(screen);
        Add(new UiRect("Canvas") { new Canvas(), screen });
        Frames();
        return screen;
    }

    /// <summary>Makes a page known under its root's name and goes there.</summary>
    public T Open<T>(T template, object? argument = null) where T : SMPage
    {
        var name = template.Object.Name;
        Screens.AddStatesData([new ContentWriter().Page(name, template)]);
        Screens.EnqueueGoToState(name, argument, TransitionType.Default);
        return (T)Await(name);
    }

    public T OpenPopup<T>(T template) where T : SMPopup
    {
        Screens.AddPopupsData([new ContentWriter().Popup(template.Object.Name, template)]);
        return (T)OpenPopup<object?>(template.Object.Name, null);
    }

    public SMElement OpenPopup<TArgument>(SMPopupItemName<TArgument> name, TArgument argument)
    {
        Screens.EnqueueShowPopup(name, argument, TransitionType.Default);
        return Await(name);
    }

    public SMElement Await(string name)
    {
        RunUntil(() => Screens.IsForegroundItem(name), seconds: 3);
        return Scenes.FindAll<SMElement>().Single(element => element.Name == name);
    }

    /// <summary>A list that gets every such message from now on.</summary>
    public List<T> Record<T>()
    {
        var recorder = new Recorder<T>();
        Hub.Subscribe(recorder);
        return recorder;
    }

    public override void Dispose()
    {
        base.Dispose();
        env.Dispose();
    }

    private sealed class Recorder<T> : List<T>, IMessageReceiver<T>
    {
        public MessageAction OnMessageReceived(T message, bool consumed)
        {
            Add(message);
            return MessageAction.Ignored;
        }
    }
}
