/*
 * Runs probes in a test host and compares the order of their callbacks, written as one string,
 * with what each change to a scene should cause. Each row of Changes holds an action with two
 * expected strings, and Callbacks_follow_each_change plays it against a fresh parent and child.
 * The other tests cover callbacks that switch objects off or throw, and what remains of a
 * destroyed branch. Probe.Take empties the shared list, so each assertion sees just the calls
 * since the last one.
 */
namespace Tidecall.Engine.Tests;

public sealed class ComponentLifeTests : IDisposable
{
    private readonly TestHost host = new();

    /// <summary>What is done to a running parent "a" with child "b"; the calls inside it; the calls of the next frame.</summary>
    public static TheoryData<string, Action<SceneObject, SceneObject>, string, string> Changes => new()
    {
        { "nothing", (_, _) => { }, "", "a.update b.update a.late b.late" },
        { "parent off", (a, _) => a.Active = false, "a.disabled b.disabled", "" },
        { "off and on", (a, _) =>
            (a.Active, a.Active) = (false, true), "a.disabled b.disabled a.enabled b.enabled", "a.update b.update a.late b.late" },
        { "component off", (a, _) => a.Require<Probe>().Enabled = false, "a.disabled", "b.update b.late" },
        { "destroy twice", (_, b) => { b.Destroy(); b.Destroy(); }, "", "a.update a.late b.disabled b.destroyed" },
        { "destroy now", (a, _) => a.DestroyNow(), "a.disabled a.destroyed b.disabled b.destroyed", "" },
        { "under an inactive parent", (_, b) =>
            b.SetParent(Scenes.Active.Add(new SceneObject { Active = false })), "b.disabled", "a.update a.late" },
        { "a copy", (a, _) => Probe.On("c").Copy(a), "c.created c.enabled", "c.started a.update b.update c.update a.late b.late c.late" },
        { "never active", (a, _) =>
            new SceneObject { new Probe() }.With("Active", false).Copy(a).Destroy(), "", "a.update b.update a.late b.late" },
    };

    public void Dispose() => host.Dispose();

    [Theory]
    [MemberData(nameof(Changes), DisableDiscoveryEnumeration = true)]
    public void Callbacks_follow_each_change(string what, Action<SceneObject, SceneObject> change, string atOnce, string nextFrame)
    {
        var a = host.Add(Probe.On("a", Probe.On("b")));
        // Taking the calls here and after the first frame removes the start-up callbacks, so the
        // row's strings hold only what the change causes.
        Assert.Equal("a.created b.created a.enabled b.enabled", Probe.Take());
        host.Frames();
        Assert.Equal("a.started b.started a.update b.update a.late b.late", Probe.Take());

        change(a, a.Children[0]);
        // The case name stands on both sides so that a failed comparison shows which row it came
        // from.
        Assert.Equal((what, atOnce), (what, Probe.Take()));
        host.Frames();
        Assert.Equal((what, nextFrame), (what, Probe.Take()));
    }

    [Fact]
    public void What_a_callback_switches_off_gets_no_further_callback()
    {
        var a = Probe.On("a", Probe.On("b"));
        // Then is set before host.Add, so it already runs in "created". The object is inactive
        // from there on, which holds back its own "enabled" and also the child's "created".
        a.Require<Probe>().Then = (probe, _) => probe.Object.Active = false;
        host.Add(a);
        host.Frames();
        Assert.Equal("a.created", Probe.Take());
    }

    [Fact]
    public void A_destroyed_object_is_missing_at_once()
    {
        var a = host.Add(new SceneObject("a") { Probe.On("b", Probe.On("c")) });
        // The reference must be fetched before the parent is destroyed, since the search walks the
        // living children.
        var c = a.Find("c")!;
        a.Children[0].Destroy();

        Assert.False(c.Exists());
        Assert.Empty(a.Children);
        // No frame has run since Destroy, so the disabled and destroyed callbacks may still be
        // due, yet the search misses b and c even with inactive objects included.
        Assert.Null(Scenes.Find<Probe>(includeInactive: true));
        Assert.Throws<ObjectDisposedException>(() => c.Add(new SceneObject()));
    }

    [Fact]
    public void A_failing_callback_is_logged_and_the_frame_goes_on()
    {
        var a = host.Add(Probe.On("a", Probe.On("b")));
        // Probe records a call before it invokes Then, so "a.update" is in the list although the
        // assertion throws there. The update of b and the late update of a itself must still
        // follow.
        a.Require<Probe>().Then = (_, callback) => Assert.NotEqual("update", callback);
        host.Frames();
        Assert.EndsWith("a.update b.update a.late b.late", Probe.Take());
        Assert.Equal(LogKind.Exception, Assert.Single(host.Problems).Kind);
    }
}
