namespace Tidecall.Game.BattleActions;

/// <summary>Parameter values that outlive a run. They go by the owner's name, so objects named alike share them.</summary>
public sealed class SceneObjectStorage
{
    private readonly Dictionary<(string Owner, string Parameter), object?> storage = [];

    public void SetValue(SceneObject owner, string parameterName, object? value) => storage[(owner.Name, parameterName)] = value;

    public object? ReadValue(SceneObject owner, string parameterName) => storage.GetValueOrDefault((owner.Name, parameterName));

    public bool ContainsValue(SceneObject owner, string parameterName) => storage.ContainsKey((owner.Name, parameterName));
}
