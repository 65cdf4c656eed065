/*
 * Turns a type into a name and back, within a closed set. The conversion from Type stores the name
 * without its assembly, and the Type property resolves it through a cache shared by all instances.
 * Resolve lets the runtime parse the text but leaves each lookup to Find, so a generic name such
 * as a list of int is looked up part by part.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Core;

/// <summary>A type, stored by name. Only plain values, the program's own types and lists of them can be named.</summary>
public sealed record SerializableType : IData
{
    private const string OwnAssemblies = "Tidecall.";

    /// <summary>
    /// Failures are kept as null too, so a name is looked up once and its result then stays.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Type?> Resolved = new();

    private static readonly Type[] PlainTypes =
    [
        typeof(object), typeof(bool), typeof(int), typeof(long), typeof(float), typeof(double), typeof(string),
        typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion),
        typeof(List<>), typeof(IEnumerable<>), typeof(IReadOnlyList<>),
    ];

    public string? TypeString { get; init; }

    public Type? Type => string.IsNullOrEmpty(TypeString) ? null : Resolved.GetOrAdd(TypeString, Resolve);

    public static implicit operator SerializableType(Type? type) => new() { TypeString = type?.ToString() };

    public static implicit operator Type?(SerializableType type) => type.Type;

    public override string ToString() => TypeString ?? "";

    private static Type? Resolve(string text)
    {
        try
        {
            // The assembly resolver finds nothing, so a name that states its assembly gives null.
            return Type.GetType(text, assemblyResolver: _ => null, typeResolver: (_, name, _) => Find(name), throwOnError: false);
        }
        catch (Exception failure) when (failure is ArgumentException or FileLoadException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>
    /// Tries the plain types first, then the loaded assemblies with the prefix. It also loads those
    /// that they reference, since a type may be named before its assembly is in use.
    /// </summary>
    private static Type? Find(string name) => Array.Find(PlainTypes, type => type.FullName == name)
        ?? AppDomain.CurrentDomain.GetAssemblies().Where(assembly => IsOwn(assembly.GetName()))
            .SelectMany(assembly => assembly.GetReferencedAssemblies().Where(IsOwn).Select(Assembly.Load).Prepend(assembly))
            .Select(assembly => assembly.GetType(name))
            .FirstOrDefault(type => type is not null);

    private static bool IsOwn(AssemblyName assembly) => assembly.Name?.StartsWith(OwnAssemblies, StringComparison.Ordinal) == true;
}
