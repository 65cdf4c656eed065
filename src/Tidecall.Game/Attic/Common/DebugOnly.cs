namespace Tidecall.Game.Attic;

/// <summary>Marks an object that exists only for development: it removes itself when it wakes.</summary>
public sealed class DebugOnly : Component
{
    protected override void OnCreated() => Object.Destroy();
}
