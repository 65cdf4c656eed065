/*
 * Reads a type's annotations by reflection and registers what they describe in a context. Scan
 * works out the default category and group from the type itself, defines the containers named on
 * the type and its members, then registers the members. Names, adapters and accessors are resolved
 * during the scan, while the resulting delegates read and write the live member later. With no
 * caller the static members are registered, otherwise the caller's instance members.
 */
using System.Reflection;

namespace Tidecall.Game.DevTools;

/// <summary>Turns the cheat annotations of one type into entries: of its static members, or with a caller, of that object's.</summary>
public sealed class CheatPanelReflectionUtils
{
    private const BindingFlags Visible = BindingFlags.Public | BindingFlags.NonPublic;

    private readonly CheatPanelContext context;
    private readonly Type type;
    private readonly object? caller;
    private readonly NamedMembers named;

    private CheatPanelReflectionUtils(CheatPanelContext context, Type type, object? caller) =>
        (this.context, this.type, this.caller, named) = (context, type, caller, new NamedMembers(type, caller));

    /// <summary>
    /// An object owns its entries, so they can be removed with it. Static members have no object,
    /// and the context stands in as their owner.
    /// </summary>
    private object Requestor => caller ?? context;

    public static void InitAttributedCheats(CheatPanelContext context, Type type, object? instance) =>
        new CheatPanelReflectionUtils(context, type, instance).Scan();

    /// <summary>
    /// Gives 0 for an int, and null for a reference type or a nullable.
    /// </summary>
    public static object? DefaultValue(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    /// <summary>
    /// The hash code tells apart rows of several instances of one type. A static member without a
    /// hotkey gets an empty postfix; modifiers A and B with hotkey C read as (A+B+C).
    /// </summary>
    public static string GetNamePostfix(object? caller, Key hotkey, IEnumerable<Key> hotkeyModifiers)
    {
        var owner = caller is null
            ? ""
            : $"<color=#888888>{(caller is Component part ? $" {part.Object.Name}" : "")} #{caller.GetHashCode()}</color>";
        return hotkey == Key.None ? owner : $"{owner}   <color=#888888>({string.Join('+', hotkeyModifiers.Append(hotkey))})</color>";
    }

    private static Attribute[] AnnotationsOf(MemberInfo member)
    {
        try
        {
            // Annotations that can not be loaded are logged and treated as absent, so one such
            // member does not end the scan.
            return Attribute.GetCustomAttributes(member, typeof(CheatPanelAttributeBase), inherit: true);
        }
        catch (Exception failure) when (failure is BadImageFormatException or TypeLoadException or IOException)
        {
            PlatformLog.Warning($"InitAttributedCheats(): could not get custom attributes of '{member.Name}'");
            return [];
        }
    }

    private void Scan()
    {
        var ofType = AnnotationsOf(type);
        string? category = null, group = null;
        // A group that names a category also sets the default category for the members: group
        // "Spawn" in "World" gives them both.
        foreach (var annotation in ofType)
        {
            (category, group) = annotation switch
            {
                CheatCategoryAttribute tab => (tab.Id, group),
                CheatGroupAttribute block => (string.IsNullOrEmpty(block.CategoryId) ? category : block.CategoryId, block.Id),
                _ => (category, group),
            };
        }

        Define(ofType, category);
        // A static scan also reads the containers annotated on instance members, so those are
        // defined before any instance is registered.
        foreach (var member in type.GetMembers(Visible | BindingFlags.Instance | (caller is null ? BindingFlags.Static : 0)))
            Define(AnnotationsOf(member), category);
        foreach (var member in type.GetMembers(Visible | (caller is null ? BindingFlags.Static : BindingFlags.Instance)))
            Register(member, category, group);
    }

    private void Define(Attribute[] annotations, string? categoryId)
    {
        if (annotations.OfType<CheatCategoryAttribute>().FirstOrDefault() is { } tab)
        {
            // A category belongs to no single object, so its condition is resolved without a
            // caller and must be static.
            var isActive = new NamedMembers(type, caller: null).GetFunction(tab.ActivityFunctionName, () => true);
            // Without a function name the condition stays null and not always true, since only
            // null lets the merge keep one set by an earlier definition.
            var definition = new CheatContainerDefinition(
                tab.Id, tab.Name, null, tab.SortOrder, tab.ActivityFunctionName is null ? null : isActive);
            // The new definition wins and the known one fills its gaps. For a category not defined
            // before, the gaps come from the defaults: the id as name, and -1 in place of a sort
            // order of 0.
            context.DefineCategory(definition.MergeWith(context.GetCategoryDefinition(tab.Id)));
            categoryId = tab.Id;
        }

        foreach (var block in annotations.OfType<CheatGroupAttribute>())
        {
            // The group's own category comes first, then that of the member's tab annotation, then
            // the type's.
            var home = block.CategoryId ?? categoryId;
            var definition = new CheatContainerDefinition(block.Id, block.Name, block.Description, block.SortOrder);
            context.DefineGroup(home, definition.MergeWith(context.GetGroupDefinition(block.Id, home)));
        }
    }

    private void Register(MemberInfo member, string? category, string? group)
    {
        var annotations = AnnotationsOf(member);
        // Each annotation makes an entry of its own, so one member can have several rows.
        foreach (var annotation in annotations.OfType<CheatBaseAttribute>())
        {
            var button = annotation as CheatButtonAttribute;
            var name = string.IsNullOrEmpty(annotation.Name) ? member.Name : annotation.Name;
            // For category and group the nearest source wins: the annotation, then a container
            // annotation on the member, then the type's default. A condition of the wrong shape
            // keeps the entry disabled.
            var options = annotation.GetOptions() with
            {
                Name = annotation is CheatValueAttribute { HideName: true }
                    ? null
                    : name + GetNamePostfix(caller, button?.Hotkey ?? Key.None, button?.HotkeyModifiers ?? []),
                CategoryId = annotation.CategoryId ?? annotations.OfType<CheatCategoryAttribute>().FirstOrDefault()?.Id ?? category,
                GroupId = annotation.GroupId ?? annotations.OfType<CheatGroupAttribute>().FirstOrDefault()?.Id ?? group,
                Enabled = string.IsNullOrEmpty(annotation.ActivityFunctionName)
                    ? null
                    : named.GetFunction(annotation.ActivityFunctionName, () => false),
            };
            if (button is not null && member is MethodInfo method)
                context.RegisterButton(Requestor, ActionOf(method), button.Hotkey, button.HotkeyModifiers, options);
            else if (annotation is CheatValueAttribute value)
                RegisterValue(AccessTo(member), value, options);
        }
    }

    /// <summary>
    /// A method with parameters still gets its row, but pressing it only logs an error.
    /// </summary>
    private Action ActionOf(MethodInfo method)
    {
        if (method.GetParameters() is [])
            return () => named.Call(method);

        PlatformLog.Error($"Member '{method.Name}' is expected to have no parameters");
        return () => PlatformLog.Error("No action was registered to this button. Please check the console for errors;");
    }

    private Access AccessTo(MemberInfo member)
    {
        var access = member is FieldInfo field
            ? new Access(field.FieldType, () => field.GetValue(caller), value => field.SetValue(caller, value))
            : AccessTo((PropertyInfo)member);
        // Matched on the declared type exactly, not on a base type or the type of the present
        // value.
        if (!context.ValueAdapters.TryGetValue(access.Type, out var adapter))
            return access;

        // The member is read and its object changed; the member itself is not assigned. A
        // read-only member stays read-only all the same, as the next line keeps a null setter
        // null.
        Action<object?> write = value => adapter.DoSet(access.Get(), value);
        return new Access(adapter.TypeTo, () => adapter.DoGet(access.Get()), access.Set is null ? null : write);
    }

    private Access AccessTo(PropertyInfo property)
    {
        if (property.GetMethod is null)
            PlatformLog.Error($"Can not find getter for member '{property.Name}'");
        // Accessors count whatever their visibility, so a property with a private setter can be
        // edited. Without a getter the row shows the type's default.
        return new Access(
            property.PropertyType,
            () => property.GetMethod is { } getter ? named.Call(getter) : DefaultValue(property.PropertyType),
            property.SetMethod is { } setter ? value => named.Call(setter, value) : null);
    }

    private void RegisterValue(Access access, CheatValueAttribute annotation, CheatOptions options)
    {
        // A member that can not be written is shown but disabled, whatever condition its
        // annotation named.
        if (access.Set is null)
            options = options with { Enabled = () => false };

        var select = access.Set ?? (_ => { });
        var isListed = !string.IsNullOrEmpty(annotation.GetValuesFunctionName);
        var source = context.ValuesSources.GetValueOrDefault(access.Type);
        // The kind of row is settled in this order: a list named by the annotation or known for
        // the type, then an enum, then a read-only value, then an editable one.
        if (isListed || source is not null)
        {
            // The named function must return a sequence of references: string[] fits, while int[]
            // is refused and leaves the list empty.
            var values = isListed ? named.GetFunction<IEnumerable<object?>>(annotation.GetValuesFunctionName, () => []) : source;
            var nameOf = string.IsNullOrEmpty(annotation.GetValueNameFunctionName)
                ? context.NameAdapters.GetValueOrDefault(access.Type)
                : named.GetFunction<object?, string?>(annotation.GetValueNameFunctionName, value => value?.ToString());
            // Thrown when the list is asked for and not during the scan, so the type's other
            // members still get registered.
            values ??= () => throw new MissingMemberException(type.Name, annotation.GetValuesFunctionName);
            // The item type here is object, so the default added to a type's list is null, shown
            // as "<null>".
            context.RegisterSelectValue(Requestor, values, select, addDefaultValue: !isListed, options, nameOf, access.Get);
        }
        else if (access.Type.IsEnum)
        {
            var values = Enum.GetValues(access.Type).Cast<object?>();
            context.RegisterSelectValue(Requestor, () => values, select, addDefaultValue: false, options, selectedValue: access.Get);
        }
        else if (access.Set is null)
        {
            context.RegisterValue(
                Requestor, access.Type, access.Get, annotation is CheatInfoAttribute { ScrollableByDragging: true }, options);
        }
        else
        {
            context.RegisterValue(Requestor, access.Type, access.Get, access.Set, options);
        }
    }

    /// <summary>
    /// A null Set marks the member as read-only.
    /// </summary>
    private sealed record Access(Type Type, Func<object?> Get, Action<object?>? Set);
}
