/*
 * Makes a full-screen transition on the first request and finds it again by its template's object
 * name, so templates with the same name share one. Show either reactivates the kept copy or makes
 * one and calls OnCreation on it. TryRemove forgets and destroys it, after which Show would make a
 * new one.
 */
namespace Tidecall.Game.Navigation;

/// <summary>Keeps the full-screen transitions that records name by template: each is made once and reused.</summary>
public sealed class SMFullScreenContainer : Component
{
    private readonly Dictionary<string, SMFullScreenTransition> transitions = [];

    internal SMFullScreenTransition Show(SMFullScreenTransition template)
    {
        var name = template.Object.Name;
        if (transitions.TryGetValue(name, out var transition))
        {
            transition.Object.Active = true;
            return transition;
        }

        transitions[name] = transition = template.Copy(Object);
        transition.OnCreation(name);
        return transition;
    }

    /// <summary>False while it is in use.</summary>
    internal bool TryRemove(SMFullScreenTransition template)
    {
        // A transition that was never made counts as removed.
        if (!transitions.TryGetValue(template.Object.Name, out var transition))
            return true;
        if (transition.InUse)
            return false;

        transitions.Remove(template.Object.Name);
        transition.OnDestruction();
        transition.Object.Destroy();
        return true;
    }

    protected override void OnStarted() => ScreenManager.Instance?.Subscribe(this);
}
