using System.Text.Json;

namespace Tidecall.Game.Config;

/// <summary>
/// Turns a JSON document of named tables into records that refer to each other by id. A bad cell is reported and passed
/// over; only a fault in the document's structure ends the parse with a failure.
/// </summary>
public sealed class ModelParser
{
    private readonly OrderedDictionary<string, Row> rows = [];
    private readonly Dictionary<Type, OrderedDictionary<string, ModelMemberInfo>> membersByType = [];
    private List<ErrorData> errors = [];
    private ModelParserSettings settings = null!;
    private ModelParserLoggingSettings logging = null!;
    private ValueRules rules = null!;

    /// <summary>Fills <paramref name="root"/>. A cancellation leaves it untouched.</summary>
    public ParseResult Parse(
        string jsonText,
        ModelParserSettings settings,
        ModelRoot root,
        ModelParserLoggingSettings? loggingSettings = null,
        CancellationToken cancellation = default)
    {
        this.settings = settings;
        logging = loggingSettings ?? new ModelParserLoggingSettings();
        rules = new ValueRules(settings.ParseListSeparators, id => rows.TryGetValue(id, out var row) ? row.Record : null, AssignMembers);
        errors = [];
        rows.Clear();
        membersByType.Clear();

        using var document = JsonDocument.Parse(jsonText);
        if (document.RootElement.ValueKind != JsonValueKind.Object)
            throw new InvalidDataException("The document is not a JSON object of tables");

        CreateRecords(document.RootElement);
        foreach (var row in rows.Values)
        {
            cancellation.ThrowIfCancellationRequested();
            AssignMembers(row.Record, row.Json);
        }

        root.Init(rows.Values.Select(row => row.Record));
        foreach (var row in rows.Values)
            Complete(row, root);

        root.PostInitialize(document.RootElement);
        root.IsReady = true;
        return new ParseResult(errors);
    }

    private static void Complete(Row row, ModelRoot root)
    {
        try
        {
            row.Record.OnParsed(root);
            row.Table.OnParsed?.Invoke(row.Record, root);
        }
        catch (Exception failure)
        {
            throw new InvalidDataException($"The row '{row.Record.Id}' of the table {row.Table.NodeName} can't be used", failure);
        }
    }

    /// <summary>The rows with their numbers, from 0.</summary>
    private static IEnumerable<(int Number, JsonElement Row)> RowsOf(JsonElement json, string table) => json.ValueKind switch
    {
        JsonValueKind.Null => [],
        JsonValueKind.Array => json.EnumerateArray().Index(),
        _ => throw new InvalidDataException($"The table {table} is no list of rows"),
    };

    private void CreateRecords(JsonElement document)
    {
        foreach (var (name, table) in settings.TypeByTable)
        {
            if (!document.TryGetProperty(name, out var json))
            {
                Report(null, $"Could not find table {logging.WrapTableName(name)}");
                continue;
            }

            foreach (var (number, row) in RowsOf(json, name))
                Register(OwnId(row, name, number), row, table);
        }

        foreach (var (name, table) in settings.TypeByParamTable)
        {
            if (!document.TryGetProperty(name, out var json))
                Report(null, $"Could not find table {logging.WrapTableName(name)}");
            else
                Register($"{name}_instance", json.ValueKind == JsonValueKind.Null ? JsonElement.Parse("{}") : WithoutId(json, name, 0), table);
        }

        foreach (var (name, table) in settings.TypeByJoinTable)
        {
            if (!document.TryGetProperty(name, out var json))
            {
                Report(null, $"Table {logging.WrapTableName(name)} is not found in the model");
                continue;
            }

            foreach (var (number, row) in RowsOf(json, name))
                Register($"{name}_instance_{number:000000}", WithoutId(row, name, number), table);
        }
    }

    private string OwnId(JsonElement row, string table, int number) =>
        row.ValueKind == JsonValueKind.Object
        && row.TryGetProperty(settings.IdFieldName, out var id)
        && id.ValueKind is JsonValueKind.String or JsonValueKind.Number
            ? new Cell(id).Text
            : throw new InvalidDataException($"Row {number} of the table {table} has no \"{settings.IdFieldName}\"");

    private JsonElement WithoutId(JsonElement row, string table, int number) =>
        row.ValueKind == JsonValueKind.Object && !row.TryGetProperty(settings.IdFieldName, out _)
            ? row
            : throw new InvalidDataException($"Row {number} of the table {table} must be an object without \"{settings.IdFieldName}\"");

    private void Register(string id, JsonElement json, ModelParserSettings.TypeAssociation table)
    {
        var record = (BaseModelItem)Activator.CreateInstance(table.Type, nonPublic: true)!;
        record.Id = id;
        if (rows.TryAdd(id, new Row(record, json, table)))
            return;

        var first = $"{logging.WrapClassName(rows[id].Table.Type.Name)}:{logging.WrapEntityId(id)}";
        Report(record, $"Can not add item, because there is already entity with the same id {first}");
    }

    private void AssignMembers(object entity, JsonElement json)
    {
        var members = MembersOf(entity.GetType());
        Span<bool> assigned = stackalloc bool[members.Count];
        foreach (var property in json.EnumerateObject())
        {
            var column = property.Name;
            if (column == settings.IdFieldName)
                continue;

            if (members.TryGetValue(column, out var member, out var index))
            {
                assigned[index] |= member.Attribute.Ignore || TryAssign(entity, member, column, new Cell(property.Value));
                continue;
            }

            var name = $"{logging.WrapClassName(entity.GetType().Name)}.{logging.WrapMemberName(column)}";
            Report(entity, $"Could not find definition for {name}", critical: false);
        }

        for (var index = 0; index < assigned.Length; index++)
        {
            var member = members.GetAt(index).Value;
            if (assigned[index] || member.Attribute.Ignore)
                continue;
            if (member.Attribute.MustBeSpecified)
                Report(entity, $"{CouldNotAssign(entity, member.Key)} because the value is missing in JSON");
            if (member.IsNewWhenAbsent)
                member.Store(entity, Activator.CreateInstance(member.MemberType));
        }
    }

    private bool TryAssign(object entity, ModelMemberInfo member, string column, Cell cell)
    {
        try
        {
            member.Read ??= rules.For(member.MemberType, member.Attribute);
            member.Store(entity, member.Read(cell));
            return true;
        }
        catch (Exception failure)
        {
            Report(entity, $"{CouldNotAssign(entity, column)}={logging.WrapValue(cell.Text)}", failure: failure);
            return false;
        }
    }

    private OrderedDictionary<string, ModelMemberInfo> MembersOf(Type type)
    {
        if (membersByType.TryGetValue(type, out var members))
            return members;

        members = new(settings.CaseInsensitiveColumnsIds ? StringComparer.OrdinalIgnoreCase : StringComparer.Ordinal);
        foreach (var member in ModelMemberInfo.Of(type))
            members.Add(member.Key, member);
        return membersByType[type] = members;
    }

    private string CouldNotAssign(object entity, string column) =>
        $"Could not assign value {logging.WrapEntityId(ErrorData.IdOf(entity))}.{logging.WrapMemberName(column)}";

    private void Report(object? entity, string message, bool critical = true, Exception? failure = null)
    {
        var error = new ErrorData(entity, failure, message, critical, logging);
        errors.Add(error);
        logging.OnError?.Invoke(error);
    }

    private readonly record struct Row(BaseModelItem Record, JsonElement Json, ModelParserSettings.TypeAssociation Table);
}
