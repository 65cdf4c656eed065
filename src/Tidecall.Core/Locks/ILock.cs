namespace Tidecall.Core;

/// <summary>Locked while at least one requestor holds it. It has nothing to do with threads.</summary>
public interface ILock
{
    event Action<bool>? OnStateChanged;

    bool Locked { get; }

    IReadOnlyCollection<object> Requestors { get; }

    bool HasLock(object source);

    void Clear();
}

public interface ILockModifier
{
    void ToggleLock(object source, bool value);

    /// <summary>Holds the lock until the handle is disposed of.</summary>
    IDisposable DoLock(object source);

    void Unlock(object source);
}
