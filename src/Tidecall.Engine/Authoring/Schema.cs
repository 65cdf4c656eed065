using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Tidecall.Engine;

/// <summary>The authored properties of a class, base class first. Copying, saving and loading all go by it.</summary>
internal sealed class Schema
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Schema> All = new();

    private readonly Type type;

    private Schema(Type type)
    {
        this.type = type;
        Members =
        [
            .. Lineage(type)
                .SelectMany(level => level.GetProperties(Declared).OrderBy(property => property.MetadataToken))
                .Where(IsAuthored)
                .DistinctBy(property => property.Name)
                .Select(Member.For),
        ];

        // While the class is being looked at anyway: its first copy may be made in the midst of a fight.
        if (type.IsSubclassOf(typeof(Component)))
            Injector.MembersOf(type);
    }

    public Member[] Members { get; }

    /// <summary>An untouched instance: what equals it need not be stored.</summary>
    public object Blank => field ??= Create();

    public static Schema Of(Type type) => All.GetOrAdd(type, type => new Schema(type));

    public static IEnumerable<Type> Lineage(Type type) => type.BaseType is null ? [] : Lineage(type.BaseType).Append(type);

    public object Create()
    {
        try
        {
            return Activator.CreateInstance(type, nonPublic: true)!;
        }
        catch (TargetInvocationException wrapper)
        {
            // To forbid the wrapping beforehand would cost a search for the constructor each time.
            ExceptionDispatchInfo.Throw(wrapper.InnerException!);
            throw;
        }
    }

    public Member Require(string name)
    {
        // Loading asks for every value of every object.
        foreach (var member in Members)
        {
            if (member.Name == name)
                return member;
        }

        throw new InvalidDataException($"{type.Name} has no authored '{name}'.");
    }

    private static bool IsAuthored(PropertyInfo property) =>
        property is { GetMethod: not null, SetMethod: { } setter }
        && (property.IsDefined(typeof(AuthoredAttribute))
            || (setter.IsPublic && setter.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit))));
}
