namespace Tidecall.Core;

/// <summary>Leads from the output port of one node to the input port of another.</summary>
public sealed class SerializableEdge : IData
{
    public string GUID { get; init; } = "";
    public string InputNodeGUID { get; init; } = "";
    public string OutputNodeGUID { get; init; } = "";
    public string InputFieldName { get; init; } = "";
    public string OutputFieldName { get; init; } = "";
    public string? InputPortIdentifier { get; init; }
    public string? OutputPortIdentifier { get; init; }

    public NodePort InputPort { get; internal set; } = null!;
    public NodePort OutputPort { get; internal set; } = null!;

    /// <summary>The node that receives.</summary>
    public BaseNode InputNode => InputPort.Owner;

    /// <summary>The node that gives.</summary>
    public BaseNode OutputNode => OutputPort.Owner;

    /// <summary>Holds the value on its way when one end moves its values by a custom routine.</summary>
    public object? PassThroughBuffer { get; set; }

    public bool IsDataValid => !string.IsNullOrEmpty(GUID) && !string.IsNullOrEmpty(InputNodeGUID) && !string.IsNullOrEmpty(OutputNodeGUID);
}
