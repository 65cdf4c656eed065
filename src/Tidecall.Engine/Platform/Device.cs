using System.Globalization;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>What the game knows of the machine and asks of it. The window, or a test, keeps the facts and obeys the wishes.</summary>
public sealed class Device
{
    public event Action? LowMemory;

    public static Device Current => Host.Current.Get<Device>();

    /// <summary>The user's own culture; the threads themselves run with the invariant one.</summary>
    public CultureInfo Culture { get; set; } = CultureInfo.CurrentUICulture;

    /// <summary>In pixels.</summary>
    public Vector2 ScreenSize { get; set; } = new(1080, 1920);

    /// <summary>In pixels from the lower left; the whole window unless set.</summary>
    public Rect SafeArea
    {
        get => field.IsEmpty ? new Rect(Vector2.Zero, ScreenSize) : field;
        set;
    }

    public bool FullScreen { get; set; }

    public int TargetFrameRate { get; set; } = 60;

    /// <summary>The fraction of the window's size at which the 3D picture is drawn.</summary>
    public float RenderScale { get; set; } = 1;

    public bool KeepAwake { get; set; }

    public bool MultiTouch { get; set; } = true;

    public bool IsQuitRequested { get; set; }

    public int MemoryMegabytes { get; set; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public long ManagedBytesInUse => GC.GetTotalMemory(forceFullCollection: false);

    public long BytesInUse => Environment.WorkingSet;

    public string Model { get; set; } = $"Desktop {RuntimeInformation.OSArchitecture}";

    public string System { get; set; } = RuntimeInformation.OSDescription;

    public int ProcessorCount => Environment.ProcessorCount;

    /// <summary>0 where the system does not tell.</summary>
    public int ProcessorMegahertz => ReadMegahertz();

    /// <summary>As "OpenGL 4.5 ...".</summary>
    public string GraphicsVersion { get; set; } = "";

    public string ProgramVersion { get; set; } = typeof(Device).Assembly.GetName().Version!.ToString(3);

    public string EngineVersion { get; } = typeof(Device).Assembly.GetName().Version!.ToString(3);

    public IReadOnlyList<string> Arguments => Host.Current.Options.Arguments;

    /// <summary>Replaceable, because the system says no when only the loopback interface is up.</summary>
    public Func<bool> HasNetwork { get; set; } = NetworkInterface.GetIsNetworkAvailable;

    /// <summary>Another program may have the text, and take its time.</summary>
    public Func<Task<string>> ReadClipboard { get; set; } = () => Task.FromResult("");

    public Action<string> WriteClipboard { get; set; } = _ => { };

    /// <summary>Says that a long load has ended, and the player won't notice a pause yet.</summary>
    public Action CollectGarbage { get; set; } = () => { };

    /// <summary>False if there is no browser.</summary>
    public Func<Uri, bool> ShowInBrowser { get; set; } = _ => false;

    /// <summary>
    /// Opens absolute http and https addresses only: on a desktop anything else could start a program. False if nothing opened.
    /// </summary>
    public bool OpenLink(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var link) || link.Scheme is not ("http" or "https"))
        {
            PlatformLog.Warning($"The link '{address}' is no web address and was not opened.");
            return false;
        }

        return ShowInBrowser(link);
    }

    public void ReportLowMemory() => LowMemory?.Invoke();

    private static int ReadMegahertz()
    {
        const string ProcessorInfo = "/proc/cpuinfo";
        var line = File.Exists(ProcessorInfo)
            ? File.ReadLines(ProcessorInfo).FirstOrDefault(line => line.StartsWith("cpu MHz", StringComparison.Ordinal))
            : null;
        return float.TryParse(line?.Split(':')[^1], CultureInfo.InvariantCulture, out var megahertz) ? (int)megahertz : 0;
    }
}
