/*
 * Exercises single node kinds in tiny graphs: arithmetic, spawning, projectiles, parenting,
 * material changes and waits on animations. Most tests build a script or a graph, start it with
 * Play and step the host clock to moments just before and after an expected change. Value nodes
 * are processed without a run and read through their port's field. The last test checks the build
 * step instead, which refuses graphs with missing inputs or unknown names.
 */
using Tidecall.Content;
using Tidecall.Content.Effects;
using Tidecall.Game.BattleActions;

namespace Tidecall.Game.Tests.BattleActions;

public sealed class NodeTests : ActionFixture
{
    /// <summary>
    /// Integer division truncates toward zero, so -7 / 2 gives -3. Division by zero gives 0, and
    /// int.MinValue / -1, which would overflow in C#, gives int.MinValue back. Input 2 remapped to
    /// 10..20 goes past the end to 30, or stops at 20 when clamped; a source range of no width
    /// gives the lower end, 10.
    /// </summary>
    [Fact]
    public void Sums_that_have_no_answer_give_a_harmless_one()
    {
        (BaseValueNode Node, object Expected)[] cases =
        [
            (new DivIntegers { A = -7, B = 2 }, -3),
            (new DivIntegers { A = 7 }, 0),
            (new DivIntegers { A = int.MinValue, B = -1 }, int.MinValue),
            (new RemapFloats { Input = 2, Range2Min = 10, Range2Max = 20 }, 30f),
            (new RemapFloats { Input = 2, Range2Min = 10, Range2Max = 20, Clamped = true }, 20f),
            (new RemapFloats { Input = 2, Range1Max = 0, Range2Min = 10 }, 10f),
            (new NormalizeVector { A = new(0.000001f, 0, 0) }, Vector3.Zero),
            (new LookAtRotationNode(), Quaternion.Identity),
            (new CombineStrings { B = "x" }, "x"),
            (new SceneObjectBoundsSizeNode { SceneObject = Caster }, Vector3.One),
        ];
        foreach (var (node, expected) in cases)
        {
            var port = Builder().Port(node, "Value");
            node.Process(new SceneActionContext());
            Assert.Equal(expected, port.FieldInfo.GetValue(node));
        }
    }

    [Fact]
    public void Every_kind_of_node_comes_out_of_a_content_file_with_its_ports()
    {
        var graph = Builder();
        // Reflection picks up a new concrete node kind without a change here. CreateInstance needs
        // a public parameterless constructor, so a kind without one fails this test.
        foreach (var kind in typeof(BaseGraphNode).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(BaseGraphNode)) && !type.IsAbstract))
            graph.Add((BaseNode)Activator.CreateInstance(kind)!);

        var read = (BattleActionGraph)ContentFile.Read(ContentFile.Write(graph.Build(), _ => null))!;
        // Compares the port descriptions in order, so a lost, added or reordered port shows up.
        Assert.Equal(PortsOf(graph.Graph), PortsOf(read));
        Assert.Empty(Problems);

        static IEnumerable<string> PortsOf(BaseGraph each) => each.Nodes.SelectMany(node => node.GetAllPorts()).Select(port => $"{port}");
    }

    [Fact]
    public void An_instance_that_is_released_early_and_used_again_is_not_taken_by_the_old_timer()
    {
        var thing = Template();
        Play(script => script.Then(new SpawnAssetNode { AssetToSpawn = thing, WaitForFinish = false }));
        Play(script => script.Then(new SpawnAssetNode { AssetToSpawn = thing }));
        var first = Actions.Spawned;
        // Released by hand before the timers of their first use have run out.
        first.ForEach(instance => instance.Require<BattleActionAsset>().ReleaseAsset());

        Play(script => script.Then(new SpawnAssetNode { AssetToSpawn = thing, DespawnDelay = 0 }));
        Play(script => script.Then(new SpawnAssetNode { AssetToSpawn = thing, DespawnDelay = 0 }));
        Host.Run(2);
        // The pool hands out the same two instances again. With a DespawnDelay of 0 they stay out,
        // so an old timer that still fired within these two seconds would take them away and break
        // the equality.
        Assert.Equal(first, Actions.Spawned);
    }

    [Fact]
    public void A_looping_effect_ends_with_its_cycle_each_time_it_is_spawned()
    {
        // A cycle of 0.5 s plus a particle lifetime of 0.3 s makes 0.8 s. The run is therefore
        // still open at 0.7 s and complete at 0.9 s, although the system loops.
        var smoke = Template(new ParticleSystem { IsLooping = true, Duration = 0.5f, Rate = 20, Lifetime = 0.3f });
        for (var use = 0; use < 2; use++)
        {
            var run = Play(script => script.Then(new SpawnFXNode { FXToSpawn = smoke }));
            Host.Run(0.7f);
            Assert.False(run.IsCompleted);
            Host.Run(0.2f);
            Assert.True(run.IsCompleted);
            // A single inactive child, also after the second round, shows that the instance was
            // reused and not created anew.
            Assert.False(Assert.Single(Actions.Pools.Children).Active);
        }
    }

    [Fact]
    public void A_projectile_follows_its_curve_and_may_linger_until_its_particles_are_gone()
    {
        var shot = Template(new ParticleSystem { IsLooping = true, Duration = 0.4f, Rate = 20, Lifetime = 0.5f });
        for (var use = 0; use < 2; use++)
        {
            Play(script =>
                script.Then(new SpawnProjectileNode { ProjectileToSpawn = shot, TargetPosition = new(0, 0, 64), WaitForFX = true }));
            // Fifteen even steps of 0.025 s. The expected 10 of 64 is 0.15625 of the way, which is
            // what 3t² - 2t³ gives at t = 0.25, so the path is eased and a change of curve or
            // travel time moves this number.
            Host.Run(0.375f, step: 0.025f);
            Assert.Equal(10, Assert.Single(Actions.Spawned).Position.Z, 0.01f);
            Host.Run(1.3f);
            // At 1.675 s the shot has arrived but is still out, because WaitForFX holds it for its
            // particles; one second later it is back in the pool.
            Assert.Equal(64, Assert.Single(Actions.Spawned).Position.Z);
            Host.Run(1);
            Assert.Empty(Actions.Spawned);
        }
    }

    [Fact]
    public void What_takes_no_time_is_at_its_end_at_once()
    {
        // Zero durations and a null curve must neither divide by zero nor need a curve: the end
        // value is set within Play itself.
        Play(script => script
            .Then(new AnimateGlobalShaderValue { ParameterName = "glow", EndValue = 3, Duration = 0, InterpolationCurve = null })
            .Then(new SpawnProjectileNode { ProjectileToSpawn = Template(), TargetPosition = Vector3.One, TravelTime = 0 }));
        Assert.Equal(3, RenderWorld.Current.Globals.GetFloat("glow"));
        Host.Frames();
        // The pooled instance keeps its last position, which proves that it reached the target
        // before it was released.
        Assert.Equal(Vector3.One, Assert.Single(Actions.Pools.Children).Position);
        Assert.Empty(Actions.Spawned);
    }

    [Fact]
    public void An_attached_instance_follows_a_turned_parent_and_returns_to_its_pool_free()
    {
        (Target.Position, Target.Euler) = (new Vector3(5, 0, 0), new Vector3(0, 90, 0));
        var (graph, spawn, attach) =
            (Builder(), new SpawnAssetNode { AssetToSpawn = Template(), WaitForFinish = false }, new SetParent { Parent = Target });
        var place = new SetPositionNode { PositionToSet = Vector3.UnitZ, SetLocal = true };
        graph.Chain(spawn, attach, place);
        graph.Connect(spawn, "Result", attach, "SceneObject");
        graph.Connect(attach, "Result", place, "SceneObject");
        Play(graph);

        // Moves the parent after the graph has placed the instance, so only a lasting attachment
        // can carry it along.
        Target.Position += Vector3.UnitY;
        Host.Frames();
        var instance = Assert.Single(Actions.Spawned);
        // A turn of 90 degrees about Y sends local (0, 0, 1) to world (1, 0, 0). Added to the
        // parent at (5, 1, 0), that gives (6, 1, 0).
        Assert.Equal(0, Vector3.Distance(new Vector3(6, 1, 0), instance.Position), 0.001f);
        Host.Run(1.1f);
        // A constraint left on the instance would make its next user follow the old parent.
        Assert.Null(instance.Get<ParentConstraint>());
    }

    [Fact]
    public void A_material_changes_for_one_renderer_only()
    {
        // Both renderers start with the same material object, so a write into the shared one would
        // show on the Target too.
        var shared = new Material();
        var (mine, other) = (Caster.Add(new Flare { SharedMaterials = [shared] }), Target.Add(new Flare { SharedMaterials = [shared] }));
        Play(script => script
            .Then(new AnimateShaderValue { ParameterName = "wet", EndValue = 4, WaitForFinish = false }, ("Character", Who.Caster.Entity))
            .Then(new SetShaderFloat { MaterialIndex = 1 }, ("Character", Who.Caster.Entity)));

        Host.Run(0.5f);
        // Half a second takes the value from 0 to 2 of 4. The animation runs on a component of the
        // Caster and goes on although the step did not wait for it.
        Assert.Equal(2, mine.SharedMaterials[0].Values.GetFloat("wet"), 0.01f);
        Assert.Equal(0, other.SharedMaterials[0].Values.GetFloat("wet"));
        Assert.Contains("Character doesn't have a material of index 1.", Problems);
        Host.Run(0.6f);
        // The helper component removes itself once the value has arrived.
        Assert.Null(Caster.Get<ValueAnimator>());
    }

    [Fact]
    public void A_graph_waits_for_an_event_of_a_move_and_for_its_end()
    {
        // The clip lasts 1 s with its event at 0.4 s. The checks at 0.35, 0.9 and 1.1 s therefore
        // fall before the event, between event and end, and after the end.
        var swing = new ClipBuilder("Swing", 1).Event(0.4f, "Strike");
        Caster.AddAnimator(new ControllerBuilder("Figure").State("Idle").Triggered(swing, then: "Idle"));
        Play(script => script.Play(Who.Caster, "Swing")
            .Then(new WaitForAnimEventNode { Value = "Strike" }, ("Character", Who.Caster.Entity)).Then(Mark("struck"))
            .Then(new WaitForAnimStateExit { Value = "Swing" }, ("Character", Who.Caster.Entity)).Then(Mark("rested")));

        Host.Run(0.35f);
        Assert.Empty(Seen);
        Host.Run(0.55f);
        Assert.Equal(["struck"], Seen);
        Host.Run(0.2f);
        Assert.Equal(["struck", "rested"], Seen);
    }

    [Fact]
    public void The_build_refuses_what_dangles()
    {
        var fighter = new SceneObject("Fighter");
        fighter.AddAnimator(new ControllerBuilder("Figure").Triggered(new ClipBuilder("Swing", 1)));
        (Action<ActionScript> Write, string Fault)[] cases =
        [
            (script => script.Then(new SetScaleNode()), "nothing feeds SetScaleNode.SceneObject"),
            (script => script.Then(new SpawnAssetNode()), "nothing feeds SpawnAssetNode.AssetToSpawn"),
            (script => script.Show(Template(), Who.Caster.Water), "has no particles"),
            (script => script.Then(new MarkHitNode()), "only an attack"),
            (script => script.Play(Who.Caster, "Swing").Play(Who.Caster, "Swig"), "nobody has the move Swig"),
            (script => script.Note(Who.Caster.Muzzle, out _), "has no Muzzle"),
            (script => script.Sound("thud").Sound("thug"), "no sound 'thug'"),
        ];
        foreach (var (write, fault) in cases)
        {
            // Writing the script and verifying its names both happen inside the lambda, so a
            // refusal from either counts. The known names "Swing" and "thud" come first in their
            // cases, which shows that the check objects to the misspelt ones and not to moves or
            // sounds as such.
            var refusal = Assert.Throws<InvalidOperationException>(
                () => GraphCheck.VerifyNames(ActionScript.Write("graph", write), [fighter], track => track == "thud"));
            Assert.Contains(fault, refusal.Message);
        }
    }
}
