namespace Tidecall.Core;

/// <summary>Takes and releases several locks as one. A listener that fails is logged, and the other locks still follow.</summary>
public class CompositeLock : ILockModifier
{
    private readonly HashSet<ILockModifier> locks = new(ReferenceEqualityComparer.Instance);

    public void RegisterLock(ILockModifier modifier) => locks.Add(modifier);

    public void UnregisterLock(ILockModifier modifier) => locks.Remove(modifier);

    public void ToggleLock(object source, bool value) => Toggle(locks, source, value);

    /// <summary>The handle lets go of the locks that were taken, whatever has been unregistered since.</summary>
    public IDisposable DoLock(object source)
    {
        ILockModifier[] taken = [.. locks];
        Toggle(taken, source, true);
        return new DisposeCallback(() => Toggle(taken, source, false));
    }

    public void Unlock(object source) => ToggleLock(source, false);

    private static void Toggle(IEnumerable<ILockModifier> locks, object source, bool value)
    {
        foreach (var modifier in locks)
        {
            try
            {
                modifier.ToggleLock(source, value);
            }
            catch (Exception failure)
            {
                PlatformLog.Exception(failure);
            }
        }
    }
}
