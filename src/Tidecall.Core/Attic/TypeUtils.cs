/*
 * Answers questions about types by reflection and caches the two costly answers, the subtypes of a
 * type and its relation to a generic definition.
 */
using System.Collections.Concurrent;

namespace Tidecall.Core.Attic;

public static class TypeUtils
{
    /// <summary>
    /// An answer stays as first computed, so types from assemblies loaded later are missing from
    /// it.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, IReadOnlyList<Type>> Subtypes = new();
    private static readonly ConcurrentDictionary<(Type Given, Type Generic), bool> GenericRelations = new();

    /// <summary>The concrete types of all loaded code that can be assigned to the base type.</summary>
    public static IReadOnlyList<Type> GetSubtypes(this Type baseType) => Subtypes.GetOrAdd(baseType, static baseType =>
    [
        .. AppDomain.CurrentDomain.GetAssemblies()
            .SelectMany(assembly => assembly.GetTypes())
            .Where(type => !type.IsAbstract && type.IsAssignableTo(baseType)),
    ]);

    /// <summary>
    /// The generic type must be an open definition. List&lt;int&gt; matches IEnumerable&lt;&gt;
    /// because its interface IEnumerable&lt;int&gt; has that definition. Base classes are covered
    /// by recursion, and each step is cached too.
    /// </summary>
    public static bool IsAssignableToGenericType(this Type givenType, Type genericType) =>
        GenericRelations.GetOrAdd((givenType, genericType), static pair =>
            pair.Given.GetInterfaces().Prepend(pair.Given)
                .Any(type => type.IsGenericType && type.GetGenericTypeDefinition() == pair.Generic)
            || (pair.Given.BaseType?.IsAssignableToGenericType(pair.Generic) ?? false));

    /// <summary>The name with its type arguments, as source code has it.</summary>
    public static string GetGeneratedName(this Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(',', type.GetGenericArguments().Select(GetGeneratedName))}>"
        : type.Name;
}
