/*
 * Finds live scene objects by path or tag, and waits until a named screen or popup is in the
 * foreground. The endpoint handlers call it through the interface, except for the player state,
 * which needs the concrete class. Lookups walk the scene anew on each call and keep no result. In
 * a build without development mode, DestroyIfAutomationDisabled removes both its own object and
 * the framework component.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.DevTools;

public interface IAutomationTestFramework
{
    SceneObject? GetElementByName(string elementName);

    SceneObject? GetElementByPath(string elementPath);

    SceneObject? GetElementByTag(string elementTag);

    Task<bool> WaitForScreen(string screenName, float timeout);

    Task<bool> WaitForPopup(string popupName, float timeout);

    string GetActiveSceneName();
}

/// <summary>Outlasts every session, so that a driver can follow the sign-in and a restart; it looks up what belongs to one.</summary>
public sealed class AutomationTestFrameworkTidecall : Component, IAutomationTestFramework
{
    /// <summary>
    /// Union drops an object that both sources yield, so it is tested once.
    /// </summary>
    private static IEnumerable<SceneObject> ActiveObjects =>
        Scenes.Objects().Union(Scenes.Lasting.Roots.SelectMany(root => root.Tree())).Where(item => item.IsLive);

    public SceneObject? GetElementByName(string elementName) => GetElementByPath(elementName);

    /// <summary>The path may begin at any object; after a leading slash, only at a root.</summary>
    public SceneObject? GetElementByPath(string elementPath)
    {
        // Empty parts are dropped, so "" and "/" leave no names and give null instead of matching
        // everything.
        var names = elementPath.Split('/', StringSplitOptions.RemoveEmptyEntries);
        return names is [] ? null : ActiveObjects.FirstOrDefault(item => EndsPath(item, names, elementPath.StartsWith('/')));
    }

    public SceneObject? GetElementByTag(string elementTag) =>
        elementTag.Length == 0 ? null : ActiveObjects.FirstOrDefault(item => item.Tag == elementTag);

    public Task<bool> WaitForScreen(string screenName, float timeout) => WaitForSMItem(screenName, timeout);

    public Task<bool> WaitForPopup(string popupName, float timeout) => WaitForSMItem(popupName, timeout);

    public string GetActiveSceneName() => Scenes.Active.Name;

    public PlayerState? GetPlayerState() => Env.Di.TryResolve<PlayerState>();

    /// <summary>
    /// Looks once per frame, after the frame's end, and adds up frame times. A timeout of zero or
    /// less gives false without a look, even if the item is already open.
    /// </summary>
    public async Task<bool> WaitForSMItem(string itemName, float timeout)
    {
        for (var elapsed = 0f; elapsed < timeout;)
        {
            elapsed += Clock.DeltaTime;
            await Wait.For(Phase.EndOfFrame);
            if (ScreenManager.Instance?.IsForegroundItem(itemName) == true)
                return true;
        }

        return false;
    }

    /// <summary>
    /// Compares from the last name upwards. For "/A/B" the item must be named B, its parent A, and
    /// A must have no parent; "A/B" leaves out the last condition.
    /// </summary>
    private static bool EndsPath(SceneObject? item, ReadOnlySpan<string> names, bool fromRoot) => names.IsEmpty
        ? !fromRoot || item is null
        : item?.Name == names[^1] && EndsPath(item.Parent, names[..^1], fromRoot);
}

public sealed class DestroyIfAutomationDisabled : Component
{
    protected override void OnCreated()
    {
        if (Development.IsOn)
            return;

        Object.Destroy();
        Scenes.Find<AutomationTestFrameworkTidecall>(includeInactive: true)?.Destroy();
    }
}
