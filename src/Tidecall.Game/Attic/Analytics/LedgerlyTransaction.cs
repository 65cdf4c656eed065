/*
 * Collects rows in memory and hands them to the owner as one JSON batch on Commit. Insert, Lookup
 * and Ensure differ only in the operation name they write; all go through AddRow, which returns
 * the row's position for use as a column value in later rows. Without a Commit nothing is stored.
 */
using System.Text.Json;
using Tidecall.Game.Analytics;

namespace Tidecall.Game.Attic;

public enum LedgerlyOperation { Insert, Lookup, Ensure }

/// <summary>As the value of a column, it stands for the id of an earlier row of the same transaction.</summary>
public sealed record LedgerlyIdRef(int Idx);

public interface ILedgerlyTransaction
{
    LedgerlyIdRef Insert(string schema, string table, IReadOnlyDictionary<string, object?> columns);

    LedgerlyIdRef Lookup(string schema, string table, IReadOnlyDictionary<string, object?> columns);

    LedgerlyIdRef Ensure(string schema, string table, IReadOnlyDictionary<string, object?> columns);

    void Commit();
}

public sealed class LedgerlyTransaction(Ledgerly owner) : ILedgerlyTransaction
{
    private readonly List<object> rows = [];

    public LedgerlyIdRef Insert(string schema, string table, IReadOnlyDictionary<string, object?> columns) =>
        AddRow(LedgerlyOperation.Insert, schema, table, columns);

    public LedgerlyIdRef Lookup(string schema, string table, IReadOnlyDictionary<string, object?> columns) =>
        AddRow(LedgerlyOperation.Lookup, schema, table, columns);

    public LedgerlyIdRef Ensure(string schema, string table, IReadOnlyDictionary<string, object?> columns) =>
        AddRow(LedgerlyOperation.Ensure, schema, table, columns);

    public void Commit() => owner.Add(JsonSerializer.Serialize(rows, TrackingData.Json));

    /// <summary>
    /// A reference is written under ref and a plain value under v, so that a reader can tell the
    /// row index 0 from the number 0.
    /// </summary>
    private static object Column(KeyValuePair<string, object?> column) =>
        column.Value is LedgerlyIdRef row ? new { n = column.Key, @ref = row.Idx } : new { n = column.Key, v = column.Value };

    private LedgerlyIdRef AddRow(LedgerlyOperation operation, string schema, string table, IReadOnlyDictionary<string, object?> columns)
    {
        var op = operation.ToString().ToLowerInvariant();
        // The columns are turned into a list at once, so entries the caller later adds to or
        // removes from the dictionary do not change the row.
        rows.Add(new { ts = UnixTime.Now, sch = schema, tbl = table, op, col = columns.Select(Column).ToList() });
        // Positions count from 0: the first row gives Idx 0, the second Idx 1. They mean something
        // only within this transaction, and rows must only be appended, or earlier references
        // would point elsewhere.
        return new LedgerlyIdRef(rows.Count - 1);
    }
}
