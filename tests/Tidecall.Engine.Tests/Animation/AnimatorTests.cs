/*
 * Tests an animator with two layers that drives a Lamp and a child called Hand. The constructor
 * builds controller and object tree, sends them through ContentFile and copies the result, so each
 * test runs on data that has been stored and read. Pass moves time on in frames of a quarter
 * second; clips write the lamp's Power and Color, and their events call its Hear, whose list shows
 * what fired and in which order.
 */
namespace Tidecall.Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly Animator animator;
    private readonly Lamp lamp;

    public AnimatorTests()
    {
        // A null channel leaves its axis or colour part alone: this clip touches only the height
        // and y turn of the hand and the alpha of the lamp.
        var swing = new AnimationClip
        {
            Length = 1,
            Tracks =
            [
                new() { Path = "Hand", Property = "LocalPosition", Mode = TrackMode.Add, Channels = [null, Curve.Constant(2)] },
                new() { Path = "Hand", Property = "LocalRotation", Channels = [null, Curve.Linear((0, 0), (1, 360))] },
                new() { Component = nameof(Lamp), Property = "Color", Channels = [null, null, null, Curve.Constant(0.5f)] },
            ],
        };
        var controller = new AnimatorController
        {
            Parameters = [new() { Name = "Attack", Type = AnimatorParameterType.Trigger }, new() { Name = "Arms" }],
            Layers =
            [
                new()
                {
                    // Idle is listed first and is the state the layer starts in. The transition
                    // without From can be taken from Idle, while the one from Attack waits until
                    // its clip has played once.
                    States =
                    [
                        new() { Name = "Idle", Clip = Lamp.Clip("Idle", 0, 4, loop: true) },
                        new() { Name = "Attack", Clip = Lamp.Clip("Attack", 10, 10, false, (0, "start"), (0.4f, "hit"), (1, "end")) },
                        new() { Name = "Hide", Clip = Lamp.Clip("Hide", 7, 7, false, (0.5f, "off"), (0.5f, "late")),
                            Behaviours = [new Greet()] },
                        new() { Name = "Beat", Clip = Lamp.Clip("Beat", 0, 0, true, (0.5f, "beat")) },
                    ],
                    Transitions =
                    [
                        new() { To = "Attack", Duration = 0.5f, Conditions = [new() { Parameter = "Attack" }] },
                        new() { From = "Attack", To = "Idle", ExitTime = 1 },
                    ],
                },
                new()
                {
                    Name = "Arms",
                    States = [new() { Name = "Rest" }, new() { Name = "Swing", Clip = swing }],
                    Transitions =
                        [new() { To = "Swing", Conditions = [new() { Parameter = "Arms", Test = AnimatorTest.Greater, Value = 1 }] }],
                },
            ],
        };
        var arm = new SceneObject("Arm") { new SceneObject("Hand") { LocalPosition = Vector3.One } };
        var template = new SceneObject { new Lamp(), new Animator { Controller = controller }, arm };
        // Animator and lamp are both taken from the copy; the template's own lamp is never driven.
        animator = ((SceneObject)ContentFile.Read(ContentFile.Write(template))).Copy().Require<Animator>();
        lamp = animator.Object.Require<Lamp>();
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_trigger_fades_into_its_state_which_fires_its_events_and_returns()
    {
        animator.SetTrigger("Attack");
        Pass(0.25f);
        // Half of the fade of 0.5 seconds is over. Idle is still at its start with power 0 and
        // Attack gives 10, so the mix is 5.
        Assert.Equal((true, true, 5),
            (animator.GetCurrentState().IsName("Idle"), animator.GetNextState().IsName("Base Layer.Attack"), lamp.Power));
        Pass(0.5f);
        Assert.Equal((false, 0.5f, 10), (animator.IsInTransition(), animator.GetCurrentState().NormalizedTime, lamp.Power));
        // Four frames: Attack reaches its end in the second, where Idle begins at 0, and the two
        // left take Idle to 0.5, which is a power of 4 * 0.5 = 2.
        Pass(1);
        Assert.Equal(["start", "hit", "end"], lamp.Heard);
        Assert.Equal((true, 2), (animator.GetCurrentState().IsName("Idle"), lamp.Power));
    }

    [Fact]
    public void Loops_count_on_fire_every_time_and_allocate_nothing()
    {
        // The first frame shows a state at its start without moving it on, so the 2.25 seconds
        // that follow are the whole normalized time.
        Pass(0.25f);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Pass(2.25f);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        // Normalized time keeps counting past 1, while the clip is read at the fraction: 4 * 0.25
        // = 1.
        Assert.Equal((2.25f, 1), (animator.GetCurrentState().NormalizedTime, lamp.Power));

        animator.Speed = 8;
        animator.Play("Beat");
        // The first of the two frames holds the start; the second moves on by 0.25 * 8 = 2 loops
        // and so passes the event twice.
        Pass(0.5f);
        Assert.Equal(["beat", "beat"], lamp.Heard);
    }

    [Fact]
    public void A_played_time_holds_for_its_frame_and_speed_0_freezes_it()
    {
        animator.Play("Idle", 0, 0.5f);
        Pass(0.25f);
        Assert.Equal(2, lamp.Power);
        animator.Speed = 0;
        Pass(1);
        Assert.Equal(2, lamp.Power);
    }

    [Fact]
    public void An_event_may_switch_the_object_off_and_it_comes_back_in_its_entry_state()
    {
        animator.Play("Hide");
        Pass(2);
        // Both events of the clip are due at 0.5, but the first switches the object off, so "late"
        // must not be heard.
        Assert.Equal(["entered", "off"], lamp.Heard);
        animator.Object.Active = true;
        // No frame runs in between: switching the object on is enough to enter Idle and to apply
        // its first value.
        Assert.Equal((true, 0), (animator.GetCurrentState().IsName("Idle"), lamp.Power));
    }

    [Fact]
    public void A_layer_drives_only_its_channels_and_gives_them_back()
    {
        var hand = animator.Object.Find("Hand")!;
        animator.SetFloat("Arms", 2);
        Pass(0.25f);
        // Sets red, green and blue from outside while the layer drives alpha; the next frame must
        // leave them as they are.
        lamp.Color = Color.Blue.WithAlpha(lamp.Color.A);
        Pass(0.25f);
        // The track adds its 2 to the hand's own height of 1. A quarter of the 360 degrees makes
        // the 90 below.
        Assert.Equal((new Vector3(1, 3, 1), Color.Blue.WithAlpha(0.5f)), (hand.LocalPosition, lamp.Color));
        Assert.Equal(90, hand.LocalEuler.Y, 0.01f);

        animator.Play("Rest", 1);
        // Rest has no clip, so position, rotation and alpha go back at once to what they were
        // before the layer took them.
        Assert.Equal((Vector3.One, Color.Blue, Quaternion.Identity), (hand.LocalPosition, lamp.Color, hand.LocalRotation));
    }

    [Fact]
    public void Unknown_names_warn_and_change_nothing()
    {
        animator.SetTrigger("Dance");
        // Play looks in the first layer unless told otherwise, and Swing is in the second, so this
        // gives the second warning.
        animator.Play("Swing");
        Assert.Equal(2, host.Log.Count(line => line.Kind == LogKind.Warning));
        Assert.Equal((true, false), (animator.HasState("Swing"), animator.HasState(0, Animator.Hash("Swing"))));
        Assert.Equal((true, false), (animator.HasEvent("Hear", "hit"), animator.HasEvent("Hear", null)));
    }

    /// <summary>
    /// Frames last a quarter second, so an expected value holds only for times that are multiples
    /// of it.
    /// </summary>
    private void Pass(float seconds) => host.Run(seconds, 0.25f);

    private sealed class Greet : StateBehaviour
    {
        public override void OnStateEntered(Animator animator) => animator.Object.Require<Lamp>().Hear("entered");
    }
}
