/*
 * Keeps the set of objects that hold the lock and counts as locked while the set is not empty.
 * ToggleLock, behind DoLock and Unlock, changes the set and raises OnStateChanged.
 */
namespace Tidecall.Core;

/// <inheritdoc cref="ILock"/>
public class Lock : ILock, ILockModifier
{
    /// <summary>
    /// Holders are compared by reference, and one source counts once however often it locks.
    /// </summary>
    private readonly HashSet<object> locks = new(ReferenceEqualityComparer.Instance);

    public event Action<bool>? OnStateChanged;

    public bool Locked => locks.Count > 0;

    public IReadOnlyCollection<object> Requestors => locks;

    public bool HasLock(object source) => locks.Contains(source);

    public void ToggleLock(object source, bool value)
    {
        // Only the first hold and the last release are announced: with A and B holding, releasing
        // A is silent and releasing B raises false.
        var wasLocked = Locked;
        if (value)
            locks.Add(source);
        else
            locks.Remove(source);

        if (Locked != wasLocked)
            OnStateChanged?.Invoke(Locked);
    }

    public IDisposable DoLock(object source)
    {
        ToggleLock(source, true);
        return new DisposeCallback(() => Unlock(source));
    }

    public void Unlock(object source) => ToggleLock(source, false);

    /// <summary>Drops every hold without telling the listeners.</summary>
    public void Clear() => locks.Clear();
}
