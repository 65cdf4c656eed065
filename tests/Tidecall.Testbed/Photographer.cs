using Tidecall.Desktop;

namespace Tidecall.Testbed;

/// <summary>Draws only the frames that it writes to disk, so a scene runs as fast as it can be stepped.</summary>
/// <param name="at">The second at which the last picture is taken; without it, the scene's end.</param>
internal sealed class Photographer(string path, Vector2 size, float? at) : IAudience, IDisposable
{
    private Painter? painter;
    private double seconds;

    public void OnHost(TestHost host)
    {
        Device.Current.ScreenSize = size;
        painter?.Dispose();
        painter = new Painter();

        // The frame before was never drawn, so the present one stands in for it.
        ScreenCapture.Current.CopyLastFrame = texture => painter.Paint().CopyTo(painter.Textures.SurfaceOf(texture, isOpaque: true));
        host.Logged += line => Console.Error.Write(line.IsProblem ? $"{line}\n" : "");
        host.Stepped += OnFrame;
    }

    public void OnPicture(TestHost host, string name) => Take($"{Path.ChangeExtension(path, null)}-{name}.png");

    public void OnFailure()
    {
        if (Host.IsRunning)
            Take(path);
    }

    public void OnEnd(TestHost host)
    {
        do
            host.Frames();
        while (at is not null);
        Take(path);
    }

    public void Dispose() => painter?.Dispose();

    private void OnFrame()
    {
        seconds += Clock.UnscaledDeltaTime;
        if (at is null || seconds < at - 0.001)
            return;

        Take(path);
        throw new SceneLeft();
    }

    private void Take(string file)
    {
        painter?.SavePicture(file);
        Console.WriteLine($"{file} at {seconds:0.00} s, {painter?.Interface.DrawCalls} draws of the interface");
    }
}
