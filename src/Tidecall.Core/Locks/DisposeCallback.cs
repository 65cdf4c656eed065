namespace Tidecall.Core;

/// <summary>Runs its action on every disposal.</summary>
public sealed class DisposeCallback(Action? action) : IDisposable
{
    public void Dispose() => action?.Invoke();
}
