namespace Tidecall.Game.UI;

/// <summary>Finds buttons by id, but only once they have come to rest, so that nothing is drawn over one that still slides in.</summary>
public sealed class UiElementsRegistry(Logger logger) : ILateTickable
{
    private const float RestingDistanceSquared = 1e-10f;

    private readonly Dictionary<string, UberUiComponent> components = [];
    private readonly Dictionary<UberUiComponent, ValueQueue<Vector3>> componentPositions = [];
    private readonly HashSet<UberUiComponent> recorded = [];

    public void Register(UiElementId id, UberUiComponent component, bool setId = false) => Register(id.ToString(), component, setId);

    /// <param name="setId">Also writes the id onto the component as its custom id.</param>
    public void Register(string id, UberUiComponent component, bool setId = false)
    {
        if (components.TryGetValue(id, out var former))
        {
            Unregister(id, setId);

            // A button that is refreshed and then shown comes twice.
            if (former != component)
            {
                logger.LogRelease(
                    LogLevel.Warning, $"UiElementsRegistry: component '{id}' is already registered. It will be overriden with a new one.");
            }
        }

        components[id] = component;
        if (setId)
            component.SetId(id);
    }

    public void Unregister(UiElementId id, bool resetId = false) => Unregister(id.ToString(), resetId);

    public void Unregister(string id, bool resetId = false)
    {
        if (!components.Remove(id, out var component))
            return;

        if (resetId && component.Exists())
            component.SetId(null);
        componentPositions.Remove(component);
    }

    public void Unregister(UberUiComponent component, bool resetId = false)
    {
        foreach (var (id, registered) in components)
        {
            if (registered == component)
                Unregister(id, resetId);
        }
    }

    public UberUiComponent? GetComponent(UiElementId id) => GetComponent(id.ToString());

    /// <summary>Null unless the element stands where it stood two frames ago.</summary>
    public UberUiComponent? GetComponent(string id) =>
        components.TryGetValue(id, out var component) && component.Exists()
        && componentPositions.GetValueOrDefault(component) is { Ready: true } history
        && Vector3.DistanceSquared(component.Object.Position, history.Get(0)) < RestingDistanceSquared
            ? component
            : null;

    public bool IsHeldBy(string id, UberUiComponent component) => components.GetValueOrDefault(id) == component;

    public IReadOnlyList<string> GetRegisteredComponents() => [.. components.Keys.Where(id => GetComponent(id) != null)];

    public List<string> GetRegistrationIds(UberUiComponent component) =>
        [.. components.Where(entry => entry.Value == component).Select(entry => entry.Key)];

    public void LateTick()
    {
        recorded.Clear();
        foreach (var (_, component) in components)
        {
            if (!component.Exists() || !recorded.Add(component))
                continue;

            if (!componentPositions.TryGetValue(component, out var history))
                componentPositions[component] = history = new ValueQueue<Vector3>(2);
            history.Add(component.Object.Position);
        }
    }
}
