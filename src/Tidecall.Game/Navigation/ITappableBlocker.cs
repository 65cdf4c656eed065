namespace Tidecall.Game.Navigation;

/// <summary>Holds back taps, the back key and notifications while something plays; one tap anywhere lets go.</summary>
public interface ITappableBlocker
{
    event Action<bool>? OnLockStateChanged;

    void ToggleBlock(bool value);
}
