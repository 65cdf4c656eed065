namespace Tidecall.Core;

/// <summary>Takes and releases several locks as one.</summary>
public class CompositeLock : ILockModifier
{
    private readonly HashSet<ILockModifier> locks = new(ReferenceEqualityComparer.Instance);

    public void RegisterLock(ILockModifier modifier) => locks.Add(modifier);

    public void UnregisterLock(ILockModifier modifier) => locks.Remove(modifier);

    public void ToggleLock(object source, bool value)
    {
        foreach (var modifier in locks)
            modifier.ToggleLock(source, value);
    }

    public IDisposable DoLock(object source)
    {
        var handles = locks.Select(modifier => modifier.DoLock(source)).ToList();
        return new DisposeCallback(() => handles.ForEach(handle => handle.Dispose()));
    }

    public void Unlock(object source) => ToggleLock(source, false);
}
