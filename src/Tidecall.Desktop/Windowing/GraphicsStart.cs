using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>
/// Opens raylib's window while reading its log. Only there does it name the driver, and only there does it tell of a failure,
/// after which it would go on and crash.
/// </summary>
internal static unsafe class GraphicsStart
{
    private const string NoDisplay = "Tidecall can't open its window because there is no display to connect to.";
    private const string NoOpenGl = "Tidecall can't draw because this machine's graphics driver offers no OpenGL 3.3.";

    /// <summary>The codes for no OpenGL at all, not this version of it, and no fitting pixel format.</summary>
    private static readonly string[] NoContextErrors = ["65542", "65543", "65545"];

    private static string Renderer { get; set; } = "";

    /// <summary>False for the drivers that draw with the processor.</summary>
    public static bool HasGraphicsCard =>
        !new[] { "llvmpipe", "softpipe", "software", "basic render" }.Any(name =>
            Renderer.Contains(name, StringComparison.OrdinalIgnoreCase));

    public static string Version { get; private set; } = "";

    public static void OpenHidden(string title)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        Raylib.SetTraceLogCallback(&OnLog);
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow | ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(360, 640, title);
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsWindowReady())
            throw new StartFailure(NoOpenGl);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnLog(int level, sbyte* format, sbyte* arguments)
    {
        var text = new string(format);
        if (text.Contains("> Renderer:"))
            Renderer = Value();
        else if (text.Contains("> Version:"))
            Version = Value();
        else if (text.Contains("Failed to initialize"))
            End(text.EndsWith("GLFW", StringComparison.Ordinal) ? NoDisplay : NoOpenGl);
        else if (text.StartsWith("GLFW: Error", StringComparison.Ordinal) && NoContextErrors.Any(Value().Contains))
            End(NoOpenGl);

        string Value() => Logging.GetLogMessage((nint)format, (nint)arguments).Split(':', 2)[^1].Trim();
    }

    /// <summary>An exception can't pass through raylib's frames.</summary>
    private static void End(string sentence)
    {
        Notice.Show(sentence);
        Environment.Exit(1);
    }
}
