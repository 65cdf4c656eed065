/*
 * Keeps cheats with the definitions of their categories and groups, and hands them out as a sorted
 * tree. Registering, removing and defining go through Change, which does nothing while the tool is
 * off and otherwise drops the cached tree and tells listeners. GetGroupedEntries rebuilds the tree
 * when it is next asked for, then filters out the inactive categories. Adapters and value sources
 * bypass Change: they are looked up while annotations are turned into entries, so they have to be
 * added before that scan.
 */
using Element = Tidecall.Game.DevTools.CheatEntrySelectValue.Element;

namespace Tidecall.Game.DevTools;

/// <summary>A registry of cheats, in categories and groups.</summary>
public sealed class CheatPanelContext
{
    public const string DefaultCategoryId = "(Auto)", DefaultGroupId = "(Auto)";
    /// <summary>
    /// Given to a category nobody defined, which puts it ahead of those with a sort order of 0.
    /// </summary>
    public const float DefaultCategorySortOrder = -1;

    /// <summary>
    /// The order of registration matters beyond Entries: it settles ties when the tree is sorted.
    /// </summary>
    private readonly OrderedDictionary<CheatIdentifier, CheatEntry> entries = [];
    private readonly Dictionary<string, CheatContainerDefinition> categories = [];
    /// <summary>
    /// Keyed by both ids, so one group id can have a different name and sort order in each
    /// category.
    /// </summary>
    private readonly Dictionary<(string Category, string Group), CheatContainerDefinition> groups = [];
    /// <summary>
    /// The category a group was last defined in. A null or empty one leads to the default category.
    /// </summary>
    private readonly Dictionary<string, string?> defaultCategoryByGroup = [];
    private readonly Dictionary<Type, ValueAdapter> valueAdapters = [];
    private readonly Dictionary<Type, Func<object?, string?>> nameAdapters = [];
    private readonly Dictionary<Type, Func<IEnumerable<object?>>> valuesSources = [];
    /// <summary>
    /// Null when something has changed since the last sort.
    /// </summary>
    private List<CheatCategoryItems>? allCategories;
    /// <summary>
    /// The list handed out last. Callers compare it by reference to learn whether to redraw, so it
    /// must be replaced and not edited in place.
    /// </summary>
    private List<CheatCategoryItems> activeCategories = [];

    public event Action? OnChanged;

    /// <summary>What every registration returns while the tool is off.</summary>
    public CheatIdentifier CheatIdentifierEmpty { get; } = new(new object());

    /// <summary>
    /// Goes up by one for each change that was applied; a call made while the tool is off leaves it
    /// alone.
    /// </summary>
    public int Version { get; private set; }

    /// <summary>In the order of their registration.</summary>
    public IReadOnlyList<CheatEntry> Entries => entries.Values;

    public IReadOnlyDictionary<CheatIdentifier, CheatEntry> EntriesByIdentifiers => entries;

    public IReadOnlyDictionary<Type, ValueAdapter> ValueAdapters => valueAdapters;

    public IReadOnlyDictionary<Type, Func<object?, string?>> NameAdapters => nameAdapters;

    public IReadOnlyDictionary<Type, Func<IEnumerable<object?>>> ValuesSources => valuesSources;

    public CheatIdentifier RegisterValue(
        object requestor, Type type, Func<object?> getValue, Action<object?> setValue, CheatOptions options) =>
        AddCheat(requestor, new CheatEntryValue(type, getValue, setValue, scrollableByDragging: false, options));

    public CheatIdentifier RegisterValue(
        object requestor, Type type, Func<object?> getValue, bool scrollableByDragging, CheatOptions options) =>
        AddCheat(requestor, new CheatEntryValue(type, getValue, setValue: null, scrollableByDragging, options));

    /// <summary>
    /// The cast unboxes, so the value must already be of exactly T. CheatEntryValue converts it
    /// before it calls the setter.
    /// </summary>
    public CheatIdentifier RegisterValue<T>(object requestor, Func<T> getValue, Action<T> setValue, CheatOptions options) =>
        RegisterValue(requestor, typeof(T), () => getValue(), value => setValue((T)value!), options);

    public CheatIdentifier RegisterValue<T>(object requestor, Func<T> getValue, bool scrollableByDragging, CheatOptions options) =>
        RegisterValue(requestor, typeof(T), () => getValue(), scrollableByDragging, options);

    public CheatIdentifier RegisterButton(object requestor, Action action, CheatOptions options) =>
        RegisterButton(requestor, action, Key.None, hotkeyModifiers: null, options);

    public CheatIdentifier RegisterButton(
        object requestor, Action action, Key hotkey, IReadOnlyList<Key>? hotkeyModifiers, CheatOptions options) =>
        AddCheat(requestor, new CheatEntryButton(action, hotkey, hotkeyModifiers, options));

    public CheatIdentifier RegisterSelectValue(
        object requestor, Type type, Func<IEnumerable<Element>> values, Action<Element> onValueSelected, Func<Element?>? selectedValue,
        bool addDefaultValue, CheatOptions options) =>
        AddCheat(requestor, new CheatEntrySelectValue(type, values, onValueSelected, selectedValue, addDefaultValue, options));

    public CheatIdentifier RegisterSelectValue<T>(
        object requestor, Func<IEnumerable<T>> values, Action<T> onValueSelected, bool addDefaultValue, CheatOptions options,
        Func<T, string?>? getItemName = null, Func<T>? selectedValue = null)
    {
        // A missing reader is passed on as null and not wrapped, since null is what makes the
        // entry remember its own last choice.
        return RegisterSelectValue(
            requestor, typeof(T), () => values().Select(ElementOf), element => onValueSelected((T)element.Value!),
            selectedValue is null ? null : () => ElementOf(selectedValue()), addDefaultValue, options);

        // A name function that returns null falls back to the item's own text.
        Element ElementOf(T item) => new(item is null ? null : getItemName?.Invoke(item) ?? item.ToString(), item);
    }

    public void UnregisterCheat(CheatIdentifier identifier)
    {
        // An unknown handle, such as the empty one or one already removed, must not count as a
        // change and raise OnChanged.
        if (entries.ContainsKey(identifier))
            Change(() => entries.Remove(identifier));
    }

    /// <summary>
    /// Requestors are matched by reference. The keys are copied first because each removal alters
    /// the dictionary, and each raises OnChanged on its own.
    /// </summary>
    public void UnregisterRequestor(object requestor) =>
        entries.Keys.Where(identifier => identifier.Requestor == requestor).ToList().ForEach(UnregisterCheat);

    public CheatContainerDefinition GetCategoryDefinition(string? id, string? groupId = null)
    {
        id = CategoryOf(id, groupId);
        // An undefined category is still shown, under its id.
        return categories.GetValueOrDefault(id) ?? new CheatContainerDefinition(id, id, "", DefaultCategorySortOrder);
    }

    public CheatContainerDefinition GetGroupDefinition(string? id, string? categoryId)
    {
        var key = GroupOf(id);
        return groups.GetValueOrDefault((CategoryOf(categoryId, id), key)) ?? new CheatContainerDefinition(key, key);
    }

    public void DefineCategory(CheatContainerDefinition definition) => Change(() => categories[definition.Id] = definition);

    public void DefineGroup(string? categoryId, CheatContainerDefinition definition) => Change(() =>
    {
        // After group "Spawn" is defined in "World", an entry that names only "Spawn" lands in
        // "World". A later definition of "Spawn" elsewhere moves such entries there.
        defaultCategoryByGroup[definition.Id] = categoryId;
        groups[(CategoryOf(categoryId, groupId: null), definition.Id)] = definition;
    });

    public void AddValueAdapter<TSource, TValue>(Func<TSource, TValue> getter, Action<TSource, TValue> setter) => AddAdapter(
        valueAdapters,
        typeof(TSource),
        new ValueAdapter(typeof(TValue), source => getter((TSource)source!), (source, value) => setter((TSource)source!, (TValue)value!)));

    /// <summary>
    /// A name function that throws gives a label that says so, and the rest of the list can still
    /// be built.
    /// </summary>
    public void AddNameAdapter<T>(Func<T, string?> getName) => AddAdapter(nameAdapters, typeof(T), value =>
    {
        try
        {
            return getName((T)value!);
        }
        catch (Exception)
        {
            return $"{nameof(getName)}({value}) Exception";
        }
    });

    /// <summary>
    /// The cast boxes each item, which a sequence of value types needs before it can pass as one of
    /// objects.
    /// </summary>
    public void AddValuesSource<T>(Func<IEnumerable<T>> getValues) =>
        AddAdapter(valuesSources, typeof(T), () => getValues().Cast<object?>());

    /// <summary>
    /// The active categories, which stay the very same list until they change. A selection that is not among them moves to the first.
    /// </summary>
    public CheatPanelSortedItems GetGroupedEntries(ref string? selectedCategoryId)
    {
        // The caller's selection is left as it was, so it survives the tool being off.
        if (!CheatPanelService.Enabled)
            return new CheatPanelSortedItems([], []);

        // The tree is cached but the conditions are not: they run on every call, which for an open
        // panel is every frame, so they should be cheap.
        var active = (allCategories ??= Sort()).FindAll(category => category.Definition.Enabled?.Invoke() ?? true);
        // Two category items are equal only if they share the same list of groups. A fresh sort
        // makes new lists, so a change to any entry replaces a non-empty result even when the
        // categories look alike.
        if (!active.SequenceEqual(activeCategories))
            activeCategories = active;

        // A ref parameter can not be captured by the lambda below, hence the copy.
        var wanted = selectedCategoryId;
        var selected = activeCategories.Find(category => category.Definition.Id == wanted) ?? activeCategories.FirstOrDefault();
        selectedCategoryId = selected?.Definition.Id;
        return new CheatPanelSortedItems(activeCategories, selected?.Groups ?? []);
    }

    private static string GroupOf(string? id) => string.IsNullOrEmpty(id) ? DefaultGroupId : id;

    /// <summary>
    /// A second adapter for the same type throws, because Add does not overwrite.
    /// </summary>
    private static void AddAdapter<T>(Dictionary<Type, T> adapters, Type type, T adapter)
    {
        if (CheatPanelService.Enabled)
            adapters.Add(type, adapter);
    }

    /// <summary>
    /// The entry's own category comes first, then the one its group was last defined in, then the
    /// default. Empty ids count as missing.
    /// </summary>
    private string CategoryOf(string? id, string? groupId) => !string.IsNullOrEmpty(id) ? id
        : defaultCategoryByGroup.GetValueOrDefault(groupId ?? "") is { Length: > 0 } ofGroup ? ofGroup
        : DefaultCategoryId;

    /// <summary>
    /// The sort is stable: categories A, B and C with orders 0, -1 and 0 come out as B, A, C.
    /// </summary>
    private List<CheatCategoryItems> Sort() =>
    [
        .. Entries.GroupBy(entry => CategoryOf(entry.Options.CategoryId, entry.Options.GroupId))
            .Select(category => new CheatCategoryItems(GetCategoryDefinition(category.Key), SortGroups(category)))
            .OrderBy(category => category.Definition.SortOrder),
    ];

    /// <summary>
    /// Groups are ordered by their definitions, and the entries within one by their own options.
    /// </summary>
    private List<CheatGroupItems> SortGroups(IGrouping<string, CheatEntry> category) =>
    [
        .. category.GroupBy(entry => GroupOf(entry.Options.GroupId))
            .Select(group => new CheatGroupItems(GetGroupDefinition(group.Key, category.Key), [.. group.OrderBy(e => e.Options.SortOrder)]))
            .OrderBy(group => group.Definition.SortOrder),
    ];

    private CheatIdentifier AddCheat(object requestor, CheatEntry entry)
    {
        var identifier = new CheatIdentifier(requestor);
        return Change(() => entries.Add(identifier, entry)) ? identifier : CheatIdentifierEmpty;
    }

    private bool Change(Action change)
    {
        if (!CheatPanelService.Enabled)
            return false;

        // The change comes first and the event last, so a listener that asks for the tree at once
        // gets the new one. A change that throws leaves cache and version untouched.
        change();
        allCategories = null;
        Version++;
        OnChanged?.Invoke();
        return true;
    }
}
