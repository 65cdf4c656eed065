/*
 * Finds by reflection which properties of a node class are ports and which methods customize them.
 * Collect first gathers the properties with a PortAttribute, then hands each marked method to the
 * field it names, so the fields must be complete before the methods are read. The result is kept
 * per class, and BaseNode builds its ports from it.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tidecall.Core;

/// <summary>Reads the port declarations of node classes, once for each.</summary>
public static class NodeDeclarations
{
    /// <summary>
    /// Each class of the lineage is read by itself; without DeclaredOnly an inherited property
    /// would turn up again at every level.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Threads that ask at the same moment may both collect, but one array is stored and handed to
    /// both.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, NodeFieldInformation[]> Known = new();

    /// <summary>Those of base classes first, then in the order of declaration.</summary>
    public static NodeFieldInformation[] Of(Type nodeClass) => Known.GetOrAdd(nodeClass, Collect);

    private static NodeFieldInformation[] Collect(Type nodeClass)
    {
        // Filled from the class up to its root, the stack is read from the root down.
        var lineage = new Stack<Type>();
        for (var type = nodeClass; type is not null; type = type.BaseType)
            lineage.Push(type);

        // Sorted by token because reflection promises no order of its own.
        NodeFieldInformation[] fields =
        [
            .. from type in lineage
            from property in type.GetProperties(Own).OrderBy(property => property.MetadataToken)
            let port = property.GetCustomAttribute<PortAttribute>()
            where port is not null
            select NodeFieldInformation.For(property, port),
        ];
        // Base classes come first, so a method of a derived class replaces an earlier one for the
        // same field.
        foreach (var method in lineage.SelectMany(type => type.GetMethods(Own)))
        {
            if (method.GetCustomAttribute<CustomPortBehaviorAttribute>() is { } behavior)
                FieldOf(method, behavior.FieldName)?.Behavior = method;
            if (method.GetCustomAttribute<CustomPortIOAttribute>() is { } routine && FieldOf(method, routine.FieldName) is { } field)
                SetRoutine(field, method, routine.ValueType);
        }

        return fields;

        NodeFieldInformation? FieldOf(MethodInfo method, string fieldName)
        {
            var field = Array.Find(fields, candidate => candidate.FieldName == fieldName);
            // The method is then passed over, and the class keeps its other ports.
            if (field is null)
                PlatformLog.Error($"Invalid field name for custom port behavior: {method}, {fieldName}");
            return field;
        }
    }

    private static void SetRoutine(NodeFieldInformation field, MethodInfo method, Type valueType)
    {
        Type[] expected = [typeof(List<SerializableEdge>), typeof(NodePort)];
        var actual = method.GetParameters().Select(parameter => parameter.ParameterType).ToList();
        // Accepts a void method that takes the edges, or the edges and then the port; with no
        // parameters, a third or another order it is refused.
        if (method.ReturnType != typeof(void) || actual.Count == 0 || !actual.SequenceEqual(expected.Take(actual.Count)))
        {
            PlatformLog.Warning(
                $"Can't use custom IO port function {method}: The method have to respect this format: {nameof(CustomPortIODelegate)}");
            return;
        }

        field.CustomIO = method;
        TypeAdapter.AllowCustomTransfer(valueType, field.Type);
    }
}
