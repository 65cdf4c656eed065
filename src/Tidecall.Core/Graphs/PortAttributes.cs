namespace Tidecall.Core;

/// <summary>Makes a settable property of a node a port. Add <see cref="AuthoredAttribute"/> when content sets its value.</summary>
[AttributeUsage(AttributeTargets.Property)]
public abstract class PortAttribute(string? name, bool allowMultiple) : Attribute
{
    public string? Name => name;
    public bool AllowMultiple => allowMultiple;
}

public sealed class InputAttribute(string? name = null, bool allowMultiple = false) : PortAttribute(name, allowMultiple);

public sealed class OutputAttribute(string? name = null, bool allowMultiple = false) : PortAttribute(name, allowMultiple);

/// <summary>On a method that makes a field's ports: it takes the field's edges as a list and yields <see cref="PortData"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CustomPortBehaviorAttribute(string fieldName) : Attribute
{
    public string FieldName => fieldName;
}

/// <summary>
/// On a method that moves a field's values itself, through the edges' pass-through buffers. It takes a port's edges as a list
/// and, if it wants, the port.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public abstract class CustomPortIOAttribute(string fieldName, Type valueType) : Attribute
{
    public string FieldName => fieldName;
    public Type ValueType => valueType;
}

public sealed class CustomPortInputAttribute(string fieldName, Type valueType) : CustomPortIOAttribute(fieldName, valueType);

public sealed class CustomPortOutputAttribute(string fieldName, Type valueType) : CustomPortIOAttribute(fieldName, valueType);

/// <summary>The type of ports that carry the flow from one step to the next, and no data.</summary>
public readonly struct FlowLink;
