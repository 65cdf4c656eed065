using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>
/// Plays voices through raylib. They are mixed into one stream on the sound device's own thread, so there is no limit to their
/// number, loops have no seam, and a slow frame isn't heard. A sound server may hang, and with it whoever opens or closes a device:
/// a thread that nobody waits for opens the only one, and the end of the process closes it.
/// </summary>
internal sealed unsafe partial class Speakers : IAudioOutput
{
    private const int SampleRate = 44100, Channels = 2;

    private static readonly TimeSpan LongestPause = TimeSpan.FromSeconds(0.5);

    /// <summary>Raylib's callback carries no argument that could name its owner.</summary>
    private static readonly List<Voice> Voices = [];

    private static long lastMix;

    private Speakers()
    {
        // Asking ALSA for a card that isn't there fills the terminal with its complaints.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd") && !HasSoundServer())
            return;

        // Raylib asks the sound server for so short a buffer that it runs dry whenever the processor is busy drawing.
        if (OperatingSystem.IsLinux())
            _ = SetNativeVariable("PULSE_LATENCY_MSEC", "80", overwrite: 0);

        Task.Factory.StartNew(OpenDevice, TaskCreationOptions.LongRunning).Forget();
    }

    /// <summary>The process has one device, whichever window and host it serves.</summary>
    public static Speakers Shared { get; } = new();

    public void Play(Voice voice)
    {
        lock (Voices)
            Voices.Add(voice);
    }

    /// <summary>Voices also end while no device asks for them.</summary>
    public void Step()
    {
        lock (Voices)
        {
            if (Stopwatch.GetElapsedTime(lastMix) > LongestPause)
                Voice.SkipAll(Voices, Clock.UnscaledDeltaTime);
        }
    }

    private static void OpenDevice()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;

        var stream = Raylib.LoadAudioStream(SampleRate, 32, Channels);
        Raylib.SetAudioStreamCallback(stream, &Mix);
        Raylib.PlayAudioStream(stream);
    }

    /// <summary>Native libraries don't see what <see cref="Environment"/> sets.</summary>
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetNativeVariable(string name, string value, int overwrite);

    private static bool HasSoundServer() => Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
        || Directory.Exists($"{Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR")}/pulse")
        || File.Exists($"{Environment.GetEnvironmentVariable("HOME")}/.asoundrc");

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Mix(void* buffer, uint frames)
    {
        var output = new Span<float>(buffer, (int)frames * Channels);
        output.Clear();
        lock (Voices)
        {
            lastMix = Stopwatch.GetTimestamp();
            foreach (var voice in Voices)
                voice.MixInto(output, SampleRate);
            Voice.RemoveFinished(Voices);
        }

        foreach (ref var sample in output)
            sample = Limit(sample);
    }

    /// <summary>Bends a sum that is too loud towards 1 instead of cutting it off.</summary>
    private static float Limit(float sample)
    {
        const float Knee = 0.7f;
        var over = MathF.Abs(sample) - Knee;
        return over <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee)), sample);
    }
}
