/*
 * Attributes that mark members as entries of a cheat panel and say how they are sorted into
 * categories and groups. They only carry data: entries name their category and group by id, and
 * refer to other members by name, since an attribute can't hold a delegate. GetOptions turns the
 * settings common to all entries into a CheatOptions.
 */
namespace Tidecall.Game.DevTools;

public abstract class CheatPanelAttributeBase : Attribute;

/// <summary>
/// One per target, unlike groups and entries, which may be repeated.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class CheatCategoryAttribute(string id) : CheatPanelAttributeBase
{
    public string Id => id;

    public string? Name { get; set; }

    public float SortOrder { get; set; }

    /// <summary>A static member that says whether the tab is shown.</summary>
    public string? ActivityFunctionName { get; set; }
}

[AttributeUsage(AttributeTargets.All, AllowMultiple = true)]
public sealed class CheatGroupAttribute(string id) : CheatPanelAttributeBase
{
    public string Id => id;

    public string? Name { get; set; }

    public string? Description { get; set; }

    public float SortOrder { get; set; }

    public string? CategoryId { get; set; }
}

public abstract class CheatBaseAttribute : CheatPanelAttributeBase
{
    public string? Name { get; set; }

    public string? Description { get; set; }

    public string? CategoryId { get; set; }

    public string? GroupId { get; set; }

    public float SortOrder { get; set; }

    /// <summary>
    /// A factor, so 1 leaves the height as it is.
    /// </summary>
    public float HeightMult { get; set; } = 1;

    public bool CloseAfterApply { get; set; }

    public bool AutoUpdate { get; set; }

    /// <summary>In seconds.</summary>
    public float AutoUpdatePeriod { get; set; }

    /// <summary>A member of type bool.</summary>
    public string? ActivityFunctionName { get; set; }

    /// <summary>A member that gives a list of objects, which makes the entry a choice.</summary>
    public string? GetValuesFunctionName { get; set; }

    /// <summary>A method from object to string.</summary>
    public string? GetValueNameFunctionName { get; set; }

    /// <summary>
    /// On unless an entry turns it off.
    /// </summary>
    public bool SuppressExceptions { get; set; } = true;

    /// <summary>
    /// Copies only plain settings. The three member names, the hotkeys and the display flags of
    /// derived attributes aren't included, so whoever builds the entry must read them from the
    /// attribute. The period is a float because attribute arguments can't be a TimeSpan; 0.5
    /// becomes 500 milliseconds.
    /// </summary>
    public CheatOptions GetOptions() => new(Name)
    {
        Description = Description,
        CategoryId = CategoryId,
        GroupId = GroupId,
        SortOrder = SortOrder,
        HeightMult = HeightMult,
        CloseAfterApply = CloseAfterApply,
        AutoUpdate = AutoUpdate,
        AutoUpdatePeriod = TimeSpan.FromSeconds(AutoUpdatePeriod),
        SuppressExceptions = SuppressExceptions,
    };
}

[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class CheatButtonAttribute : CheatBaseAttribute
{
    public Key Hotkey { get; set; }

    /// <summary>
    /// Empty by default rather than null, so it can be looped over without a check.
    /// </summary>
    public Key[] HotkeyModifiers { get; set; } = [];
}

[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property, AllowMultiple = true)]
public class CheatValueAttribute : CheatBaseAttribute
{
    public bool HideName { get; set; }
}

/// <summary>
/// Inherits the usage of CheatValueAttribute, so it goes on fields and properties and may be
/// repeated.
/// </summary>
public sealed class CheatInfoAttribute : CheatValueAttribute
{
    /// <summary>
    /// Named arguments are applied after the constructor, so HideName = false on a member still
    /// wins over this default.
    /// </summary>
    public CheatInfoAttribute() => HideName = true;

    public bool ScrollableByDragging { get; set; }
}
