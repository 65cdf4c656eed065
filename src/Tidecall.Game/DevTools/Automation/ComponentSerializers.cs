/*
 * Turns chosen components into plain data for an element's description, with one serializer for
 * each component type. The factory finds the serializers in this assembly by reflection, and
 * MessageObjectBuilder runs through its table.
 */
namespace Tidecall.Game.DevTools;

public sealed class SerializerFactory
{
    /// <summary>
    /// A new concrete subclass is picked up without registration. It needs a public parameterless
    /// constructor, and a second serializer for the same component type would make ToDictionary
    /// throw.
    /// </summary>
    public IReadOnlyDictionary<Type, ComponentSerializer> Serializers { get; } = typeof(SerializerFactory).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(ComponentSerializer)))
        .Select(type => (ComponentSerializer)Activator.CreateInstance(type)!)
        .ToDictionary(serializer => serializer.ComponentType);
}

/// <summary>Says what the description of an element tells of one type of component.</summary>
public abstract class ComponentSerializer
{
    public abstract Type ComponentType { get; }

    public abstract object Serialize(Component component);
}

public abstract class ComponentSerializer<T> : ComponentSerializer where T : Component
{
    public sealed override Type ComponentType => typeof(T);

    /// <summary>
    /// The cast relies on the caller passing an instance of ComponentType.
    /// </summary>
    public sealed override object Serialize(Component component) => Serialize((T)component);

    protected abstract object Serialize(T component);
}

public sealed class TextLabelSerializer : ComponentSerializer<Label>
{
    protected override object Serialize(Label component) => new TextLabelSerializedData(component.Text, component.Font?.Name);
}

public sealed record TextLabelSerializedData(string Text, string? Font);
