/*
 * Copies a whole tree of scene objects in two passes. CopyObject first builds the objects, with
 * their members, and adds components that are still blank; then CopyTree fills the components,
 * when each part of the tree has its copy. The table of copies turns links within the tree into
 * links within the new one, while links to objects outside it stay as they are.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Tidecall.Engine;

/// <summary>One deep copy of authored data.</summary>
internal sealed class Copier
{
    [ThreadStatic]
    private static Copier? spare;

    private readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<Component> components = [];

    /// <summary>Copies the tree and returns the copy of <paramref name="wanted"/>, one of its objects or components.</summary>
    public static object CopyTree(SceneObject root, object wanted)
    {
        // The tables would cost more memory than a small tree, so they serve the next copy too.
        var copier = spare ?? new Copier();
        // Taken away during the copy, so that another one begun meanwhile on this thread gets its
        // own tables. After a failure the half-filled tables are not put back.
        spare = null;
        copier.CopyObject(root);
        foreach (var component in copier.components)
            copier.Fill(component, copier.copies[component]);

        var copy = copier.copies[wanted];
        // Emptied before it is kept, or the spare would hold on to both trees and mix them into
        // the next copy.
        copier.copies.Clear();
        copier.components.Clear();
        spare = copier;
        return copy;
    }

    /// <summary>
    /// The order of the cases counts: a text is also a sequence and an array is also an IList, so
    /// the narrower case comes first. A scene object or component without a copy is returned
    /// itself.
    /// </summary>
    public object? Copy(object? value) => value switch
    {
        // These never change, or are meant to be shared.
        null or string or Curve or Gradient or Asset or Delegate => value,
        SceneObject or Component => copies.GetValueOrDefault(value, value),
        ValueType => CopyStructure(value),
        _ when copies.TryGetValue(value, out var copy) => copy,
        IData => CopyMembers(value),
        Array array => CopyArray(array),
        IDictionary map => CopyMap(map),
        IList list when DataTypes.IsList(value.GetType()) => CopyList(list),
        IEnumerable sequence => CopyArray(DataTypes.AsArray(sequence)),
        _ => throw DataTypes.NoData(value.GetType().ToString()),
    };

    private object CopyMembers(object original)
    {
        // Entered before it is filled, so that a member leading back to the original finds this
        // copy instead of copying without end.
        var copy = copies[original] = Schema.Of(original.GetType()).Create();
        Fill(original, copy);
        return copy;
    }

    private SceneObject CopyObject(SceneObject original)
    {
        var copy = (SceneObject)CopyMembers(original);
        foreach (var component in original.ComponentSpan)
        {
            copies[component] = copy.Add((Component)Schema.Of(component.GetType()).Create());
            components.Add(component);
        }

        foreach (var child in original.ChildSpan)
            copy.Add(CopyObject(child));
        return copy;
    }

    private void Fill(object original, object copy)
    {
        foreach (var member in Schema.Of(original.GetType()).Members)
            member.Copy(original, copy, this);
    }

    private object CopyStructure(object value)
    {
        if (Plain.Of(value.GetType()) is not null)
            return value;
        // A new box, since setting the fields in the old one would change the original.
        var copy = RuntimeHelpers.GetObjectValue(value);
        foreach (var field in DataTypes.FieldsOf(value.GetType()))
            field.SetValue(copy, Copy(field.GetValue(value)));
        return copy;
    }

    private Array CopyArray(Array array)
    {
        // An empty array has no element that could change, so both owners can share it.
        if (array.Length == 0)
            return array;
        var copy = (Array)array.Clone();
        if (Plain.Of(array.GetType().GetElementType()!) is null)
        {
            for (var i = 0; i < array.Length; i++)
                copy.SetValue(Copy(array.GetValue(i)), i);
        }

        return copy;
    }

    private IList CopyList(IList list)
    {
        var copy = (IList)Activator.CreateInstance(list.GetType())!;
        foreach (var item in list)
            copy.Add(Copy(item));
        return copy;
    }

    private IDictionary CopyMap(IDictionary map)
    {
        var copy = (IDictionary)Activator.CreateInstance(map.GetType())!;
        // Keys that are texts or numbers come back from Copy as they are, so the entries are found
        // under the same keys.
        foreach (DictionaryEntry entry in map)
            copy.Add(Copy(entry.Key)!, Copy(entry.Value));
        return copy;
    }
}
