namespace Tidecall.Game.BattleActions;

/// <summary>What one run of a graph is about: who acts, on whom, and the values of its parameters.</summary>
public sealed class SceneActionContext : IParameterizedExecutionContext
{
    // Made when first written to: most runs have no values.
    private Dictionary<string, object?>? values;

    /// <summary>Holds the parameters that belong to the source. Only runs that the simulation starts have one.</summary>
    public SceneObjectStorage? Storage { get; set; }

    public SceneObject? Source { get; set; }
    public List<SceneObject?> Targets { get => field ??= []; set; }
    public Dictionary<string, object?> Values { get => values ??= []; set => values = value; }

    public SceneObject? Target
    {
        get => Targets.FirstOrDefault();
        set
        {
            if (Targets.Count == 0)
                Targets.Add(value);
            else
                Targets[0] = value;
        }
    }

    public List<SceneObject?> AllEntities => [Source, .. Targets];
    public bool IsValid => Source.Exists() || Targets.Exists(entity => entity.Exists());

    /// <summary>The same source and targets, without values and without storage.</summary>
    public SceneActionContext Clone() => new() { Source = Source, Targets = [.. Targets] };

    public object? GetParameter(string name, StorageType storage) =>
        storage == StorageType.Graph ? values?.GetValueOrDefault(name) : StorageFor(name).ReadValue(Source!, name);

    public void SetParameter(string name, StorageType storage, object? value, bool allowOverwrite = true)
    {
        if (storage == StorageType.Graph)
        {
            if (allowOverwrite || !Values.ContainsKey(name))
                Values[name] = value;
        }
        else if (allowOverwrite || !StorageFor(name).ContainsValue(Source!, name))
        {
            StorageFor(name).SetValue(Source!, name, value);
        }
    }

    private SceneObjectStorage StorageFor(string name) => Source is not null && Storage is not null
        ? Storage
        : throw new InvalidOperationException($"The parameter {name} belongs to an entity, but this run has no source or no storage.");
}
