/*
 * Drives one running copy of the program from outside, on a virtual screen that it owns. Questions
 * about pages and elements go to the automation endpoint, clicks and keys go through xdotool, and
 * pictures come from the file in which the X server keeps its screen. Until ties these together:
 * it repeats a deed until a condition holds. Saved statistics and open sockets are read from the
 * data folder and from /proc, without the program's help.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Scripted;

namespace Tidecall.Desktop.Tests;

/// <summary>The real program on a screen of its own: read through the automation endpoint, played by real mouse and keys.</summary>
internal sealed class RealPlayer : IDisposable
{
    public const int Width = 360, Height = 640;

    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    private readonly string folder;
    private readonly VirtualScreen screen;
    private readonly Process program;
    private readonly AutomationClient endpoint = new();
    /// <summary>
    /// Filled by the process's reader callbacks on other threads while the test reads them, hence
    /// the concurrent queues.
    /// </summary>
    private readonly ConcurrentQueue<string> errors = new(), log = new();
    private Vector2? origin;

    public RealPlayer(string folder)
    {
        this.folder = folder;
        // Has to come before Run, which reads the screen's display. The option makes the server
        // keep its screen file in this folder, where Grab looks for it.
        screen = new VirtualScreen($"-fbdir {folder}");
        string[] arguments = [typeof(GameWindow).Assembly.Location, "--data", $"{folder}/data", "--size", $"{Width}x{Height}"];
        program = Run("dotnet", [.. arguments, .. endpoint.Arguments]);
        // Data is null at the end of the stream. It is stored as an empty line, which Errors trims
        // away.
        program.ErrorDataReceived += (_, line) => errors.Enqueue(line.Data ?? "");
        program.OutputDataReceived += (_, line) => log.Enqueue(line.Data ?? "");
        program.BeginErrorReadLine();
        program.BeginOutputReadLine();
    }

    public int AutomationPort => endpoint.Port;

    public string Errors => string.Join('\n', errors).Trim();

    public JsonNode? PlayerData => JsonNode.Parse(endpoint.Ask("GetPlayerData"));

    /// <summary>Won or lost, as the hero's statistics in the saved game count them.</summary>
    public int BattlesFought
    {
        // The saved file holds JSON within JSON: the character's entry is a text that parses to an
        // object, and its statistics are again such a text. A missing entry at any level ends in
        // null and counts as 0, but a missing file throws.
        get
        {
            var saved = JsonNode.Parse(File.ReadAllText($"{folder}/data/{Preferences.FileName}"));
            var keys = saved!.AsObject().Select(value => value.Key);
            var own = keys.FirstOrDefault(key => key.StartsWith(MockClientStorageHandler.CharacterKey, StringComparison.Ordinal)) ?? "";
            var stats = Inner(Inner(saved, own), CharacterStatsService.StatsKey);
            return (int?)stats?["minionsFightsFinishedCount"] ?? 0;

            static JsonNode? Inner(JsonNode? holder, string key) => (string?)holder?[key] is { } text ? JsonNode.Parse(text) : null;
        }
    }

    /// <summary>
    /// Looked up at the first click or screenshot and then kept, so the window must not move
    /// afterwards.
    /// </summary>
    private Vector2 Origin => origin ??= FindWindow();

    public bool HasLogged(string words) => log.Any(line => line.Contains(words));

    public bool IsInFront(string item) => endpoint.Ask("WaitForScreen", 0.001, 0, item, 0) == "true";

    /// <summary>
    /// The reader's default limit is 64 levels, and a tree of nested elements can go deeper.
    /// </summary>
    public JsonNode? Element(string path) =>
        JsonNode.Parse(endpoint.Ask("GetElementByPath", path), documentOptions: new JsonDocumentOptions { MaxDepth = 512 });

    /// <summary>The first active label below the path whose text holds these words.</summary>
    public JsonNode? Label(string path, string words) => ActiveBelow(Element(path)).FirstOrDefault(element =>
        element["Components"]![typeof(Label).FullName!]?[0]!["Text"]!.GetValue<string>().Contains(words) == true);

    /// <summary>On a busy machine a click may come too early to count, so the deed is repeated until it has had its effect.</summary>
    public void Until(string what, Func<bool> isDone, Action? deed = null)
    {
        // The condition is checked first, so a deed is not done at all if its effect is already
        // there. Otherwise it may run many times, about every 250 ms, and must bear repetition.
        for (var watch = Stopwatch.StartNew(); !isDone(); Thread.Sleep(250))
        {
            // A program that has ended can't fulfil the condition any more, so this fails at once
            // instead of using up the three minutes. The picture is taken from the screen's corner
            // and not just from the window.
            if (program.HasExited || watch.Elapsed > Patience)
                Assert.Fail($"Waited in vain for {what}: see {Keep(what, Grab(Vector2.Zero, 1080, 1920), 1080, 1920)}.\n{Errors}");
            deed?.Invoke();
        }
    }

    public void Click(JsonNode? element)
    {
        // An element that is missing or has no position is passed over, so callers can hand in a
        // lookup's result unchecked and let Until try again.
        if (element?["Position"] is { } position)
            Click(new Vector2((float)position[0]!, (float)position[1]!));
    }

    public void Click(Vector2 pixel) =>
        Hands("mousemove", $"{(int)(Origin.X + pixel.X)}", $"{(int)(Origin.Y + pixel.Y)}", "sleep", "0.05", "click", "1");

    public string Hands(params string[] arguments)
    {
        using var tool = Run("xdotool", arguments);
        // Reading to the end waits until xdotool closes its output, so its commands are through
        // before the caller goes on.
        return tool.StandardOutput.ReadToEnd();
    }

    /// <summary>The window as the X server shows it: RGBA, rows from the top.</summary>
    public byte[] Screenshot() => Grab(Origin, Width, Height);

    /// <summary>The local port of each internet socket that the program holds.</summary>
    public HashSet<int> OpenPorts()
    {
        // Open sockets appear here as links such as "socket:[4711]", where the number is the
        // inode.
        var own = Directory.GetFiles($"/proc/{program.Id}/fd").Select(file => new FileInfo(file).LinkTarget).ToHashSet();
        // The tables list the sockets of the whole network namespace, so column 9, the inode,
        // picks out the program's own. Column 1 is the local address in hexadecimal:
        // "0100007F:1F90" gives port 8080.
        return
        [
            .. new[] { "tcp", "tcp6", "udp", "udp6" }.Select(kind => $"/proc/{program.Id}/net/{kind}").Where(File.Exists)
                .SelectMany(table => File.ReadLines(table).Skip(1))
                .Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .Where(socket => own.Contains($"socket:[{socket[9]}]"))
                .Select(socket => Convert.ToInt32(socket[1].Split(':')[1], 16)),
        ];
    }

    public Process Run(string file, string[] arguments) => Process.Start(new ProcessStartInfo(file, arguments)
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
        Environment = { ["DISPLAY"] = screen.Display },
    })!;

    public static string Keep(string name, byte[] pixels, int width = Width, int height = Height)
    {
        var path = Path.Combine(AppContext.BaseDirectory, "failed-pictures", $"{name.Replace(' ', '-')}.png");
        PngFile.Save(path, pixels, width, height);
        return path;
    }

    public void Dispose()
    {
        // Kill leaves no time for saving, so a later start finds only what was already written.
        // The program goes first, while its screen still exists.
        program.Kill();
        program.WaitForExit();
        program.Dispose();
        endpoint.Dispose();
        screen.Dispose();
    }

    /// <summary>
    /// An inactive element hides everything below it. Parents come before their children, which
    /// decides which label counts as the first.
    /// </summary>
    private static IEnumerable<JsonNode> ActiveBelow(JsonNode? element) =>
        element is not null && (bool)element["IsActive"]! ? element["Children"]!.AsArray().SelectMany(ActiveBelow).Prepend(element) : [];

    private Vector2 FindWindow()
    {
        // With --sync the search waits for the window to appear. It is focused too, so that typed
        // keys reach it, and its place is printed as lines such as "X=12".
        var geometry = Hands("search", "--sync", "--onlyvisible", "--name", "Tidecall", "windowfocus", "getwindowgeometry", "--shell")
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => line.Split('=')).ToDictionary(pair => pair[0], pair => pair[1]);
        return new Vector2(int.Parse(geometry["X"]), int.Parse(geometry["Y"]));
    }

    /// <summary>The server keeps its screen in a file of the XWD format: a header, a colour table, and BGRX pixels.</summary>
    private byte[] Grab(Vector2 corner, int width, int height)
    {
        var dump = File.ReadAllBytes($"{folder}/Xvfb_screen0");
        // Field 0 is the header's size, field 19 the number of colours at 12 bytes each, and field
        // 12 the bytes per row. With 256 colours, the pixels start 3072 bytes after the header.
        var (first, stride) = (Field(0) + Field(19) * 12, Field(12));
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            // At a width of 360, i = 725 is row 2, column 5 of the wanted part, and the corner
            // shifts both into the screen.
            var from = first + ((int)corner.Y + i / width) * stride + ((int)corner.X + i % width) * 4;
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = (dump[from + 2], dump[from + 1], dump[from], 255);
        }

        return pixels;

        int Field(int index) => BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(index * 4));
    }
}
