/*
 * Forwards lock calls to a target that can be exchanged: another ILock or a ValueStack of bool. An
 * Init detaches the old target, subscribes to the new one and announces the state; Reset leaves no
 * target, which reads as unlocked. At most one of the two target fields is set.
 */
using System.Runtime.CompilerServices;

namespace Tidecall.Core;

/// <summary>A lock that stands for another lock, or for an on/off value stack in which each hold is an entry.</summary>
public class LockWrapper : ILock, ILockModifier
{
    /// <summary>
    /// Anonymous priorities run from 32768 to 2^30 - 1. The hash is widened to long before
    /// Math.Abs, which would throw on int.MinValue.
    /// </summary>
    private const int FirstAnonymousPriority = 1 << 15;
    private const int AnonymousPriorities = (1 << 30) - FirstAnonymousPriority;

    private ILock? inner;
    private ValueStack<bool>? valueStack;
    private bool valueStackMeansAvailable;

    public LockWrapper()
    {
    }

    public LockWrapper(ILock inner) => Init(inner);

    public LockWrapper(ValueStack<bool> valueStack) => Init(valueStack);

    public event Action<bool>? OnStateChanged;

    /// <summary>
    /// With meansAvailable true, a stack value of false means locked; with meansAvailable false,
    /// true does.
    /// </summary>
    public bool Locked => inner?.Locked ?? (valueStack is not null && valueStack.Value != valueStackMeansAvailable);

    public IReadOnlyCollection<object> Requestors => inner?.Requestors ?? valueStack?.Values.Cast<object>().ToArray() ?? [];

    /// <summary>A requestor without a priority of its own outranks every explicit one that the game uses.</summary>
    public static int DefaultRequestorToPriority(object requestor) => requestor is IPriorityProvider provider
        ? provider.Priority
        : FirstAnonymousPriority + (int)(Math.Abs((long)RuntimeHelpers.GetHashCode(requestor)) % AnonymousPriorities);

    public LockWrapper Init(ILock target)
    {
        // Detaches the old target first, so that its changes are no longer announced here.
        // Listeners hear false from this call, then the new target's state.
        Reset();
        inner = target;
        target.OnStateChanged += OnTargetChanged;
        Announce();
        return this;
    }

    public LockWrapper Init(ValueStack<bool> target, bool meansAvailable = true)
    {
        Reset();
        (valueStack, valueStackMeansAvailable) = (target, meansAvailable);
        target.OnValueChanged += OnTargetChanged;
        Announce();
        return this;
    }

    public void Reset()
    {
        inner?.OnStateChanged -= OnTargetChanged;
        valueStack?.OnValueChanged -= OnTargetChanged;
        (inner, valueStack) = (null, null);
        Announce();
    }

    public bool HasLock(object source) => inner?.HasLock(source) ?? Locked;

    public void ToggleLock(object source, bool value)
    {
        (inner as ILockModifier)?.ToggleLock(source, value);
        // A hold is the value that means locked, at the source's priority; releasing must
        // therefore derive the same priority again.
        valueStack?.ToggleValue(!valueStackMeansAvailable, DefaultRequestorToPriority(source), value);
    }

    public IDisposable DoLock(object source)
    {
        // Without a target, or with one that is no ILockModifier, the caller still gets a handle,
        // which does nothing.
        if (valueStack is null)
            return (inner as ILockModifier)?.DoLock(source) ?? new DisposeCallback(null);

        ToggleLock(source, true);
        return new DisposeCallback(() => Unlock(source));
    }

    public void Unlock(object source) => ToggleLock(source, false);

    public void Clear()
    {
        inner?.Clear();
        valueStack?.Clear();
    }

    /// <summary>
    /// The target's own value is ignored, because a stack's true may mean available; Locked is read
    /// afresh instead.
    /// </summary>
    private void OnTargetChanged(bool value) => Announce();

    private void Announce() => OnStateChanged?.Invoke(Locked);
}
