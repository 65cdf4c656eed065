/*
 * Hands out the runtime's shared empty collection, so callers allocate nothing.
 */
using System.Collections.ObjectModel;

namespace Tidecall.Core.Attic;

public static class Collections
{
    public static ReadOnlyCollection<T> EmptyList<T>() => ReadOnlyCollection<T>.Empty;
}
