namespace Tidecall.Game.SkillAuthoring;

/// <summary>Names the parameters through which one action's output reaches another's input, for one compilation.</summary>
public sealed class SkillGraphAnonymousParameterContainer
{
    private readonly Dictionary<NodePort, string> anonymousParameters = [];

    /// <summary>The action nodes that lead to the one being compiled.</summary>
    internal List<BaseNode> Path { get; } = [];

    public string GetNameForNodePort(NodePort port)
    {
        if (port.FieldInfo.IsInput)
            throw new InvalidOperationException($"Port {port} is not an output!");

        var key = RPGEngineActionBaseNode.KeyOf(port.FieldInfo.Info);
        anonymousParameters.TryAdd(port, $"{port.FieldInfo.Type.Name}{key}{anonymousParameters.Count}");
        return anonymousParameters[port];
    }
}
