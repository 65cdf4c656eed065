namespace Tidecall.Game.UI;

/// <summary>Stands beside an animator and turns the events of its clips into a C# event.</summary>
public sealed class AnimationEventForwarder : Component
{
    public event Action<string>? OnEvent;

    public void DispatchEvent(string eventName) => OnEvent?.Invoke(eventName);
}
