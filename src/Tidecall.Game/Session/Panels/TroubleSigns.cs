namespace Tidecall.Game.Session;

/// <summary>By gravity.</summary>
public enum TroubleSign { None, SlowConnection, ConnectionLost, NoConnection, Error, Maintenance, ForcedUpgrade }

/// <summary>Whichever signs are called for, only the gravest stands. The back key reaches nothing below it.</summary>
public sealed class TroubleSigns(IMessageHub messageHub)
    : IInitializable, IDisposable, IMessageReceiver<Message.UserInput.OnBackButtonPressed>
{
    /// <summary>Before all that lies under the signs.</summary>
    private const int Priority = 1000;

    private readonly ValueStack<TroubleSign> calledFor = new();

    public event Action<TroubleSign>? OnChanged
    {
        add => calledFor.OnValueChanged += value;
        remove => calledFor.OnValueChanged -= value;
    }

    /// <summary>The back key was pressed while the sign stood.</summary>
    public event Action<TroubleSign>? OnBackKey;

    public void Initialize() => messageHub.Subscribe(this, Priority);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.UserInput.OnBackButtonPressed message, bool consumed)
    {
        if (calledFor.Value == TroubleSign.None)
            return MessageAction.Ignored;

        OnBackKey?.Invoke(calledFor.Value);
        return MessageAction.Consumed;
    }

    public void Toggle(TroubleSign sign, bool isCalledFor) => calledFor.ToggleValue(sign, (int)sign, isCalledFor);
}
