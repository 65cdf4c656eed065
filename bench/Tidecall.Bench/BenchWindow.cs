using Raylib_cs;
using Tidecall.Desktop;
using Tidecall.Testbed;

namespace Tidecall.Bench;

/// <summary>A window that waits for no monitor, on a virtual screen where there is no other. It must outlive its host.</summary>
public sealed class BenchWindow : IDisposable
{
    public static readonly Vector2 Size = new(720, 1280);

    private readonly VirtualScreen? screen = VirtualScreen.IfNeeded();
    private readonly GameWindow window = new("Bench");

    /// <summary>Opens it for the running host.</summary>
    public Painter Serve(Vector2? size = null)
    {
        window.Show(size ?? Size);
        Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        window.Serve();
        return new Painter();
    }

    public void Poll() => window.Poll();

    public void Present(Surface frame) => window.Present(frame);

    public void Dispose()
    {
        window.Dispose();
        screen?.Dispose();
    }
}
