using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tidecall.Core;

/// <summary>Has the runtime compile and link methods before their first call, on whichever thread asks.</summary>
public static class Precompiler
{
    private const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>What holds a waiting async method. No build compiles it ahead, and a runtime that has none loses nothing here.</summary>
    private static readonly Type? Box = typeof(AsyncTaskMethodBuilder<>).GetNestedType("AsyncStateMachineBox`1", BindingFlags.NonPublic);

    private static readonly ConcurrentDictionary<Type, bool> Done = new();

    /// <summary>
    /// The type's methods, except those that still lack type arguments, and those of the generic types over structures that it is
    /// made of: for each of these the runtime needs code of its own.
    /// </summary>
    public static void Compile(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)) || !Done.TryAdd(type, true))
            return;

        var arguments = Array.ConvertAll(type.GenericTypeArguments, argument => argument.TypeHandle);
        foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
        {
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                RuntimeHelpers.PrepareMethod(method.MethodHandle, arguments);
        }

        foreach (var part in PartsOf(type).Where(part => Array.Exists(part.GenericTypeArguments, argument => argument.IsValueType)))
            Compile(part);

        if (Box is not null && type.IsAssignableTo(typeof(IAsyncStateMachine)) && TaskOf(type) is { } task)
            Compile(Box.MakeGenericType(task.GenericTypeArguments[0], type));
    }

    private static IEnumerable<Type> PartsOf(Type type) => type.GetFields(Own).Select(field => field.FieldType)
        .Append(type.BaseType ?? typeof(object))
        .Concat(
            from nested in type.GetNestedTypes()
            where type.IsGenericType && nested.GetGenericArguments().Length == type.GenericTypeArguments.Length
            select nested.MakeGenericType(type.GenericTypeArguments));

    // Even a method without a result has a task with one, of a hidden type.
    private static Type? TaskOf(Type stateMachine) => stateMachine.GetFields(Own)
        .Where(field => field.FieldType.Name.StartsWith(nameof(AsyncTaskMethodBuilder), StringComparison.Ordinal))
        .SelectMany(builder => builder.FieldType.GetFields(Own), (_, field) => field.FieldType)
        .FirstOrDefault(type => type.IsSubclassOf(typeof(Task)));
}
