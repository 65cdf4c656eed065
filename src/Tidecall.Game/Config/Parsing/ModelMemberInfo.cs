using System.Collections;
using System.Reflection;

namespace Tidecall.Game.Config;

/// <summary>A member that the parser fills: a property with a setter.</summary>
internal sealed class ModelMemberInfo
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly PropertyInfo property;
    private bool? takesNull, isNeeded;

    private ModelMemberInfo(PropertyInfo property)
    {
        this.property = property;
        Attribute = property.GetCustomAttribute<ModelPropertyAttribute>() ?? new ModelPropertyAttribute();
        Key = Attribute.Key ?? property.Name;

        var hasDefaultConstructor = MemberType.IsValueType || !MemberType.IsAbstract && MemberType.GetConstructor(Type.EmptyTypes) is not null;
        IsNewWhenAbsent = hasDefaultConstructor && (Attribute.DefaultToNew || MemberType.IsAssignableTo(typeof(IEnumerable)));
    }

    public ModelPropertyAttribute Attribute { get; }
    public string Key { get; }
    public Type MemberType => property.PropertyType;
    public bool IsNewWhenAbsent { get; }

    /// <summary>The value rule, chosen when the column is first met.</summary>
    public Func<Cell, object?>? Read { get; set; }

    private bool TakesNull => takesNull ??=
        MemberType.IsValueType || new NullabilityInfoContext().Create(property).WriteState != NullabilityState.NotNull;

    public static IEnumerable<ModelMemberInfo> Of(Type type) => type.BaseType is null
        ? []
        : [.. Of(type.BaseType), .. type.GetProperties(Declared).Where(property => property.CanWrite).Select(property => new ModelMemberInfo(property))];

    /// <summary>False for a null that the member's type doesn't allow for: then it keeps what it has.</summary>
    public bool TryStore(object entity, object? value)
    {
        if (value is null && !TakesNull)
            return false;
        property.SetValue(entity, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        return true;
    }

    /// <summary>Whether no object can do without a value: its type doesn't allow for null, and there is no default.</summary>
    /// <param name="fresh">An object in which the member has not been set.</param>
    public bool IsNeeded(object fresh) => isNeeded ??= property.GetValue(fresh) is null && !TakesNull;
}
