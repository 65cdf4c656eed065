/*
 * Holds the choices that code makes for the screen manager; the setters return the same object, so
 * calls can be chained.
 */
namespace Tidecall.Game.Navigation;

public sealed class ScreenManagerSettings
{
    public IInteractivityBehaviour InteractivityBehaviour { get; set; } = new DefaultInteractivityBehaviour();

    /// <summary>Asked for a custom transition whose name is no record.</summary>
    public Dictionary<string, Func<ISMFullScreenTransition>> CustomTransitions { get; set; } = [];

    public ScreenManagerSettings SetInteractivityCallback(IInteractivityBehaviour behaviour)
    {
        InteractivityBehaviour = behaviour;
        return this;
    }

    /// <summary>
    /// A name can be added once; a second factory for it throws an ArgumentException.
    /// </summary>
    public ScreenManagerSettings SetCustomTransition(string name, Func<ISMFullScreenTransition> factory)
    {
        CustomTransitions.Add(name, factory);
        return this;
    }
}
