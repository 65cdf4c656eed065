namespace Tidecall.Game.Config;

/// <summary>Which table becomes which record type. Tables are parsed in the order given.</summary>
public sealed class ModelParserSettings(
    IEnumerable<ModelParserSettings.TypeAssociation> typeByTable,
    IEnumerable<ModelParserSettings.TypeAssociation> typeByParamTable,
    IEnumerable<ModelParserSettings.TypeAssociation> typeByJoinTable,
    string[]? parseListSeparators,
    string idFieldName,
    bool caseInsensitiveColumnsIds)
{
    /// <summary>Arrays of objects that carry their own ids.</summary>
    public IReadOnlyDictionary<string, TypeAssociation> TypeByTable { get; } = ByName(typeByTable);

    /// <summary>Single objects.</summary>
    public IReadOnlyDictionary<string, TypeAssociation> TypeByParamTable { get; } = ByName(typeByParamTable);

    /// <summary>Arrays of objects without ids.</summary>
    public IReadOnlyDictionary<string, TypeAssociation> TypeByJoinTable { get; } = ByName(typeByJoinTable);

    /// <summary>What separates the elements of a list written as one text; white space when null.</summary>
    public string[]? ParseListSeparators { get; } = parseListSeparators;

    public string IdFieldName { get; } = idFieldName;
    public bool CaseInsensitiveColumnsIds { get; } = caseInsensitiveColumnsIds;

    private static OrderedDictionary<string, TypeAssociation> ByName(IEnumerable<TypeAssociation> tables) =>
        new(tables.Select(table => KeyValuePair.Create(table.NodeName, table)));

    public class TypeAssociation(string nodeName, Type type)
    {
        public Type Type { get; } = type;
        public string NodeName { get; } = nodeName;
        public Action<BaseModelItem, ModelRoot>? OnParsed { get; protected init; }
    }

    public sealed class TypeAssociation<T> : TypeAssociation where T : BaseModelItem, new()
    {
        public TypeAssociation(string nodeName, Action<T>? onParsed = null) : base(nodeName, typeof(T))
        {
            if (onParsed is not null)
                OnParsed = (record, _) => onParsed((T)record);
        }
    }
}
