/*
 * Describes the simulation's selection actions, with shared options in SelectorNode and the result
 * type fixed by the sealed classes. The lists are not ports; ExposedField makes the inherited
 * Parse copy them after the ports.
 */
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

public abstract class SelectorNode : RPGEngineActionBaseNode
{
    [Input("Force Objects"), Authored] public bool ForceObjects { get; set; }
    [Input("Sort Descending"), Authored] public bool SortDescending { get; set; }

    [ExposedField] public List<IObjectListProvider> ObjectList { get; init; } = [];
    [ExposedField] public List<IObjectListFilter> FilterList { get; init; } = [];
    [ExposedField] public List<IObjectListSorter> SortList { get; init; } = [];
}

public abstract class SingleSelectorNode<T> : SelectorNode where T : class
{
    [Output] public T? Value { get; set; }
}

public abstract class MultiSelectorNode<T> : SelectorNode
{
    [Input, Authored] public int Count { get; set; }
    [Output] public List<T>? Value { get; set; }
}

/// <summary>
/// Has to be a non-generic class: the action type comes from the runtime class name, and that of a
/// generic one would end in an arity suffix instead of "Node".
/// </summary>
public sealed class SelectSingleEntityNode : SingleSelectorNode<Entity>;

public sealed class SelectSingleStatusNode : SingleSelectorNode<Status>;

public sealed class SelectMultipleEntitiesNode : MultiSelectorNode<Entity>;

public sealed class SelectMultipleStatusesNode : MultiSelectorNode<Status>;
