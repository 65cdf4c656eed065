/*
 * Models the rows a panel can offer: a button that runs an action, a value read and perhaps
 * written through delegates, and a choice among named elements. The entries hold delegates and
 * options, so the value itself stays with its owner, and a choice keeps just its last pick. A
 * registration pairs an entry with a CheatIdentifier, which is compared by reference, so one
 * requestor can own many.
 */
using System.Globalization;

namespace Tidecall.Game.DevTools;

public abstract class CheatEntry(CheatOptions options)
{
    public CheatOptions Options => options;

    /// <summary>
    /// Asked afresh at each read, so the answer can change from frame to frame. Without a condition
    /// the entry is enabled.
    /// </summary>
    public bool IsEnabled => options.Enabled?.Invoke() ?? true;
}

public sealed class CheatEntryButton(Action action, Key hotkey, IReadOnlyList<Key>? hotkeyModifiers, CheatOptions options)
    : CheatEntry(options)
{
    public Key Hotkey => hotkey;

    public IReadOnlyList<Key> HotkeyModifiers { get; } = hotkeyModifiers ?? [];

    public void InvokeAction()
    {
        // Checked at the moment of the call, because a hotkey press reaches this later in the
        // frame, when either answer may have changed.
        if (CheatPanelService.Enabled && IsEnabled)
            action();
    }
}

public sealed class CheatEntryValue(
    Type valueType, Func<object?> getValue, Action<object?>? setValue, bool scrollableByDragging, CheatOptions options)
        : CheatEntry(options)
{
    private static readonly Type[] TypedIn =
        [typeof(bool), typeof(byte), typeof(int), typeof(uint), typeof(long), typeof(ulong), typeof(float), typeof(double)];

    public Type ValueType => valueType;

    public Func<object?> GetValue => getValue;

    /// <summary>Null for a read-only value.</summary>
    public Action<object?>? SetValue => setValue;

    public bool ScrollableByDragging => scrollableByDragging;

    /// <summary>Writes a value that reads differently from the present one. A conversion that fails is the caller's to catch.</summary>
    public bool TrySetValue(object? newValue)
    {
        // The comparison is by text, so the typed text "5" over an int 5 writes nothing, while
        // "05" differs and writes 5 again.
        if (!CheatPanelService.Enabled || setValue is null || getValue()?.ToString() == newValue?.ToString())
            return false;

        // The invariant culture makes "1.5" read as one and a half whatever the machine's locale.
        // A type outside the list throws, but only once the texts differ.
        setValue(valueType == typeof(string) ? newValue?.ToString()
            : TypedIn.Contains(valueType) ? Convert.ChangeType(newValue, valueType, CultureInfo.InvariantCulture)
            : throw new NotSupportedException($"Type {valueType} is not supported"));
        return true;
    }
}

public sealed class CheatEntrySelectValue : CheatEntry
{
    private readonly Type valueType;
    private readonly Func<IEnumerable<Element>> values;
    private readonly Action<Element> onValueSelected;
    private readonly Func<Element?>? selectedValue;
    private readonly bool addDefaultValue;
    private Element? remembered;

    internal CheatEntrySelectValue(
        Type valueType, Func<IEnumerable<Element>> values, Action<Element> onValueSelected, Func<Element?>? selectedValue,
        bool addDefaultValue, CheatOptions options) : base(options) =>
        (this.valueType, this.values, this.onValueSelected, this.selectedValue, this.addDefaultValue) =
        (valueType, values, onValueSelected, selectedValue, addDefaultValue);

    public List<Element> Values()
    {
        // The default leads the list when asked for: "0" for an int, "<null>" for a reference
        // type.
        var zero = CheatPanelReflectionUtils.DefaultValue(valueType);
        return addDefaultValue ? [new Element(zero?.ToString(), zero), .. values()] : [.. values()];
    }

    /// <summary>An entry that was not told how to read the present value remembers the last choice.</summary>
    public Element? SelectedValue() => selectedValue is null ? remembered ??= Values().FirstOrDefault() : selectedValue();

    /// <summary>
    /// The pick is stored before the callback runs, so it stays remembered even if the callback
    /// throws.
    /// </summary>
    public void OnValueSelected(Element element) => onValueSelected(remembered = element);

    public sealed class Element(string? name, object? value)
    {
        /// <summary>
        /// A null value wins over a given name.
        /// </summary>
        public string Name { get; } = value is null ? "<null>" : string.IsNullOrEmpty(name) ? "<empty_name>" : name;

        public object? Value => value;
    }
}

/// <summary>The handle of one registration.</summary>
public sealed class CheatIdentifier(object requestor)
{
    public object Requestor => requestor;
}
