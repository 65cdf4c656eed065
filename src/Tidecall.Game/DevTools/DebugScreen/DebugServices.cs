/*
 * Starts the debug services found on its object and looks them up by name or type. The first
 * instance takes the host's Slot in OnCreated, and a later one destroys its object. Setup
 * registers the services and starts them together; OnDestroyed ends those registered by name.
 */
namespace Tidecall.Game.DevTools;

/// <summary>The one holder of the <see cref="DebugService"/>s on its object. Of two with one name or type, the first counts.</summary>
public sealed class DebugServices : Component
{
    private readonly Dictionary<string, DebugService> byName = [];
    private readonly Dictionary<Type, DebugService> byType = [];

    /// <summary>
    /// The slot is not emptied on destruction, so a destroyed holder counts as none and the next
    /// instance can take its place.
    /// </summary>
    public static DebugServices? Instance => Host.Current.Get<Slot>().Holder is { IsDestroyed: false } holder ? holder : null;

    public DebugScreen? DebugScreenReference { get; private set; }

    public bool Initialized { get; private set; }

    public async Task Setup(DebugScreen debugScreenReference)
    {
        DebugScreenReference = debugScreenReference;
        var services = Object.GetAll<DebugService>();
        foreach (var service in services)
        {
            byName.TryAdd(service.ServiceName, service);
            byType.TryAdd(service.GetType(), service);
        }

        // Lookups already work while the services start. If a start fails, the await throws and
        // Initialized stays false.
        await Task.WhenAll(services.Select(service => service.OnServiceStarted()));
        Initialized = true;
    }

    public DebugService? GetService(string name) => byName.GetValueOrDefault(name);

    /// <summary>
    /// Matches the exact type, as GetType() is the key; asking for a base class does not find a
    /// derived service.
    /// </summary>
    public DebugService? GetService(Type type) => byType.GetValueOrDefault(type);

    public T? GetService<T>() where T : DebugService => (T?)GetService(typeof(T));

    protected override void OnCreated()
    {
        if (Instance is null)
            Host.Current.Get<Slot>().Holder = this;
        else
            Object.Destroy();
    }

    protected override void OnDestroyed()
    {
        foreach (var service in byName.Values)
            service.OnServiceEnded();
        byName.Clear();
        byType.Clear();
    }

    private sealed class Slot
    {
        public DebugServices? Holder { get; set; }
    }
}

public class DebugService : Component
{
    public string ServiceName { get; init; } = "";

    public virtual Task OnServiceStarted()
    {
        PlatformLog.Info($"OnServiceStarted {ServiceName}");
        return Task.CompletedTask;
    }

    public virtual void OnServiceEnded() => PlatformLog.Info($"OnServiceEnded {ServiceName}");
}
