/*
 * Gathers the elements of one screen state: a main page, further pages, a main world element and
 * further world elements. Instantiate asks the matching handler for each and adopts what it gets,
 * and that order is also the order in which LiveItem calls them. After creation, CallOnCreation
 * introduces the elements to each other.
 */
namespace Tidecall.Game.Navigation;

public sealed class ActiveScreenState(ScreenStateDescription description) : ActiveItem(description)
{
    public ScreenStateDescription StateDescription { get; } = description;

    public SMPage? MainPageInstance { get; private set; }

    public PageInstanceDefinition[] OtherPageInstances { get; private set; } = [];

    public SMWorldElement? MainWorldElementInstance { get; private set; }

    public WorldElementInstanceDefinition[] OtherWorldElementInstances { get; private set; } = [];

    internal override void Instantiate(HandlerRegistry registry)
    {
        // A missing handler or template gives null and adopts nothing, so Elements holds no nulls.
        SMPage? Page(SMCanvasHandler? handler, SMPage? template) =>
            handler is null || template is null ? null : Adopt(handler, handler.AddPage(StateDescription, template));

        SMWorldElement? World(SMWorldHandler? handler, SMWorldElement? template) =>
            handler is null || template is null ? null : Adopt(handler, handler.AddConcreteElement(StateDescription, template));

        MainPageInstance = Page(registry.Main<SMCanvasHandler>(), StateDescription.MainPageTemplate);
        // One entry per template at the same index, even where the instance is null, so a reader
        // can tell which canvas had no handler.
        OtherPageInstances = Array.ConvertAll(StateDescription.OtherPageTemplates, other => new PageInstanceDefinition(
            other.CanvasIdentifier, Page(registry.Named<SMCanvasHandler>(other.CanvasIdentifier), other.PageTemplate)));
        MainWorldElementInstance = World(registry.Main<SMWorldHandler>(), StateDescription.MainWorldElementTemplate);
        OtherWorldElementInstances = Array.ConvertAll(StateDescription.OtherWorldElementTemplates, other =>
            new WorldElementInstanceDefinition(
                other.WorldIdentifier, World(registry.Named<SMWorldHandler>(other.WorldIdentifier), other.WorldElementTemplate)));
    }

    /// <summary>
    /// All elements have had OnCreation before the first cross reference goes out, so an element
    /// may use what the others set up there.
    /// </summary>
    internal override void CallOnCreation()
    {
        base.CallOnCreation();
        Elements.ForEach(element => element.OnCrossReference(
            MainPageInstance, OtherPageInstances, MainWorldElementInstance, OtherWorldElementInstances));
    }

    /// <summary>The instance is null when no handler has that name.</summary>
    public sealed record PageInstanceDefinition(string CanvasIdentifier, SMPage? PageInstance);

    /// <inheritdoc cref="PageInstanceDefinition"/>
    public sealed record WorldElementInstanceDefinition(string WorldIdentifier, SMWorldElement? WorldElementInstance);
}
