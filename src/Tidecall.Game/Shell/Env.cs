using Tidecall.Game.Localization;

namespace Tidecall.Game.Shell;

/// <summary>The services, for code that the container can't reach, and for nothing else.</summary>
public sealed class Env : IDisposable
{
    public const int GlobalPriority = 0, LoaderPriority = 10, MainPriority = 100, BoatingPriority = 1000;

    private readonly ValueStack<IResolver?> di = new(), mockServerDi = new();

    public Env()
    {
        Assert.That(Instance is null, "Env is already instantiated");
        Instance = this;
    }

    public static Env? Instance { get; set; }

    /// <summary>The resolver of the innermost live scope. Null only while no game runs.</summary>
    public static IResolver Di => Instance?.di.Value!;

    /// <summary>Fails while no session is live.</summary>
    public static ILocalizationService Loc => Di.Resolve<ILocalizationService>();

    public static IResolver? MockServerDi => Instance?.mockServerDi.Value;

    /// <summary>A null resolver removes the entry of that priority.</summary>
    public static void SetDi(IResolver? di, int priority, bool makeDefault = false) => Set(Instance?.di, di, priority, makeDefault);

    public static void SetMockServerDi(IResolver? mockServerDi, int priority, bool makeDefault = false) =>
        Set(Instance?.mockServerDi, mockServerDi, priority, makeDefault);

    public void Dispose()
    {
        if (Instance == this)
            Instance = null;
    }

    private static void Set(ValueStack<IResolver?>? stack, IResolver? resolver, int priority, bool makeDefault)
    {
        if (resolver is null)
            stack?.RemoveValue(priority);
        else
            stack?.SetValue(resolver, priority, makeDefault);
    }
}
