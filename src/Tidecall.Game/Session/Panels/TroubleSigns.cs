namespace Tidecall.Game.Session;

/// <summary>By gravity.</summary>
public enum TroubleSign { None, SlowConnection, ConnectionLost, NoConnection, Error, Maintenance, ForcedUpgrade }

/// <summary>Whichever signs are called for, only the gravest stands.</summary>
public sealed class TroubleSigns
{
    private readonly ValueStack<TroubleSign> calledFor = new();

    public event Action<TroubleSign>? OnChanged
    {
        add => calledFor.OnValueChanged += value;
        remove => calledFor.OnValueChanged -= value;
    }

    public void Toggle(TroubleSign sign, bool isCalledFor) => calledFor.ToggleValue(sign, (int)sign, isCalledFor);
}
