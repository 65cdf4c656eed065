namespace Tidecall.Battle;

/// <summary>Takes a stat modifier or a handler away again, at most once.</summary>
public sealed class ModifierToken(Action? disposeAction = null)
{
    public bool IsValid { get; private set; } = disposeAction is not null;

    public void RemoveModifier()
    {
        if (!IsValid)
            return;

        IsValid = false;
        disposeAction?.Invoke();
    }
}
