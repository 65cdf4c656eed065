/*
 * Checks single widgets one by one: gauges, animation waits, drag rotation, toggles, a line
 * renderer, safe area fitting, tap feedback and a tag that follows a world object. Each test
 * builds its own small scene in a host, acts on it through input or method calls, lets simulated
 * time pass and compares the outcome. TestHost serves for bare components, while InterfaceHost is
 * used where a screen is shown or pressed. The tests share no state apart from what the platform
 * keeps, and PhaseLog is the one helper, recording the phases that a toggle button starts.
 */
using Tidecall.Content;
using Tidecall.Content.UI;
using Tidecall.Game.Attic;
using Tidecall.Game.UI;
using Tidecall.Game.World;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Game.Tests.UI;

public sealed class WidgetTests
{
    /// <summary>
    /// Grouped changes merge, so after the delay the bar goes straight to the latest target, 0.6.
    /// Ungrouped ones are played one after the other: the bar has reached 0.5 and still has 0.6 to
    /// come.
    /// </summary>
    [Theory]
    [InlineData(true, false, 0.6f, false)]
    [InlineData(false, false, 0.5f, true)]
    [InlineData(true, true, 0.6f, false)]
    public void AGaugeFollowsItsTargetsAfterADelay(bool groups, bool instantUp, float afterOneStep, bool isStillAnimating)
    {
        using var host = new TestHost();
        var slider = new Slider();
        var bar = new SliderValueAnimator { Slider = slider, Settings = new() { GroupChanges = groups, InstantUp = instantUp } };
        var text = new TextValueAnimator { ValueText = new Label() };
        var group = new ValueAnimatorsGroup { Animators = [bar, text] };
        host.Add(new UiRect("Bar") { slider, bar, text, text.ValueText, group });
        group.Init();

        // The first value after Init is shown at once, without a delay. The maximum of 100 given
        // here stays in force for the later calls that leave it out.
        group.SetValue(30, 100);
        Assert.Equal((0.3f, false), (slider.Value, group.IsAnimating()));
        group.SetValue(50);
        host.Run(0.1f);
        group.SetValue(60);
        host.Frames();
        // Still within the delay, so the bar stands at the old 0.3 unless rises are set to be
        // instant.
        Assert.Equal(instantUp ? 0.6f : 0.3f, slider.Value, 0.001f);
        host.Run(0.33f);
        Assert.Equal(afterOneStep, slider.Value, 0.04f);
        Assert.Equal(isStillAnimating, group.IsAnimating());

        group.SetValue(12.5f);
        // The text does not wait for the bar. 12.5 is shown as 13, where .NET's default rounding
        // to even would give 12.
        Assert.Equal("13/100", text.ValueText.Text);
        group.Reset();
        Assert.False(group.IsAnimating());
    }

    /// <summary>
    /// The attack lasts 1 second and strikes at 0.4. Switching the figure off at 0.2 ends either
    /// wait there, and names that the animator does not know end it at once, so no caller hangs.
    /// </summary>
    [Theory]
    [InlineData("state", 1)]
    [InlineData("event", 0.4f)]
    [InlineData("state, switched off", 0.2f)]
    [InlineData("event, switched off", 0.2f)]
    [InlineData("unknown state", 0)]
    [InlineData("unknown event", 0)]
    [InlineData("state not current", 0)]
    public void AWaitForAnAnimationAlwaysEnds(string wait, float seconds)
    {
        using var host = new TestHost();
        var figure = new SceneObject("Figure") { new AnimationEventForwarder() };
        var animator = figure.AddAnimator(new ControllerBuilder("Figure").State("Idle").State("Asleep")
            .Triggered(new ClipBuilder("Attack", 1).Event(0.4f, "Strike"), then: "Idle"));
        host.Add(figure);
        using var listener = new AnimationListener();
        listener.Init(animator, figure.Require<AnimationEventForwarder>(), default);

        animator.SetTrigger("Attack");
        var start = Clock.Time;
        // The part before the comma picks the wait; the ending "off" is looked at further down.
        // With exitIfNotCurrent false, the wait lasts through an attack that was triggered but may
        // not have been entered yet. Asleep exists but is not playing, so with true the wait is
        // over immediately.
        var waiting = wait.Split(',')[0] switch
        {
            "state" => listener.StateListener.WaitForExit("Attack", exitIfNotCurrent: false),
            "event" => listener.EventListener.WaitForEvent("Strike"),
            "unknown state" => listener.StateListener.WaitForExit("Dance", exitIfNotCurrent: false),
            "unknown event" => listener.EventListener.WaitForEvent("Sneeze"),
            _ => listener.StateListener.WaitForExit("Asleep", exitIfNotCurrent: true),
        };
        if (wait.EndsWith("off"))
        {
            host.Run(0.2f);
            figure.Active = false;
        }

        host.Finish(waiting, seconds: 2);
        Assert.Equal(seconds, Clock.Time - start, 0.05f);
    }

    /// <summary>
    /// Whole turns are taken off or added: -730 + 3 * 360 = 350. The maximum itself is not wrapped
    /// to 0, and a maximum of 0 yields 0 instead of a division by zero.
    /// </summary>
    [Theory]
    [InlineData(370, 360, 10)]
    [InlineData(-730, 360, 350)]
    [InlineData(360, 360, 360)]
    [InlineData(50, 0, 0)]
    public void AnInertiaValueWraps(float input, float max, float expected)
    {
        var inertia = new InertiaInputProcessor(0, 4) { Wrap = true, MaxValue = max };
        inertia.GiveInput(input);
        // A tick of no length comes first, as a speed worked out by dividing by it would spoil the
        // value checked at the end.
        inertia.Tick(0);
        inertia.Tick(0.1f);
        Assert.Equal(expected, inertia.Value);
    }

    [Fact]
    public void AFlickSpinsOnAndAHeldFingerDoesNot()
    {
        using var host = new InterfaceHost();
        var (screen, figure) = (Screen("Spin"), host.Add(new SceneObject("Figure")));
        var reader = screen.Panel().Add(new DragInputReader { UseRelativePositions = true });
        var rotation = screen.Add(new DraggableRotationController { DragRotationInput = reader });
        host.Show(screen);
        rotation.Setup(figure);

        host.Press(new Vector2(800, 900));
        // The first 50 just begin the drag. The 540 from 750 to 210 turn the figure by 90, whereas
        // all 590 would give about 98.
        host.MovePointer(new Vector2(750, 900));
        host.MovePointer(new Vector2(210, 900));
        // Holding still before the release uses up the speed, so the figure stays at 90
        // afterwards.
        host.Frames(5);
        host.Release();
        host.Run(1);
        Assert.Equal(90, figure.Euler.Y, 0.1f);

        // Back to the starting angle, so that the same distance can be dragged again, this time
        // with the pointer still moving at the release.
        rotation.SetInitialRotation();
        host.Drag(new Vector2(800, 900), new Vector2(260, 900));
        var letGoAt = figure.Euler.Y;
        host.Run(1);
        Assert.InRange(figure.Euler.Y - letGoAt, 30, 90);
    }

    [Fact]
    public void TheKnobOfASwitchIsOnTheSideOfItsValueHoweverThatWasSet()
    {
        using var host = new InterfaceHost();
        var screen = Screen("Switch");
        var toggle = screen.Toggle(At(100, 100, 136, 72));
        var knob = toggle.Object.Require<SwitchToggle>().Handle;
        host.Show(screen);
        // The order counts, as each change starts from the value that the one before left: on,
        // then off without notice, then on while the object is inactive.
        Action[] changes =
        [
            () => host.Tap(toggle),
            () => toggle.SetSilently(false),
            () =>
            {
                toggle.Object.Active = false;
                toggle.IsOn = true;
                toggle.Object.Active = true;
            },
        ];
        foreach (var (change, side) in changes.Zip([32f, -32, 32]))
        {
            change();
            host.Run(0.5f);
            Assert.Equal(side, knob.AnchoredPosition.X, 0.01f);
        }
    }

    /// <summary>
    /// The switch takes a hold of somewhere between 0.3 and 0.7 seconds. Let go earlier, the
    /// activation winds back through Deactivation, and a press without any hold does not start it.
    /// </summary>
    [Theory]
    [InlineData(0.7f, true, "DeactivatedPress Activation ActivatedRelease")]
    [InlineData(0.3f, false, "DeactivatedPress Activation Deactivation DeactivatedRelease")]
    [InlineData(0, false, "DeactivatedPress DeactivatedRelease")]
    public void ALongPressToggleBuildsUpAndWindsBack(float held, bool endsOn, string phases)
    {
        using var host = new InterfaceHost();
        var screen = Screen("Toggle");
        var rect = screen.Panel(At(100, 100, 200, 200));
        var content = rect.Area("Content");
        var button = rect.Add(new ListenableAnimatedToggleButton { SupportsLongPress = true });
        var log = rect.Add(new PhaseLog { Button = button });
        rect.Add(new ShrinkAnimatedToggleButtonListenerComponent { Button = button });
        host.Show(screen);

        host.Press(button);
        host.Run(held);
        host.Release();
        // The content is already smaller when the button is let go, even after a hold of no
        // length, and has to return to exactly 1 below.
        Assert.True(content.LocalScale.X < 1);
        host.Run(1);
        Assert.Equal((endsOn, phases, 1), (button.IsToggleOn, string.Join(' ', log.Started), content.LocalScale.X));
    }

    /// <summary>
    /// Five points make four segments, and bevels add a quad at each of the three corners: 4 + 3 =
    /// 7. Miters reshape the segments' own ends instead. Half of five points covers two whole ones,
    /// hence a single segment, and a negative part draws nothing. In pairs, the fifth point has no
    /// partner, and nothing is joined.
    /// </summary>
    [Theory]
    [InlineData(1, false, JoinType.Bevel, 4, 7)]
    [InlineData(1, false, JoinType.Miter, 4, 4)]
    [InlineData(0.5f, false, JoinType.Bevel, 1, 1)]
    [InlineData(-1, false, JoinType.Bevel, 0, 0)]
    [InlineData(1, true, JoinType.Bevel, 2, 2)]
    public void ALineDrawsItsFirstPart(float part, bool inPairs, JoinType joins, int segments, int quads)
    {
        using var host = new TestHost();
        var line = new UiRect("Line") { Pivot = Vector2.Zero }.Add(new PartialLineRenderer
        {
            Points = [new(0, 0), new(100, 0), new(100, 100), new(200, 100), new(200, 0)],
            LineThickness = 10, VisiblePartFactor = part, LineList = inPairs, LineJoins = joins,
        });
        // Called by hand, since the line is not added to the host.
        line.RefreshMesh();

        Assert.Equal((segments, quads), (line.DrawnSegments.Count, line.Mesh.QuadCount));
        if (joins == JoinType.Miter)
            Assert.Equal([new(95, 5), new(105, -5)], line.Mesh.Vertices[2..4].ToArray().Select(corner => Vector2.Round(corner.Position)));
    }

    [Fact]
    public void ASafeAreaInsetIsAddedOnceHoweverOftenItIsFitted()
    {
        using var host = new TestHost();
        var panel = new UiRect("Panel");
        panel.Add(new SafeAreaFitter { Panel = panel, ChangeType = SafeAreaFitter.FitType.Size });
        host.Add(panel);
        // Each new width makes the panel fit itself again while the inset of 60 stays the same.
        // Were the inset added to the last result, the height would grow from round to round.
        foreach (var width in new[] { 1080, 1200, 1300 })
        {
            (Device.Current.ScreenSize, Device.Current.SafeArea) = (new Vector2(width, 2400), new Rect(0, 60, width, 2340));
            host.Frames();
            Assert.Equal(148, panel.Size.Y, 0.01f);
        }
    }

    [Fact]
    public void OnlyATapThatStaysInPlaceShowsFeedback()
    {
        using var host = new TestHost();
        var ripple = new UiRect().Add(new TapFeedbackItem());
        var root = host.Add(new SceneObject("Taps") { new TapFeedback { TapFeedbackItemTemplate = ripple } });
        host.Drag(new Vector2(100, 100), new Vector2(100, 300));
        Assert.Empty(root.Children);

        host.Tap(new Vector2(300, 400));
        host.Run(1.1f);
        // The used item stays as an inactive child, and the next tap has to wake it up instead of
        // adding a second one.
        Assert.False(Assert.Single(root.Children).Active);
        host.Tap(new Vector2(50, 60));
        Assert.Equal((true, new Vector3(50, 60, 0)), (Assert.Single(root.Children).Active, root.Children[0].Position));
    }

    [Fact]
    public void ASpriteAndAnAnimatorFollowAFallingValue()
    {
        using var host = new TestHost();
        var bar = new SpriteSliderValueAnimator { Slider = new SpriteRenderer { Size = new Vector2(4, 1) } };
        var root = new SceneObject("Bar") { bar, bar.Slider };
        var flash = root.Add(new AnimatorValueAnimator
        {
            Animator = root.AddAnimator(new ControllerBuilder("Bar")
                .Float("Value").Float("ValueDelta").Bool("PositiveEffect").Bool("NegativeEffect")
                .State("Default").State(new ClipBuilder("Hurt", 0.3f), then: "Default")
                .OnTrigger("ValueChanged", "Hurt", 0, When.Set("NegativeEffect"))),
        });
        var group = root.Add(new ValueAnimatorsGroup { Animators = [bar, flash] });
        host.Add(root);

        // The second round starts from a shrunken sprite.
        for (var round = 0; round < 2; round++)
        {
            group.Init();
            // The first value also sets the maximum, so 80 fills the sprite's width of 4. The 20
            // that follows is a quarter of it and leaves a width of 1. In the second round the
            // full width has to be 4 again, not the 1 left over from the first.
            group.SetValue(80);
            host.Frames(2);
            Assert.Equal((4, false), (bar.Slider.Size.X, group.IsAnimating()));
            group.SetValue(20);
            host.Frames(2);
            Assert.True(flash.IsAnimating());
            // Long enough for the bar's delay and movement as well as the 0.3 seconds of the Hurt
            // clip, all of which the group waits for.
            host.Run(0.6f);
            Assert.Equal((new Vector2(1, 1), false), (bar.Slider.Size, group.IsAnimating()));
            group.Reset();
        }
    }

    [Fact]
    public void AFollowerStaysOverItsTargetAndGrowsWithTheDistance()
    {
        // Made before the host, because the host's builder registers it for the components that
        // need it.
        var cameras = new CameraManager { MainCamera = new Camera() };
        using var host = new InterfaceHost(builder => builder.RegisterInstance(cameras));
        host.Add(new SceneObject("Camera") { cameras.MainCamera });
        host.Add(new SceneObject("Cameras") { cameras }.Hidden());
        var fish = host.Add(new SceneObject("Fish") { LocalPosition = new Vector3(0, -1, 17.5f) });
        var tag = new UiRect("Tag");
        var follower = tag.Add(new WorldToUiFollower { Container = tag, Offset = Vector3.UnitY, AutoScale = true });
        host.Show(tag);

        follower.SetTarget(fish);
        host.Frames();
        Assert.Equal(1, tag.LocalScale.X, 0.001f);
        // Comes on top of Offset and does not replace it: (0, -1, 17.5) + (0, 1, 0) + (2, 1, 30) =
        // (2, 1, 47.5), the point used in the last check.
        follower.OverrideOffset(new Vector3(2, 1, 30));
        host.Frames();
        Assert.Equal(1.2f, tag.LocalScale.X, 0.001f);
        Assert.Equal(0, Vector2.Distance(cameras.MainCamera.WorldToScreen(new(2, 1, 47.5f)).AsVector2(), tag.WorldRect.Center), 0.01f);
    }

    private sealed class PhaseLog : AnimatedToggleButtonListenerComponent
    {
        public List<TogglePhase> Started { get; } = [];

        public override void OnAnimationStarted(TogglePhase phase) => Started.Add(phase);
    }
}
