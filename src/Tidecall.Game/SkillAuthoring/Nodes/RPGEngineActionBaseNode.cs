/*
 * Turns one graph node into the JSON members of a simulation action by reflecting over its ports.
 * SkillGraphParser walks the Out links and calls Parse on each node; Parse asks ParsePort for the
 * ports not marked with IgnorePort, and gets a constant, a parameter name or a nested chain.
 * Nested chains go back through SkillGraphParser with the same container, so generated names and
 * the loop check span the whole compilation. Container nodes wrap the result in a second action.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tidecall.Game.SkillAuthoring;

/// <summary>Mirrors one action of the simulation: the class is named after it, the ports after its JSON keys.</summary>
public abstract class RPGEngineActionBaseNode : BaseNode
{
    private protected const string ActionContainerType = "ActionContainer";

    [Input, IgnorePort] public SkillLink In { get; set; }
    [Output(allowMultiple: true), IgnorePort] public SkillLink Out { get; set; }

    /// <summary>
    /// Strips four characters, so a subclass whose name does not end in "Node" must override this.
    /// </summary>
    public virtual string AssociatedRPGEngineAction => GetType().Name[..^"Node".Length];
    public override string Name => AssociatedRPGEngineAction.SplitCamelCase();

    public IEnumerable<RPGEngineActionBaseNode> GetAllOutputNodes() =>
        GetPort(nameof(Out))!.ConnectedNodes.OfType<RPGEngineActionBaseNode>();

    public IEnumerable<RPGEngineActionBaseNode> GetAllInputNodes() => GetPort(nameof(In))!.ConnectedNodes.OfType<RPGEngineActionBaseNode>();

    /// <summary>
    /// Out may have several edges, but the chain continues only with the first action node.
    /// </summary>
    public RPGEngineActionBaseNode? GetNextNode() => GetAllOutputNodes().FirstOrDefault();

    /// <summary>The action's JSON members; none when the node contributes no action.</summary>
    public virtual ActionMap? Parse(SkillGraphAnonymousParameterContainer container)
    {
        var map = new ActionMap { ["type"] = AssociatedRPGEngineAction };
        if (GetCustomName() != Name)
            map.Add("ID", CustomName);

        foreach (var port in GetAllPorts().Where(port => !port.FieldInfo.Info.IsDefined(typeof(IgnorePortAttribute))))
        {
            // Null means no member at all; false and 0 are not null and are written.
            if (ParsePort(port, container) is { } value)
                map.Add(KeyOf(port.FieldInfo.Info), value);
        }

        var exposed = GetType().GetProperties().Where(property => property.IsDefined(typeof(ExposedFieldAttribute)));
        // Reflection promises no property order, so sorting by token keeps the text stable between
        // runs.
        foreach (var property in exposed.OrderBy(property => property.MetadataToken))
            map.Add(KeyOf(property), property.GetValue(this));
        return map;
    }

    internal static string KeyOf(PropertyInfo property) =>
        property.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? JsonNamingPolicy.CamelCase.ConvertName(property.Name);

    /// <summary>A constant, the name of a parameter, a nested container, or nothing.</summary>
    protected object? ParsePort(NodePort port, SkillGraphAnonymousParameterContainer container)
    {
        if (!port.FieldInfo.IsInput)
            return ParseOutput(port, container);
        // Without an edge, the value set on the node itself is used.
        if (port.Edges is not [var edge, ..])
            return port.FieldInfo.GetValue(port.Owner);

        return edge.OutputNode switch
        {
            ParameterBaseNode parameter => parameter.ParameterName,
            RPGEngineValueBaseNode constant => constant.GetValue(),
            RPGEngineActionBaseNode => ParseOutput(edge.OutputPort, container),
            var other => throw new InvalidOperationException($"Unexpected node input {other.GetType()}"),
        };
    }

    /// <summary>
    /// Finds what stands for an output. The producer and its consumers arrive here with the same
    /// port, so they get the same name. A connected constant is preferred to a parameter, and a
    /// parameter to a generated name.
    /// </summary>
    private object? ParseOutput(NodePort port, SkillGraphAnonymousParameterContainer container)
    {
        var constants = port.ConnectedNodes.OfType<RPGEngineValueBaseNode>().ToList();
        var parameters = port.ConnectedNodes.OfType<ParameterBaseNode>().ToList();
        if (constants.Count > 1 || parameters.Count > 1)
            throw new InvalidOperationException(
                $"Node {Name} of type {GetType()} is feeding into multiple value nodes, this is not supported!");

        if (constants is [var constant])
            return constant.GetValue();
        if (parameters is [var parameter])
            return parameter.ParameterName;
        if (port.FieldInfo.Type != typeof(SkillLink))
            return container.GetNameForNodePort(port);

        // An unconnected link gives null, so Parse omits its key.
        return port.ConnectedNodes.FirstOrDefault() is RPGEngineActionBaseNode first
            ? new ActionMap { ["type"] = ActionContainerType, ["actionObjects"] = SkillGraphParser.GetActions(first, container) }
            : null;
    }
}

/// <summary>Mirrors an object that is no action itself, and is therefore wrapped in one.</summary>
public abstract class RPGEngineBaseContainerNode : RPGEngineActionBaseNode
{
    protected abstract string ContainerType { get; }
    protected abstract string ContainedObjectName { get; }

    /// <summary>
    /// The inner type is the node's own action, the outer one is ContainerType.
    /// </summary>
    public override ActionMap Parse(SkillGraphAnonymousParameterContainer container) =>
        new() { ["type"] = ContainerType, [ContainedObjectName] = base.Parse(container) };
}
