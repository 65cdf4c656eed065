/*
 * Places a state's 3D element in a plain container, filed without a body to pose.
 */
namespace Tidecall.Game.Navigation;

public sealed class SMWorldHandler : SMHandler
{
    internal override string Kind => "WorldHandler";

    /// <summary>The element starts hidden.</summary>
    public SMWorldElement AddConcreteElement(ScreenStateDescription description, SMWorldElement template)
    {
        // Inactive before the copy goes in, so the element doesn't show until RestoreFromWaiting
        // activates the container.
        var container = new SceneObject(description.Name) { Active = false };
        Object.Add(container);
        var world = Instantiate(template, container, container, element => element.DescriptionOfOwingState = description);
        Items[description.Name] = new InnerItem(world, container);
        return world;
    }
}
