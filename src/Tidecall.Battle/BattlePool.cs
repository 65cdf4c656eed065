using System.Collections;
using System.Runtime.CompilerServices;

namespace Tidecall.Battle;

/// <summary>
/// Lends a battle every object that its ticks make, and takes them all back when the next battle starts. Until then nobody has to
/// know who still holds an event, a status or a token. What has a single owner and is never seen outside may be returned sooner.
/// </summary>
public sealed class BattlePool
{
    // Five minutes of fighting need a few thousand of a type. What runaway content asks for beyond this is left to the collector.
    private const int MaxKeptOfAType = 1 << 14;

    private readonly Dictionary<nint, Shelf> shelves = [];

    /// <summary>A memberwise clone.</summary>
    internal T Copy<T>(T original) where T : class
    {
        var shelf = ShelfOf(original.GetType());
        var copy = shelf.Take();
        shelf.CopyFields(original, copy);
        return (T)copy;
    }

    /// <summary>A clone of a new one, so not for a class whose constructor makes collections.</summary>
    internal T New<T>() where T : class, new() => Copy(Fresh<T>.Instance);

    internal List<T> NewList<T>() => (List<T>)ShelfOf(typeof(List<T>)).Take();

    internal ParameterSet NewParameterSet() => (ParameterSet)ShelfOf(typeof(ParameterSet)).Take();

    internal void Return(object item) => ShelfOf(item.GetType()).Return(item);

    internal void TakeAllBack()
    {
        foreach (var shelf in shelves.Values)
            shelf.TakeAllBack();
    }

    private Shelf ShelfOf(Type type) =>
        shelves.TryGetValue(type.TypeHandle.Value, out var shelf) ? shelf : shelves[type.TypeHandle.Value] = new Shelf(type);

    private static class Fresh<T> where T : new()
    {
        public static readonly T Instance = new();
    }

    /// <summary>Objects of one type, emptied between battles so that none keeps an old one alive; collections keep their room.</summary>
    private sealed class Shelf(Type type)
    {
        private readonly bool isCollection = type == typeof(ParameterSet) || type.IsAssignableTo(typeof(IList));
        private readonly List<object> items = [];
        private readonly Stack<object> returned = [];
        private int lent;

        public Action<object, object> CopyFields => field ??= FieldCopier.For(type);

        private object Blank => field ??= Make();

        public object Take()
        {
            if (returned.TryPop(out var item))
                return item;
            if (lent == MaxKeptOfAType)
                return Make();

            if (lent == items.Count)
                items.Add(Make());
            return items[lent++];
        }

        public void Return(object item)
        {
            // Anything else is overwritten when it is taken.
            if (isCollection)
                Empty(item);
            returned.Push(item);
        }

        public void TakeAllBack()
        {
            returned.Clear();
            while (lent > 0)
                Empty(items[--lent]);
        }

        private object Make() => isCollection ? Activator.CreateInstance(type)! : RuntimeHelpers.GetUninitializedObject(type);

        private void Empty(object item)
        {
            if (!isCollection)
                CopyFields(Blank, item);
            else if (item is ParameterSet set)
                set.Clear();
            else
                ((IList)item).Clear();
        }
    }
}
