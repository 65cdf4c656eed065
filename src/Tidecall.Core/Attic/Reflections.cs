/*
 * Reads the public fields and properties of an object through reflection, either one by name or
 * all in one text. Both ways end in ValueOf, which hides the difference between a field and a
 * property.
 */
using System.Reflection;

namespace Tidecall.Core.Attic;

public static class Reflections
{
    private const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>The value of a public field or property.</summary>
    public static T? GetField<T>(object source, string name)
    {
        var member = source.GetType().GetMember(name, MemberTypes.Field | MemberTypes.Property, Public).FirstOrDefault()
            ?? throw new MissingFieldException(source.GetType().Name, name);
        // A null value gives the default even when T is a value type. Otherwise the cast must fit
        // the boxed type: an int cannot be read as a long.
        return ValueOf(member, source) is { } value ? (T)value : default;
    }

    /// <summary>The object's text, followed by each of its public fields and properties.</summary>
    public static string? LogFields(this object? source)
    {
        if (source is null)
            return null;

        var type = source.GetType();
        // Indexers are left out because ValueOf passes no index arguments.
        var properties = type.GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(each => each.GetIndexParameters() is []);
        var members = type.GetFields().Concat<MemberInfo>(properties);
        return $"{source} ::= {string.Join("; ", members.Select(member => $"{member.Name} : {ValueOf(member, source)}"))}";
    }

    /// <summary>
    /// The cast holds because both callers pass only fields and properties.
    /// </summary>
    private static object? ValueOf(MemberInfo member, object source) =>
        member is FieldInfo field ? field.GetValue(source) : ((PropertyInfo)member).GetValue(source);
}
