using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tidecall.Game.Config;

/// <summary>A member that the parser fills: a property with a setter, or a field.</summary>
internal sealed class ModelMemberInfo
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private ModelMemberInfo(MemberInfo member, Type type, Action<object, object?> store)
    {
        Attribute = member.GetCustomAttribute<ModelPropertyAttribute>() ?? new ModelPropertyAttribute();
        Key = Attribute.Key ?? member.Name;
        MemberType = type;
        Store = store;

        var hasDefaultConstructor = type.IsValueType || !type.IsAbstract && type.GetConstructor(Type.EmptyTypes) is not null;
        IsNewWhenAbsent = hasDefaultConstructor && (Attribute.DefaultToNew || type.IsAssignableTo(typeof(IEnumerable)));
    }

    public ModelPropertyAttribute Attribute { get; }
    public string Key { get; }
    public Type MemberType { get; }
    public Action<object, object?> Store { get; }
    public bool IsNewWhenAbsent { get; }

    /// <summary>The value rule, chosen when the column is first met.</summary>
    public Func<Cell, object?>? Read { get; set; }

    public static IEnumerable<ModelMemberInfo> Of(Type type)
    {
        if (type.BaseType is null)
            return [];

        var properties = type.GetProperties(Declared).Where(property => property.CanWrite)
            .Select(property => new ModelMemberInfo(property, property.PropertyType, property.SetValue));
        var fields = type.GetFields(Declared).Where(field => !field.IsDefined(typeof(CompilerGeneratedAttribute)))
            .Select(field => new ModelMemberInfo(field, field.FieldType, field.SetValue));
        return [.. Of(type.BaseType), .. properties, .. fields];
    }
}
