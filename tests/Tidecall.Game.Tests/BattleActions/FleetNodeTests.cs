/*
 * Plays a short camera graph in a started game at sea, then asks extractor nodes for the parts of
 * the player's boat. BattleActionManager runs the graph with the boat as source, while the test
 * advances time by hand to catch the blend halfway. The query nodes join the same builder
 * afterwards, but they are processed directly and not by a run.
 */
using Tidecall.Game.BattleActions;
using Tidecall.Game.World;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.BattleActions;

public sealed class FleetNodeTests
{
    [Fact]
    public void A_graph_takes_the_cameras_and_finds_the_parts_of_a_boat()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        var (cameras, boat) = (game.Service<CameraManager>(), game.Service<Player>().BoatPlayer);
        var graph = new GraphBuilder<BattleActionGraph>(new BattleActionGraph { Name = "cameras" });
        var (fight, offset) = (new VirtualCameraProviderNode { Camera = CameraManager.Cameras.Fighting }, new SetCameraOffsetNode());
        graph.Chain(
            new SetVirtualCameraNode { Camera = CameraManager.Cameras.QuickBattle },
            new CameraBlendNode { ToCamera = CameraManager.Cameras.Fighting, Duration = 0.5f },
            offset);
        // The value node is no step of the chain; it reaches the offset step only through this
        // connection.
        graph.Connect(fight, "Value", offset, "SceneObject");
        offset.OffsetToSet = new Vector3(1, 2, 3);

        var run = game.Service<BattleActionManager>().StartGraph(graph.Build(), new SceneActionContext { Source = boat.Object });
        game.Run(0.25f);
        Assert.Same(cameras.BlendCamera, cameras.CurrentVirtualCamera);
        // 0.25 s of a 0.5 s blend is half the way, hence the factor 0.5; the tolerance of one unit
        // leaves room for frame steps.
        var halfway = Vector3.Lerp(cameras.QuickBattleCamera.State.Position, cameras.FishingCamera.State.Position, 0.5f);
        Assert.InRange(Vector3.Distance(halfway, cameras.MainCamera.Object.Position), 0, 1);
        game.Finish(run);
        Assert.Equal(offset.OffsetToSet, cameras.FishingCamera.Body!.Offset);
        // The fighting camera is expected as current only after two more frames, not at the moment
        // the run ends.
        game.Frames(2);
        Assert.Same(cameras.FishingCamera, cameras.CurrentVirtualCamera);

        (ValueNode<SceneObject?> Node, SceneObject Expected)[] parts =
        [
            (new CameraProviderNode(), cameras.MainCamera.Object),
            (new BoatExtractorNode { SceneObject = boat.Object }, boat.RideRoot!),
            (new CharacterBloomExtractorNode { SceneObject = boat.Object }, boat.CharacterBloom),
            (new PlayerPointerExtractorNode { SceneObject = boat.Object }, boat.PlayerPointer),
        ];
        foreach (var (node, expected) in parts)
        {
            graph.Add(node).Process(null);
            Assert.Same(expected, node.Value);
        }

        var spine = graph.Add(new HumanSkeletonBoneGetterNode { SceneObject = boat.CharacterRoot });
        spine.Process(null);
        Assert.Equal("Spine01", spine.Value.Name);
        Assert.Empty(game.Problems);
    }
}
