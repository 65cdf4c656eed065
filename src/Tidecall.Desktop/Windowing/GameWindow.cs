using System.Diagnostics;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>The one window of the process. It serves whichever host is running.</summary>
public sealed class GameWindow : IDisposable
{
    private const int LargestFirstHeight = 1280;

    /// <summary>Always the first. The one that raylib calls current is wherever the hidden window happened to be made.</summary>
    private const int MainMonitor = 0;

    private const float ShareOfScreen = 0.86f;

    private readonly X11Clipboard? clipboard;
    private InputFeed? input;
    private Vigil? vigil;
    private double nextFrame;

    /// <summary>It stays hidden until <see cref="Show"/>, which is enough for a <see cref="Painter"/>.</summary>
    public GameWindow(string title)
    {
        GraphicsStart.OpenHidden(title);
        Raylib.SetExitKey(KeyboardKey.Null);
        clipboard = X11Clipboard.Connect();
    }

    public Vector2 Size => Vector2.Max(new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight()), Vector2.One);

    public bool IsClosing { get; private set; }

    public bool IsMinimised => Raylib.IsWindowMinimized();

    /// <summary>A Mac reckons in points, so there it is 1.</summary>
    private static float PixelsPerPoint => OperatingSystem.IsMacOS() ? 1 : Raylib.GetWindowScaleDPI().Y;

    /// <summary>
    /// Portrait, and with room for title and task bar. An upright screen is taken whole. On a dense one, a point has several pixels.
    /// </summary>
    public static Vector2 FirstSize(Vector2 screen, float pixelsPerPoint)
    {
        var height = MathF.Min(screen.Y * ShareOfScreen, LargestFirstHeight * pixelsPerPoint);
        return screen.X < screen.Y ? screen : Vector2.Round(new Vector2(height * 9 / 16, height));
    }

    public void Show(Vector2? size = null)
    {
        var screen = new Vector2(Raylib.GetMonitorWidth(MainMonitor), Raylib.GetMonitorHeight(MainMonitor));
        var wanted = size ?? FirstSize(screen.Y > 0 ? screen : new Vector2(1366, 768), PixelsPerPoint);
        var place = Raylib.GetMonitorPosition(MainMonitor) + Vector2.Max(screen - wanted, Vector2.Zero) / 2;
        Raylib.SetWindowMinSize(180, 180);
        Raylib.SetWindowSize((int)wanted.X, (int)wanted.Y);
        Raylib.SetWindowPosition((int)place.X, (int)place.Y);
        AwaitSize(wanted);

        // The game's first picture takes a while. Drivers notice a new size when they swap, so the first time goes unseen.
        FillWithGround();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);

        // As large as the screen, it would have its title above the screen's edge.
        if (size is null && wanted == screen)
            Raylib.MaximizeWindow();
        Raylib.PollInputEvents();
        FillWithGround();
        input = new InputFeed();
    }

    /// <summary>Tells the running host about this machine and gives it the clipboard, the browser and the speakers.</summary>
    public void Serve()
    {
        var device = Device.Current;
        device.ScreenSize = Size;
        device.GraphicsVersion = $"OpenGL {GraphicsStart.Version}";
        (device.ReadClipboard, device.WriteClipboard) = (ReadClipboard, Raylib.SetClipboardText);
        device.ShowInBrowser = Browse;
        device.CollectGarbage = () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        Host.Current.On(Phase.Drawing, new Sweeper().Step);
        AudioSystem.Current.Output = Speakers.Shared;
        Host.Current.On(Phase.SceneChanges, Speakers.Shared.Step);
        if (Resources.Load<Texture>("Art/window-icon") is { Png: { } png })
        {
            var icon = Raylib.LoadImageFromMemory(".png", png);
            Raylib.ImageResize(ref icon, 128, 128);
            Raylib.SetWindowIcon(icon);
            Raylib.UnloadImage(icon);
        }
    }

    /// <summary>Hands the running host what happened to the window, and obeys its wishes.</summary>
    public void Poll()
    {
        var device = Device.Current;
        if (device.FullScreen != Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
            Raylib.ToggleBorderlessWindowed();
        if (device.KeepAwake && !IsMinimised)
        {
            vigil ??= Vigil.Begin();
        }
        else
        {
            vigil?.Dispose();
            vigil = null;
        }

        clipboard?.Poll();
        input?.Poll(Input.Queue, Size);
        IsClosing |= Raylib.WindowShouldClose() || device.IsQuitRequested;
        Host.Current.HasFocus = Raylib.IsWindowFocused();
        if (!IsMinimised)
            device.ScreenSize = Size;
    }

    public void Present(Surface frame)
    {
        frame.CopyTo(null);
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Sleeps away what is left of the frame. Without a rate, only the monitor sets the pace.</summary>
    public void Pace(int framesPerSecond)
    {
        var now = Raylib.GetTime();
        nextFrame = framesPerSecond > 0 ? Math.Max(nextFrame + 1.0 / framesPerSecond, now) : now;
        if (nextFrame > now)
            Raylib.WaitTime(nextFrame - now);
    }

    public void Dispose()
    {
        vigil?.Dispose();
        clipboard?.Dispose();
        input?.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>The window system resizes in its own time, and until then only a corner could be drawn.</summary>
    private void AwaitSize(Vector2 wanted)
    {
        const int Patience = 100;
        for (var wait = 0; wait < Patience && Size != wanted; wait++)
        {
            Raylib.WaitTime(0.001);
            Raylib.PollInputEvents();
        }
    }

    private void FillWithGround()
    {
        new DrawArea(0, (int)Size.X, (int)Size.Y).Clear(Painter.Ground);
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Whoever has copied the text is asked for it, and may hang.</summary>
    private Task<string> ReadClipboard() => clipboard?.Read() ?? Task.Run(() => Raylib.GetClipboardText_() ?? "");

    private static bool Browse(Uri link)
    {
        try
        {
            Process.Start(new ProcessStartInfo(link.AbsoluteUri) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            PlatformLog.Warning($"There is no browser to show {link}.");
            return false;
        }
    }
}
