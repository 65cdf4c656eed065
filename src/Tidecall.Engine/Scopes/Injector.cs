/*
 * Fills an object's marked members by reflection, asking the resolver for each member's type. The
 * members are searched once per type and cached, and a type's list builds on that of its base
 * type.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Engine;

internal static class Injector
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, MemberInfo[]> Marked = new();

    public static MemberInfo[] MembersOf(Type type) => Marked.GetOrAdd(type, Find);

    public static void Inject(object target, IResolver resolver)
    {
        // Set before any member is resolved, so that the container's queue passes over a component
        // whose injection is under way.
        if (target is Component component)
            component.IsInjected = true;
        foreach (var member in MembersOf(target.GetType()))
        {
            switch (member)
            {
                case FieldInfo field:
                    field.SetValue(target, resolver.Resolve(field.FieldType));
                    break;
                case PropertyInfo property:
                    property.SetValue(target, resolver.Resolve(property.PropertyType));
                    break;
                case MethodInfo method:
                    method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, ArgumentsFor(method, resolver), null);
                    break;
            }
        }
    }

    private static object[] ArgumentsFor(MethodInfo method, IResolver resolver) =>
        Array.ConvertAll(method.GetParameters(), parameter => resolver.Resolve(parameter.ParameterType));

    /// <summary>
    /// Going type by type down from object also finds the private members of base types. A method
    /// marked both in a base and in its override is kept once, and the virtual call still reaches
    /// the override. The last sort is stable and puts the fields and properties of all types before
    /// any method.
    /// </summary>
    private static MemberInfo[] Find(Type type) => type.BaseType is null ? [] :
    [
        .. MembersOf(type.BaseType)
            .Concat(type.GetMembers(Declared)
                .Where(member => member.IsDefined(typeof(InjectAttribute), inherit: false))
                .OrderBy(member => member.MetadataToken))
            .DistinctBy(member => (member as MethodInfo)?.GetBaseDefinition() ?? member)
            .OrderBy(member => member is MethodInfo),
    ];
}
