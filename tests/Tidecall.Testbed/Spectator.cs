using Raylib_cs;
using Tidecall.Desktop;

namespace Tidecall.Testbed;

/// <summary>Plays scenes in the window in real time. After its last step a scene is the person's to try; F1 leaves it.</summary>
internal sealed class Spectator(GameWindow window) : IAudience, IDisposable
{
    private const float SecondsAtPicture = 1.5f;

    private Painter? painter;

    public void OnHost(TestHost host)
    {
        window.Serve();
        painter?.Dispose();
        painter = new Painter();
        host.On(Phase.Drawing, () => window.Present(painter.Paint()));
        host.Logged += Terminal.Write;
        host.Stepped += OnFrame;
    }

    public void OnStep(string name) => Raylib.SetWindowTitle($"Testbed: {name}");

    /// <summary>The scene stands still meanwhile, so that its steps meet what they would without a window.</summary>
    public void OnPicture(TestHost host, string name)
    {
        for (var left = SecondsAtPicture; left > 0 && !window.IsClosing; left -= TestHost.FrameSeconds)
        {
            window.Present(painter!.Paint());
            window.Poll();
            window.Pace(60);
        }
    }

    public void OnEnd(TestHost host)
    {
        OnStep("yours to try; F1 shows the list");
        var loop = new GameLoop(host, TimeProvider.System);
        while (true)
            loop.Step();
    }

    public void Dispose() => painter?.Dispose();

    private void OnFrame()
    {
        window.Pace(60);
        window.Poll();
        if (window.IsClosing || Raylib.IsKeyPressed(KeyboardKey.F1))
            throw new SceneLeft();
    }
}
