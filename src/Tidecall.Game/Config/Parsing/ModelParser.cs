/*
 * Parses in two passes, so that a row may refer to one that comes later. CreateRecords first
 * registers an empty record for each row that has an id; then IsUsable fills them, and a reference
 * met in a cell leads through ValueRules and FindRecord to the target, which is filled on the
 * spot. Usable records go to the ModelRoot, and only then do the OnParsed callbacks run. A bad
 * cell or row ends up in the error list, while a malformed table or a failing callback ends the
 * parse with an exception. The working state lives in fields, so an instance can run only one
 * Parse at a time.
 */
using System.Text.Json;

namespace Tidecall.Game.Config;

/// <summary>
/// Turns a JSON document of named tables into records that refer to each other by id. A bad cell is reported and passed over.
/// A row that lacks what its record needs is left out before anybody sees it, and so are the rows that need that row.
/// </summary>
public sealed class ModelParser
{
    /// <summary>
    /// Holds the rows of all tables by id. The insertion order decides the order in which rows are
    /// filled, handed to the root and completed.
    /// </summary>
    private readonly OrderedDictionary<string, Row> rows = [];
    /// <summary>
    /// Valid for one parse only: the key comparer depends on the settings, and each member's Read
    /// function is bound to the ValueRules of that parse.
    /// </summary>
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
        rules = new ValueRules(settings.ParseListSeparators, FindRecord, AssignMembers);
        // A new list, not a cleared one, because the previous ParseResult still holds the old one.
        errors = [];
        rows.Clear();
        membersByType.Clear();

        // The rows keep elements of this document, so their JSON can be read only until Parse
        // returns.
        using var document = JsonDocument.Parse(jsonText);
        if (document.RootElement.ValueKind != JsonValueKind.Object)
            throw new InvalidDataException("The document is not a JSON object of tables");

        CreateRecords(document.RootElement);
        var usable = new List<Row>(rows.Count);
        foreach (var row in rows.Values)
        {
            // Checked before each row, while the root is still unchanged. From Init onwards a
            // cancellation has no effect.
            cancellation.ThrowIfCancellationRequested();
            if (IsUsable(row))
                usable.Add(row);
        }

        // All records must be in the root before the first callback, so that OnParsed can look up
        // any of them, including rows of later tables.
        root.Init(usable.Select(row => row.Record));
        foreach (var row in usable)
            Complete(row, root);

        root.PostInitialize(document.RootElement);
        // Set last, so that whoever sees IsReady turn true finds records whose callbacks have run.
        root.IsReady = true;
        return new ParseResult(errors);
    }

    /// <summary>
    /// The record's own callback comes before the table's stamp. A failure in either is wrapped to
    /// name the row and leaves Parse, unlike a bad cell.
    /// </summary>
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

    /// <summary>
    /// Nulls and empty strings don't count as content, so {"a":null,"b":""} is blank while {"a":0}
    /// is not. Anything other than an object is blank too, which keeps such rows away from OwnId,
    /// where TryGetProperty would throw.
    /// </summary>
    private static bool IsBlank(JsonElement row)
    {
        if (row.ValueKind == JsonValueKind.Object)
        {
            foreach (var cell in row.EnumerateObject())
            {
                if (cell.Value.ValueKind != JsonValueKind.Null && !(cell.Value.ValueKind == JsonValueKind.String && cell.Value.ValueEquals("")))
                    return false;
            }
        }

        return true;
    }

    private void CreateRecords(JsonElement document)
    {
        foreach (var (name, table) in settings.TypeByTable)
        {
            if (!document.TryGetProperty(name, out var json))
                Report(null, $"Could not find table {logging.WrapTableName(name)}");
            else
                CreateRows(json, table, (row, _) => OwnId(row));
        }

        foreach (var (name, table) in settings.TypeByParamTable)
        {
            // A null table still yields a record, filled from an empty object, so its defaults and
            // missing values are handled as for any other row. The id is made from the name:
            // "settings" gives "settings_instance".
            if (!document.TryGetProperty(name, out var json))
                Report(null, $"Could not find table {logging.WrapTableName(name)}");
            else
                Register($"{name}_instance", json.ValueKind == JsonValueKind.Null ? JsonElement.Parse("{}") : json, table);
        }

        foreach (var (name, table) in settings.TypeByJoinTable)
        {
            // The number is the position in the array, from zero and counting blank rows: the
            // third row of "errorRules" gets the id "errorRules_instance_000002".
            if (!document.TryGetProperty(name, out var json))
                Report(null, $"Table {logging.WrapTableName(name)} is not found in the model");
            else
                CreateRows(json, table, (_, number) => $"{name}_instance_{number:000000}");
        }
    }

    private void CreateRows(JsonElement json, ModelParserSettings.TypeAssociation table, Func<JsonElement, int, string?> idOf)
    {
        // A null table counts as empty and isn't reported. Any other kind than an array ends the
        // parse.
        if (json.ValueKind == JsonValueKind.Null)
            return;
        if (json.ValueKind != JsonValueKind.Array)
            throw new InvalidDataException($"The table {table.NodeName} is no list of rows");

        foreach (var (number, row) in json.EnumerateArray().Index())
        {
            if (!IsBlank(row) && idOf(row, number) is { Length: > 0 } id)
                Register(id, row, table);
            else
                Report(null, $"Row {number} of the table {logging.WrapTableName(table.NodeName)} is left out: it is blank, or has no id");
        }
    }

    /// <summary>
    /// A number is taken as it is written, so 12 and "12" are the same id. The field name is
    /// matched exactly, even when columns ignore case.
    /// </summary>
    private string? OwnId(JsonElement row) =>
        row.TryGetProperty(settings.IdFieldName, out var id) && id.ValueKind is JsonValueKind.String or JsonValueKind.Number
            ? new Cell(id).Text
            : null;

    /// <summary>
    /// Creates the record but leaves its members unread, since they may refer to rows not yet
    /// registered. The first row with an id keeps it; a later one is reported and dropped.
    /// </summary>
    private void Register(string id, JsonElement json, ModelParserSettings.TypeAssociation table)
    {
        var record = (BaseModelItem)Activator.CreateInstance(table.Type, nonPublic: true)!;
        record.Id = id;
        if (rows.TryAdd(id, new Row(record, json, table)))
            return;

        var first = $"{logging.WrapClassName(rows[id].Table.Type.Name)}:{logging.WrapEntityId(id)}";
        Report(record, $"Can not add item, because there is already entity with the same id {first}");
    }

    /// <summary>
    /// Answers null both for an unknown id and for a row that was left out. ValueRules turns that
    /// into an error of the referring cell, and if that member can't do without a value, its row is
    /// left out as well.
    /// </summary>
    private BaseModelItem? FindRecord(string id) => rows.TryGetValue(id, out var row) && IsUsable(row) ? row.Record : null;

    /// <summary>Fills the record when it is first asked for, so whoever refers to it knows whether it is usable.</summary>
    private bool IsUsable(Row row)
    {
        if (row.IsUsable is { } known)
            return known;

        // Set before filling, so that a circle of references ends: when A refers to B and B back
        // to A, the second question about A is answered at once. B then holds an A that is only
        // partly filled, so its members should not be used before OnParsed.
        row.IsUsable = true;
        try
        {
            AssignMembers(row.Record, row.Json);
            return true;
        }
        catch (InvalidDataException failure)
        {
            Report(row.Record, $"The row is left out of the table {logging.WrapTableName(row.Table.NodeName)}", failure: failure);
            row.IsUsable = false;
            return false;
        }
    }

    /// <exception cref="InvalidDataException">The object lacks a value that it can't do without.</exception>
    private void AssignMembers(object entity, JsonElement json)
    {
        // Works for records and for nested objects alike. The first loop stores what the columns
        // offer; the second deals with the members that got nothing.
        var members = MembersOf(entity.GetType());
        Span<bool> assigned = stackalloc bool[members.Count];
        foreach (var property in json.EnumerateObject())
        {
            var column = property.Name;
            if (column == settings.IdFieldName)
                continue;

            if (members.TryGetValue(column, out var member, out var index))
            {
                // An ignored member counts as assigned without being read. When a column occurs
                // twice, both cells are read and the last one stored wins; a failed second cell
                // doesn't undo the first.
                assigned[index] |= member.Attribute.Ignore || TryAssign(entity, member, column, new Cell(property.Value));
                continue;
            }

            var name = $"{logging.WrapClassName(entity.GetType().Name)}.{logging.WrapMemberName(column)}";
            Report(entity, $"Could not find definition for {name}", critical: false);
        }

        for (var index = 0; index < assigned.Length; index++)
        {
            var member = members.GetAt(index).Value;
            // A member whose cell failed or gave a forbidden null is handled here like one without
            // a column. MustBeSpecified only adds a report. A missing List gets a new instance of
            // its own, a member with an initial value keeps it, and a non-nullable reference
            // without one makes the whole object fail.
            if (assigned[index] || member.Attribute.Ignore)
                continue;
            if (member.Attribute.MustBeSpecified)
                Report(entity, $"{CouldNotAssign(entity, member.Key)} because the value is missing in JSON");
            if (member.IsNewWhenAbsent)
                member.TryStore(entity, Activator.CreateInstance(member.MemberType));
            else if (member.IsNeeded(entity))
                throw new InvalidDataException($"It lacks \"{member.Key}\"");
        }
    }

    private bool TryAssign(object entity, ModelMemberInfo member, string column, Cell cell)
    {
        // Limits the damage to one cell. A nested object that lacks a needed value also fails
        // here, as a bad cell of the object around it.
        try
        {
            member.Read ??= rules.For(member.MemberType, member.Attribute);
            // An empty reference is read as null. If the member is not nullable, TryStore answers
            // false without a report, and AssignMembers then finds the value lacking.
            return member.TryStore(entity, member.Read(cell));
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
        // Members of base classes come first. Add throws when two members share a key, which
        // includes "Hp" and "hp" when case is ignored.
        foreach (var member in ModelMemberInfo.Of(type))
            members.Add(member.Key, member);
        return membersByType[type] = members;
    }

    private string CouldNotAssign(object entity, string column) =>
        $"Could not assign value {logging.WrapEntityId(ErrorData.IdOf(entity))}.{logging.WrapMemberName(column)}";

    /// <summary>
    /// OnError hears of each problem at once, while the parse is still running; the same entry is
    /// returned later in the ParseResult.
    /// </summary>
    private void Report(object? entity, string message, bool critical = true, Exception? failure = null)
    {
        var error = new ErrorData(entity, failure, message, critical, logging);
        errors.Add(error);
        logging.OnError?.Invoke(error);
    }

    private sealed record Row(BaseModelItem Record, JsonElement Json, ModelParserSettings.TypeAssociation Table)
    {
        /// <summary>Null until its record is filled.</summary>
        public bool? IsUsable { get; set; }
    }
}
