namespace Tidecall.Desktop.Tests;

/// <summary>One virtual screen for all tests that open a window.</summary>
public sealed class SharedScreen : IDisposable
{
    private readonly VirtualScreen screen = new();

    public SharedScreen() => screen.ReceiveWindows();

    public string Display => screen.Display;

    public void Dispose() => screen.Dispose();
}

[CollectionDefinition(nameof(OnScreen))]
public sealed class OnScreen : ICollectionFixture<SharedScreen>;
