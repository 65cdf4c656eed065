/*
 * Lists the public fields and stored properties of an object as rows of key and value. ShowObject
 * collects a key and a reader for each; the FluidVerticalList asks RowOf for a row when it comes
 * into view, and only then is the value read and put into a pooled StringEntry. Append adds to the
 * same rows and relies on the callbacks that ShowObject gives to the list.
 */
using System.Globalization;
using System.Reflection;

namespace Tidecall.Game.DevTools;

/// <summary>Shows what an object stores in public, a row for each member, followed by any rows that are appended.</summary>
public sealed class ObjectListViewer : Component
{
    private readonly List<(string Key, Func<object?> Value)> rows = [];

    public StringEntry StringEntryTemplate { get; init; } = null!;

    public FluidVerticalList VerticalList { get; init; } = null!;

    public string EntryFormat { get; init; } = "{0}:{1}";

    private QueuePool<StringEntry> Pool => field ??= new(
        () => StringEntryTemplate.Copy(VerticalList.Object),
        disposeItemFunction: row => row.Object.Destroy(),
        freeItemFunction: row => row.Object.Active = false,
        activateItemFunction: row => row.Object.Active = true);

    public void ShowObject(object target)
    {
        Clear();
        foreach (var field in target.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
            rows.Add((field.Name, () => field.GetValue(target)));
        foreach (var property in target.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(IsStored))
            rows.Add((property.Name, () => property.GetValue(target)));

        (VerticalList.GetItem, VerticalList.RemoveItem) = (RowOf, row => Pool.FreeItem(row.Require<StringEntry>()));
        VerticalList.Setup(rows.Count);
    }

    public void Append(string key, string value)
    {
        rows.Add((key, () => value));
        // Not Setup, which would give back the shown rows and lose the scroll position.
        VerticalList.SetNumberOfItems(rows.Count);
    }

    public void Clear()
    {
        // The shown rows go back to the pool before their data is dropped.
        VerticalList.ClearAllItems();
        rows.Clear();
    }

    /// <summary>
    /// Leaves out properties without a setter, and indexers, which cannot be read without an
    /// argument.
    /// </summary>
    private static bool IsStored(PropertyInfo property) =>
        property is { CanRead: true, CanWrite: true } && property.GetIndexParameters() is [];

    /// <summary>
    /// The order decides: an asset or object without a name falls through to the later cases. A
    /// list of 3 items becomes [3].
    /// </summary>
    private static string? TextOf(object? value) => value switch
    {
        null => "<null>",
        Asset { Name.Length: > 0 } asset => asset.Name,
        SceneObject { Name.Length: > 0 } item => item.Name,
        System.Collections.ICollection collection => $"[{collection.Count}]",
        _ => value.ToString(),
    };

    private UiRect RowOf(int index)
    {
        var row = Pool.GetItem();
        row.MessageText.Text = string.Format(CultureInfo.InvariantCulture, EntryFormat, rows[index].Key, TextOf(rows[index].Value()));
        return row.UiRect;
    }
}

public sealed class StringEntry : Component
{
    public Label MessageText { get; init; } = null!;
}
