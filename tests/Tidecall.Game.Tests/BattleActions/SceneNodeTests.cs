/*
 * Checks nodes that act on or look into scene objects: shader and material setters, animator and
 * rotation steps, and queries for parts, bones and bounds. Setters go through the local Run
 * helper, which plays them as a chain and requires an empty problem list. Queries are processed
 * directly, because their failures are part of what is expected. Both large tests are tables of
 * cases, so a new node kind mostly needs one more row.
 */
using Tidecall.Content;
using Tidecall.Game.BattleActions;

namespace Tidecall.Game.Tests.BattleActions;

public sealed class SceneNodeTests : ActionFixture
{
    [Fact]
    public void Each_setter_writes_its_value_into_the_renderers_own_material_or_the_globals()
    {
        // The flare starts out with the shared material. The setters write into a copy that
        // belongs to the renderer, and the shared one is inspected at the end.
        var (shared, texture, glare) = (new Material(), new Texture(), new Color(3, 2, 1));
        var other = new Material { Queue = 7 };
        var flare = Caster.Add(new Flare { SharedMaterials = [shared] });
        var globals = RenderWorld.Current.Globals;
        // Looks the material up anew on each call, because the first write, and later
        // ChangeMaterialNode, put another object in this slot.
        Material Own() => flare.SharedMaterials[0];
        (FlowNode Node, Func<object?> Read, object Expected)[] cases =
        [
            (new SetShaderBool { ParameterName = "a", Value = true }, () => Own().Values.GetInt("a"), 1),
            (new SetShaderInt { ParameterName = "b", Value = 3 }, () => Own().Values.GetInt("b"), 3),
            (new SetShaderHDRColor { ParameterName = "c", Value = glare }, () => Own().Values.GetColor("c"), glare),
            (new SetShaderVector4 { ParameterName = "d", Value = Vector4.One }, () => Own().Values.GetVector("d"), Vector4.One),
            (new SetShaderTexture { ParameterName = "e", Value = texture }, () => Own().Values.GetTexture("e"), texture),
            (new SetShaderToggle { ParameterName = "f", Value = true }, () => Own().HasKeyword("f"), true),
            (new SetShaderPassEnabled { ParameterName = "g" }, () => Own().IsPassEnabled("g"), false),
            (new SetShaderOverrideTag { ParameterName = "h", Value = "x" }, () => Own().Tags?["h"], "x"),
            (new ChangeShaderNode { Shader = Shaders.Unlit }, () => Own().Shader, Shaders.Unlit),
            (new ChangeMaterialNode { Material = other }, () => (Own().Queue, Own() == other), (7, false)),
            (new SetGlobalShaderBool { ParameterName = "i", Value = true }, () => globals.GetInt("i"), 1),
            (new SetGlobalShaderInt { ParameterName = "j", Value = 3 }, () => globals.GetInt("j"), 3),
            (new SetGlobalShaderFloat { ParameterName = "k", Value = 0.5f }, () => globals.GetFloat("k"), 0.5f),
            (new SetGlobalShaderColor { ParameterName = "l", Value = glare }, () => globals.GetColor("l"), glare),
            (new SetGlobalShaderVector3 { ParameterName = "m", Value = Vector4.One }, () => globals.GetVector("m"), Vector4.One),
            (new SetGlobalShaderTexture { ParameterName = "n", Value = texture }, () => globals.GetTexture("n"), texture),
        ];
        foreach (var (node, read, expected) in cases)
        {
            (node as BaseRenderNode)?.Character = Caster;
            // The read follows at once without advancing the clock, so a setter has to take effect
            // within Play.
            Run(node);
            Assert.Equal(expected, read());
        }

        // Values written to the shared material would appear here: it still has no vectors, no
        // keywords and its first shader.
        Assert.Equal((null, 0, Shaders.Toon), (shared.Values.Vectors, shared.Keywords.Count, shared.Shader));
    }

    [Fact]
    public void Steps_drive_an_animator_and_turn_an_object_only_as_long_as_their_run_lasts()
    {
        // The controller declares the three parameters under the names and types that the steps
        // below write to.
        var animator = Caster.AddAnimator(new ControllerBuilder("Figure").Bool("wet").Integer("mood").Float("sway").State("Idle"));
        Run(new BoolAnimationNode { Character = Caster, ParameterName = "wet", Value = true },
            new IntAnimationNode { Character = Caster, ParameterName = "mood", Value = 2 },
            new FloatAnimationNode { Character = Caster, ParameterName = "sway", Value = 0.5f },
            new SetAnimationSpeedNode { Character = Caster, Speed = 3 },
            new SetRotationNode { SceneObject = Target, Rotation = Rotations.Euler(0, 10, 0) },
            new AnimateRotationNode { SceneObject = Target, Rotation = Rotations.Euler(0, 90, 0), Duration = 1, EaseType = Ease.Linear },
            Mark("turned"));
        // Checked before any time passes: the steps up to the rotation animation take no time.
        Assert.Equal((true, 2, 0.5f, 3f),
            (animator.GetBool("wet"), animator.GetInteger("mood"), animator.GetFloat("sway"), animator.Speed));

        Host.Run(0.5f);
        // Stops the run in the middle of the turn. The second that follows would complete the turn
        // if the animation outlived its run.
        Actions.Manager.StopAllGraphs();
        Host.Run(1);
        // The turn goes evenly from 10 to 90 degrees in 1 s, so half a second gives 10 + 80 / 2 =
        // 50, with 2 degrees of tolerance for frame steps.
        Assert.Equal(50, Target.Euler.Y, 2f);
        // The mark after the interrupted step is never reached.
        Assert.Empty(Seen);
    }

    [Fact]
    public void Queries_find_parts_bones_and_boxes_and_say_what_is_missing()
    {
        var spine = new SceneObject("Spine01") { LocalPosition = Vector3.UnitY };
        // An inactive decoy placed before the real bone: it has a child of the same name and the
        // figure's one renderer. The getter must pass over that child, yet "Asleep" itself is
        // still found by name.
        var asleep = new SceneObject("Asleep") { new Flare { Size = 2 }, new SceneObject("Spine01") };
        asleep.Active = false;
        var figure = Host.Add(new SceneObject("Figure") { asleep, spine, new Animator { Bones = { [HumanBone.Spine] = spine } } });
        (BaseValueNode Node, object? Expected)[] cases =
        [
            (new SubObjectGetterNode(), spine),
            (new SubObjectGetterNode { ObjectName = "Tail" }, "Could not find object."),
            (new HasSubObjectNode { ObjectName = "Asleep" }, true),
            (new SkeletonPositionGetterNode(), Vector3.UnitY),
            (new HumanSkeletonBoneGetterNode(), spine),
            (new HumanSkeletonPositionGetterNode(), Vector3.UnitY),
            (new HumanSkeletonPositionGetterNode { SceneObject = spine }, "Could not find animator on sceneObject."),
            (new SceneObjectBoundsNode { BoundingBoxMode = BoundingBoxMode.OverrideBox }, Vector3.UnitY * 2),
            (new SceneObjectBoundsSizeNode(), new Vector3(4)),
            (new SkinnedMeshSceneObjectExtractor(), "SceneObject or Children don't have a skinned renderer."),
            (new CharacterExtractorNode(), figure),
            (new BoatExtractorNode(), "No boat was found"),
            (new IsBossNode(), false),
            (new HasMaterialNode { Character = figure }, "Character doesn't have a renderer."),
            (new HasAnimationEventNode { Character = figure, EventName = "Strike" }, false),
            (new EngineObjectNode { EngineObject = figure }, figure),
            (new QuaternionToEulerNode { Quaternion = Quaternion.Identity }, Vector3.Zero),
        ];
        foreach (var (node, expected) in cases)
        {
            var graph = Builder();
            // Fills in the figure only where the node has a SceneObject port and the case left it
            // empty, so a case can still name its own object.
            if (graph.Add(node).GetPort("SceneObject") is { } input && input.FieldInfo.GetValue(node) is null)
                input.FieldInfo.SetValue(node, figure);
            var failure = Record.Exception(() => node.Process(new SceneActionContext()));
            // One comparison covers both outcomes: the message if the node threw, otherwise its
            // Value. An unexpected failure thus shows up as a message in place of the value.
            Assert.Equal(expected, failure?.Message ?? graph.Port(node, "Value").FieldInfo.GetValue(node));
        }
    }

    /// <summary>
    /// Leaves the clock alone, so callers see the state right after the start and advance the host
    /// themselves if they need more. Problems that arise later are not checked here.
    /// </summary>
    private void Run(params BaseNode[] steps)
    {
        var graph = Builder();
        graph.Chain(steps);
        Play(graph);
        Assert.Empty(Problems);
    }
}
