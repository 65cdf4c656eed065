/*
 * Value nodes that read facts from scene objects or from the context of the run. SceneQueryNode
 * requires its object, stops with the given message when it is null, and passes it to Read, so
 * subclasses never see null. Nodes for which a missing object is a valid answer, such as
 * IsNullNode, derive from ValueNode directly, as do those that read a list, the context or a fixed
 * object. Bounds, bone and boat nodes share their lookup in a base class and differ only in what
 * they take from the result.
 */
using Tidecall.Game.World;

namespace Tidecall.Game.BattleActions;

/// <summary>Reads something off one object.</summary>
public abstract class SceneQueryNode<T>(string whenMissing = "SceneObject was missing.") : ValueNode<T>
{
    [Input] public SceneObject? SceneObject { get; set; }

    protected sealed override T Compute(SceneActionContext context) => Read(Need(SceneObject, whenMissing));

    protected abstract T Read(SceneObject subject);
}

public enum BoundingBoxMode { SceneObjectBox, OverrideBox }

public abstract class BaseBoundsNode : SceneQueryNode<Vector3>
{
    public BoundingBoxMode BoundingBoxMode { get; init; }

    /// <summary>
    /// In OverrideBox mode a declared box is preferred, and the first renderer's bounds stand in
    /// when none is declared. Null means there is neither, and each caller chooses its own
    /// substitute.
    /// </summary>
    protected Bounds? BoxOf(SceneObject subject)
    {
        var declared =
            BoundingBoxMode == BoundingBoxMode.OverrideBox ? subject.GetBelow<IBoundingBoxOverride>(includeInactive: true) : null;
        return declared?.GetBoundingBoxOverride() ?? subject.GetBelow<Renderer>(includeInactive: true)?.Bounds;
    }
}

/// <summary>A point of the box: (0, 0, 0) is its centre, (0, 1, 0) the middle of its top.</summary>
public sealed class SceneObjectBoundsNode : BaseBoundsNode
{
    [Input, Authored] public Vector3 BoundingBoxCoordinates { get; set; } = Vector3.UnitY;

    /// <summary>
    /// With the centre at (0, 1, 0) and extents (0.5, 1, 0.5), the coordinates (0, 1, 0) give (0,
    /// 2, 0). Coordinates beyond 1 or -1 lie outside the box. Without a box the object's own
    /// position is used.
    /// </summary>
    protected override Vector3 Read(SceneObject subject) =>
        BoxOf(subject) is { } box ? box.Center + BoundingBoxCoordinates * box.Extents : subject.Position;
}

public sealed class SceneObjectBoundsSizeNode : BaseBoundsNode
{
    /// <summary>
    /// Without a box the size is 1 on each axis rather than 0, so effects scaled by it do not
    /// vanish.
    /// </summary>
    protected override Vector3 Read(SceneObject subject) => BoxOf(subject)?.Size ?? Vector3.One;
}

public sealed class SceneObjectPositionGetterNode : SceneQueryNode<Vector3>
{
    protected override Vector3 Read(SceneObject subject) => subject.Position;
}

public sealed class SceneObjectRotationGetterNode : SceneQueryNode<Quaternion>
{
    protected override Quaternion Read(SceneObject subject) => subject.Rotation;
}

public sealed class GetNameNode : SceneQueryNode<string>
{
    protected override string Read(SceneObject subject) => subject.Name;
}

public sealed class IsBossNode : SceneQueryNode<bool>
{
    /// <summary>
    /// The pattern also fails on null, so an object without an enemy figure is simply no boss.
    /// </summary>
    protected override bool Read(SceneObject subject) => subject.GetBelow<IEnemyFigure>() is { IsBoss: true };
}

public sealed class HasSubObjectNode : SceneQueryNode<bool>
{
    [Input, Authored] public string ObjectName { get; set; } = "";

    /// <summary>
    /// Uses the same Find as SubObjectGetterNode, which fails when nothing is found, so it can
    /// serve as the question before that node.
    /// </summary>
    protected override bool Read(SceneObject subject) => subject.Find(ObjectName) is not null;
}

public sealed class SubObjectGetterNode : SceneQueryNode<SceneObject>
{
    public string ObjectName { get; init; } = "Spine01";

    protected override SceneObject Read(SceneObject subject) => Need(subject.Find(ObjectName), "Could not find object.");
}

public sealed class SkeletonPositionGetterNode : SceneQueryNode<Vector3>
{
    public string BoneName { get; init; } = "Spine01";

    protected override Vector3 Read(SceneObject subject) => Need(subject.Find(BoneName), "Could not find bone.").Position;
}

public abstract class BaseHumanBoneNode<T> : SceneQueryNode<T>
{
    public HumanBone Bone { get; init; } = HumanBone.Spine;

    /// <summary>
    /// The animator must sit on the figure itself, not below it. A bone whose object has been
    /// destroyed counts as missing.
    /// </summary>
    protected SceneObject BoneOf(SceneObject figure) =>
        Need(figure.Get<Animator>(), "Could not find animator on sceneObject.").GetBone(Bone) is { IsDestroyed: false } bone
            ? bone
            : throw Error($"{figure.Name} has no {Bone}.");
}

public sealed class HumanSkeletonBoneGetterNode : BaseHumanBoneNode<SceneObject>
{
    protected override SceneObject Read(SceneObject subject) => BoneOf(subject);
}

public sealed class HumanSkeletonPositionGetterNode : BaseHumanBoneNode<Vector3>
{
    protected override Vector3 Read(SceneObject subject) => BoneOf(subject).Position;
}

public sealed class SkinnedMeshSceneObjectExtractor() : SceneQueryNode<SceneObject>("SceneObject was null.")
{
    /// <summary>
    /// Returns the object that carries the renderer, which may be a child of the one given or
    /// inactive.
    /// </summary>
    protected override SceneObject Read(SceneObject subject) =>
        Need(subject.GetBelow<FigureRenderer>(includeInactive: true), "SceneObject or Children don't have a skinned renderer.").Object;
}

/// <summary>
/// The boat must be there, but the part may be null and is then passed on without an error, so
/// users of these nodes have to expect null.
/// </summary>
public abstract class BaseBoatPartNode(Func<Boat, SceneObject?> part) : SceneQueryNode<SceneObject?>("ContainerSceneObject is null.")
{
    protected sealed override SceneObject? Read(SceneObject subject) => part(Need(subject.Get<Boat>(), "No boat was found"));
}

public sealed class BoatExtractorNode() : BaseBoatPartNode(boat => boat.RideRoot);

public sealed class CharacterBloomExtractorNode() : BaseBoatPartNode(boat => boat.CharacterBloom);

public sealed class PlayerPointerExtractorNode() : BaseBoatPartNode(boat => boat.PlayerPointer);

/// <summary>The figure of a boat or an enemy; any other object stands for itself.</summary>
public sealed class CharacterExtractorNode() : SceneQueryNode<SceneObject?>("ContainerSceneObject is null.")
{
    /// <summary>
    /// The boat is asked first, so an object that is both boat and enemy figure yields the
    /// CharacterRoot.
    /// </summary>
    protected override SceneObject? Read(SceneObject subject) =>
        subject.Get<Boat>() is { } boat ? boat.CharacterRoot : subject.Get<IEnemyFigure>() is { } enemy ? enemy.Enemy : subject;
}

public sealed class IsNullNode : ValueNode<bool>
{
    [Input] public SceneObject? SceneObject { get; set; }

    /// <summary>
    /// Skips Need because a missing object is what this node is there to report.
    /// </summary>
    protected override bool Compute(SceneActionContext context) => !SceneObject.Exists();
}

/// <summary>Nobody who is gone has dodged.</summary>
public sealed class HasJustDodgedNode : ValueNode<bool>
{
    [Input] public SceneObject? SceneObject { get; set; }

    /// <summary>
    /// Existence is tested first, so nothing is looked up on an object that is gone. An object
    /// without a witness gives false.
    /// </summary>
    protected override bool Compute(SceneActionContext context) =>
        SceneObject.Exists() && SceneObject.GetBelow<IBlowWitness>() is { HasJustDodged: true };
}

public sealed class SceneObjectListPositionGetterNode : ValueNode<List<Vector3>>
{
    [Input] public IEnumerable<SceneObject?>? SceneObjects { get; set; }

    /// <summary>
    /// The list is built at once, in the order of the input, so later movement does not change it.
    /// One null element fails the whole node; an empty input gives an empty list.
    /// </summary>
    protected override List<Vector3> Compute(SceneActionContext context) =>
        [.. Need(SceneObjects, "SceneObjects was null.").Select(each => Need(each, "SceneObject was missing.").Position)];
}

public sealed class ContextEntitiesNode : ValueNode<IEnumerable<SceneObject?>>
{
    [Input, Authored] public bool IncludeSource { get; set; }

    /// <summary>
    /// The sequence of the context is passed on unfiltered, and its elements may be null.
    /// </summary>
    protected override IEnumerable<SceneObject?> Compute(SceneActionContext context) =>
        IncludeSource ? context.AllEntities : context.Targets;
}

public sealed class ContextSceneObjectProviderNode : ValueNode<SceneObject?>
{
    public enum TargetSceneObjectEnum { Source, Target }

    public TargetSceneObjectEnum TargetSceneObject { get; init; }

    protected override SceneObject? Compute(SceneActionContext context) =>
        TargetSceneObject == TargetSceneObjectEnum.Source ? context.Source : context.Target;
}

/// <summary>A fixed scene object, component or asset.</summary>
public sealed class EngineObjectNode : ValueNode<object?>
{
    public object? EngineObject { get; init; }

    protected override object? Compute(SceneActionContext context) => EngineObject;

    [CustomPortBehavior(nameof(Value))]
    private IEnumerable<PortData> DescribeValue(List<SerializableEdge> edges) =>
    [
        new()
        {
            // The port shows the run-time type of the chosen object, not the declared object type.
            // With nothing chosen the type is null.
            Identifier = "CustomValue", DisplayName = nameof(Value), DisplayType = EngineObject?.GetType(), AcceptMultipleEdges = true,
        },
    ];
}
