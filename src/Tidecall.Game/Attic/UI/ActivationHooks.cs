namespace Tidecall.Game.Attic;

public sealed class EventOnActivation : Component
{
    public event Action? OnActivate, OnDeactivate;

    protected override void OnEnabled() => OnActivate?.Invoke();

    protected override void OnDisabled() => OnDeactivate?.Invoke();
}

/// <summary>Lets an event of a clip destroy the object.</summary>
public sealed class DestroyOnInvoke : Component
{
    public void DestroyMe() => Object.Destroy();
}

/// <summary>Marks the component whose values a clip drives.</summary>
public sealed class AnimateScriptParameter : Component
{
    public Component? Script { get; init; }
}
