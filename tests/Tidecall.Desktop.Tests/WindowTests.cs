/*
 * Tests the desktop window against a real X11 display, and two calculations that need no window.
 * The input tests open a GameWindow beside a TestHost and let Run start xdotool or setxkbmap on
 * the shared screen's display. Run returns when the tool has exited; window.Poll then takes in the
 * waiting events and host.Frames lets the update callbacks see them, so those three calls belong
 * in that order.
 */
using System.Diagnostics;
using Tidecall.Content.UI;

namespace Tidecall.Desktop.Tests;

/// <summary>
/// Test classes of one xUnit collection never run at the same time, which matters because pointer,
/// focus and keyboard layout belong to the whole display.
/// </summary>
[Collection(nameof(OnScreen))]
public sealed class WindowTests(SharedScreen screen)
{
    [Fact]
    public void Clicks_keys_and_turns_of_the_wheel_arrive_once_however_short_they_are()
    {
        using var window = new GameWindow("Test");
        using var host = new TestHost();
        window.Show(new Vector2(540, 960));
        Assert.Equal(new Vector2(540, 960), window.Size);
        window.Serve();
        // The button covers just the upper half of the window: a click at y 600 hits it, one at y
        // 1300 misses.
        var button = new UiRect { AnchorMin = new Vector2(0, 0.5f), AnchorMax = Vector2.One, SizeDelta = Vector2.Zero };
        button.Add(new Image { TakesTaps = true });
        var (clicks, escapes, turned) = (0, 0, 0f);
        button.Add(new Button()).Clicked += () => clicks++;
        host.Add(new UiRect { new Canvas(), button });
        host.On(Phase.Update, () => (escapes, turned) = (escapes + (Input.WasReleased(Key.Escape) ? 1 : 0), turned + Input.Wheel.Y));

        (string Hands, int Clicks)[] script =
        [
            ("mousemove 540 600 click 1", 1), ("mousemove 640 600 mousedown 1", 1), ("mouseup 1", 2),
            ("mousemove 540 600 click --repeat 2 --delay 1 1", 3),
            ("click 3 key Escape", 3), ("click --repeat 5 --delay 1 4 click --repeat 2 --delay 1 5", 3),
            ("mousemove 540 1300 click 1", 3), ("mousemove 540 600", 3), ("mousemove 540 100 click 1", 3),
            ("search --onlyvisible --name Test windowfocus mousemove 540 600 mousedown 1", 3),
            ("search --maxdepth 0 --name .* windowfocus", 3), ("mouseup 1", 3),
        ];
        // The expected numbers are running totals, and each row starts from the state that the row
        // before left: the button pressed in the second row is released in the third. Two clicks
        // within one poll add a single click, and a press during which windowfocus moves the focus
        // away adds none.
        foreach (var (hands, expected) in script)
        {
            // The sleep keeps the tool running for a moment after its last event, so the events
            // have time to arrive before Poll.
            Run("xdotool", $"{hands} sleep 0.1");
            window.Poll();
            host.Frames();
            // The commands are compared with themselves only so that a failure names the row.
            Assert.Equal((hands, expected), (hands, clicks));
        }

        // Five turns by button 4 and two by button 5 leave 5 - 2 = 3.
        Assert.Equal((1, 3), (escapes, turned));
        Assert.StartsWith("OpenGL ", Device.Current.GraphicsVersion);
        Device.Current.WriteClipboard("Ёрш 42");
        var copied = Device.Current.ReadClipboard();
        // The clipboard answers asynchronously, so the window must go on being polled until the
        // read completes.
        host.RunInRealTimeUntil(() =>
        {
            window.Poll();
            return copied.IsCompleted;
        });
        Assert.Equal("Ёрш 42", host.Finish(copied));
    }

    [Theory]
    [InlineData("us", "a m comma", Key.A, Key.M, Key.Comma)]
    [InlineData("fr", "a m comma", Key.A, Key.M, Key.Comma)]
    [InlineData("ru", "38", Key.A)]
    public void A_key_is_the_one_whose_letter_the_player_sees(string layout, string hands, params Key[] keys)
    {
        using var window = new GameWindow("Test");
        using var host = new TestHost();
        window.Show(new Vector2(540, 960));
        var pressed = new List<Key>();
        // Keys released within one frame are added in the order of the enum, not of typing, hence
        // one poll and one frame for each key below.
        host.On(Phase.Update, () => pressed.AddRange(Enum.GetValues<Key>().Where(Input.WasReleased)));
        try
        {
            Run("setxkbmap", layout);
            foreach (var hand in hands.Split(' '))
            {
                Run("xdotool", $"key {hand} sleep 0.1");
                window.Poll();
                host.Frames();
            }
        }
        finally
        {
            // The layout belongs to the display, so it must be put back even after a failure, or
            // later tests would type with it.
            Run("setxkbmap", "us");
        }

        Assert.Equal(keys, pressed);
    }

    [Fact]
    public void Enter_takes_all_letters_before_it_however_long_the_frame()
    {
        using var window = new GameWindow("Test");
        using var host = new TestHost();
        window.Show(new Vector2(540, 960));
        window.Serve();
        var page = Kit.Screen("Page");
        var field = page.Field(Kit.At(100, 900, 800, 120));
        host.Add(page.Add(new Canvas()).UiRect);
        var name = "";
        field.Submitted += text => name = text;
        host.Frames(2);
        host.Tap(field);

        // All five keys are waiting before the single Poll, so one frame has to put four letters
        // into the field before it handles Return.
        Run("xdotool", "key --delay 1 w i c k Return sleep 0.1");
        window.Poll();
        host.Frames();

        Assert.Equal("wick", name);
    }

    /// <summary>
    /// Both rows that are short of height get about 86% of it (660 of 768, 1858 of 2160), while a
    /// screen that is itself 9 by 16 is filled. Density 2 allows a larger window than the 720 by
    /// 1280 of density 1.
    /// </summary>
    [Theory]
    [InlineData(1366, 768, 1, 372, 660)]
    [InlineData(3840, 2160, 1, 720, 1280)]
    [InlineData(3840, 2160, 2, 1045, 1858)]
    [InlineData(1080, 1920, 1, 1080, 1920)]
    public void The_window_opens_at_a_size_that_fits(int screenWidth, int screenHeight, float density, int width, int height) =>
        Assert.Equal(new Vector2(width, height), GameWindow.FirstSize(new Vector2(screenWidth, screenHeight), density));

    [Fact]
    public void A_gap_is_a_pause_and_never_frame_time()
    {
        using var host = new TestHost();
        var clock = new HandClock();
        var diary = host.Add(new SceneObject { new Diary() }).Get<Diary>()!;
        var loop = new GameLoop(host, clock);

        // These are steps, not times: the clock reads 0, 100 and 60,100 milliseconds.
        foreach (var milliseconds in new[] { 0, 100, 60_000 })
        {
            clock.Milliseconds += milliseconds;
            loop.Step();
        }

        // The gap of a minute shows in RealTime but not in DeltaTime: the frame after it gets the
        // same 0.02 as the very first one, which has no predecessor to measure from.
        Assert.Equal(["0.02 at 0.0", "0.10 at 0.1", "paused at 0.1", "resumed at 60.1", "0.02 at 60.1"], diary.Lines);
    }

    private void Run(string tool, string arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(tool, arguments) { Environment = { ["DISPLAY"] = screen.Display } })!;
        process.WaitForExit();
    }

    private sealed class HandClock : TimeProvider
    {
        public long Milliseconds { get; set; }

        /// <summary>
        /// A frequency of 1000 makes one timestamp unit a millisecond.
        /// </summary>
        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => Milliseconds;
    }

    /// <summary>
    /// Updates and pause changes go into one list, so their order is checked too.
    /// </summary>
    private sealed class Diary : Component
    {
        public List<string> Lines { get; } = [];

        protected override void OnUpdate() => Lines.Add($"{Clock.DeltaTime:0.00} at {Clock.RealTime:0.0}");

        protected override void OnPauseChanged(bool paused) => Lines.Add($"{(paused ? "paused" : "resumed")} at {Clock.RealTime:0.0}");
    }
}
