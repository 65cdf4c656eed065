namespace Tidecall.Core;

public class GraphParameter : IData
{
    public GraphParameter()
    {
    }

    /// <summary>Parameter nodes find their parameter by its GUID, which by default is its name.</summary>
    public GraphParameter(string name, Type type, string? guid = null) => (Name, Type, GUID) = (name, type, guid ?? name);

    public string Name { get; init; } = "";
    public SerializableType Type { get; init; } = new();
    public bool IsExposed { get; init; }
    public string? DefaultValue { get; init; }
    public string? GUID { get; init; }

    /// <summary>Whether its type is one that a text can give a value to.</summary>
    public bool HasDefaultValue => Type.Type is { } type && (type.IsValueType || type == typeof(string));

    /// <summary>The port that stands for it on a node that embeds its graph. A star marks one without a default.</summary>
    public PortData ToPort() => new()
    {
        Identifier = Name,
        DisplayName = string.IsNullOrEmpty(DefaultValue) ? $"{Name}*" : Name,
        DisplayType = Type,
    };
}
