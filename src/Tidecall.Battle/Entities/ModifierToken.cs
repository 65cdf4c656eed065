namespace Tidecall.Battle;

/// <summary>Takes a stat modifier or a handler away again, at most once.</summary>
public abstract class ModifierToken
{
    public bool IsValid { get; private set; } = true;

    public void RemoveModifier()
    {
        if (!IsValid)
            return;

        IsValid = false;
        Remove();
    }

    protected abstract void Remove();
}
