/*
 * Keeps the switch and the default context in the current host's state, and starts the scans and
 * the hotkeys. Static cheats are declared once per module, while an object's cheats are registered
 * and later unregistered with that same object. Callers that name no context share the default
 * one.
 */
using System.Reflection;

namespace Tidecall.Game.DevTools;

/// <summary>The way into the cheat panel, and its one switch. While that is off, nothing is registered, written or run.</summary>
public static class CheatPanelService
{
    /// <summary>
    /// Compared with the start of an assembly's full name. The comma makes "Tidecall," match the
    /// assembly of just that name, so Tidecall.Game is still scanned.
    /// </summary>
    private static readonly string[] PlatformPrefixes =
        ["Tidecall.Engine", "Tidecall,", "System", "Microsoft", "mscorlib", "netstandard"];

    public static bool Enabled
    {
        get => Current.Enabled;
        set => Current.Enabled = value;
    }

    public static CheatPanelContext DefaultContext => Current.Context ??= new CheatPanelContext();

    private static State Current => Host.Current.Get<State>();

    /// <summary>
    /// The next use of DefaultContext makes an empty one; whoever holds the old one keeps it.
    /// </summary>
    public static void Reset() => Current.Context = null;

    /// <summary>Declares the annotated static members of these modules, by default of all but the platform's.</summary>
    public static void InitAttributedCheats(IEnumerable<Assembly>? modules = null, CheatPanelContext? context = null)
    {
        if (!Enabled)
            return;

        modules ??= AppDomain.CurrentDomain.GetAssemblies().Where(module => !PlatformPrefixes.Any(module.FullName!.StartsWith));
        foreach (var type in modules.SelectMany(module => module.GetTypes()))
            CheatPanelReflectionUtils.InitAttributedCheats(context ?? DefaultContext, type, instance: null);
    }

    public static void RegisterInstanceCheats(object instance, CheatPanelContext? context = null)
    {
        if (Enabled)
            CheatPanelReflectionUtils.InitAttributedCheats(context ?? DefaultContext, instance.GetType(), instance);
    }

    /// <summary>
    /// Needs the context used to register. Until this is called, the context's entries keep the
    /// object alive.
    /// </summary>
    public static void UnregisterInstanceCheats(object instance, CheatPanelContext? context = null) =>
        (context ?? DefaultContext).UnregisterRequestor(instance);

    /// <summary>
    /// Dispose the result to stop listening. Null means the tool was off, and turning it on later
    /// starts nothing.
    /// </summary>
    public static IDisposable? SubscribeHotkeys(IUpdateDispatcher? dispatcher = null, CheatPanelContext? context = null)
    {
        if (!Enabled)
            return null;

        var hotkeys = new CheatPanelHotkeyService(dispatcher ?? new TaskUpdateDispatcher());
        hotkeys.RegisterContext(context ?? DefaultContext);
        return hotkeys;
    }

    private sealed class State
    {
        public bool Enabled { get; set; } = true;

        public CheatPanelContext? Context { get; set; }
    }
}
