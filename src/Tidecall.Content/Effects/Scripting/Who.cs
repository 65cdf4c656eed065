using Tidecall.Content.Models;
using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

/// <summary>A boat or an enemy as a graph finds it, and the places on it.</summary>
public sealed record Who(Value Entity)
{
    private const string Subject = nameof(SceneObjectPositionGetterNode.SceneObject);

    public static Who Caster { get; } = InContext(ContextSceneObjectProviderNode.TargetSceneObjectEnum.Source);

    /// <summary>The first, if there are several.</summary>
    public static Who Target { get; } = InContext(ContextSceneObjectProviderNode.TargetSceneObjectEnum.Target);

    public static Value Targets { get; } = Value.Of(() => new ContextEntitiesNode());

    public Value IsGone => Value.Of(() => new IsNullNode(), (Subject, Entity));
    public Value HasJustDodged => Value.Of(() => new HasJustDodgedNode(), (Subject, Entity));
    public Value Figure => Value.Of(() => new CharacterExtractorNode(), (Subject, Entity));
    public Value Spine => Part(Attachment.Spine);

    /// <summary>Where it floats.</summary>
    public Value Water => PlaceOf(Entity) * new Vector3(1, 0, 1);

    public Value Middle => PlaceOf(Spine);
    public Value Muzzle => PlaceOf(Part(Attachment.Muzzle));
    public Value Overhead => PlaceOf(Part(Attachment.Overhead));

    /// <summary>Before its body as the camera sees it, where the figure doesn't hide an effect.</summary>
    public Value Front => Middle + ToFront;

    /// <summary>
    /// The way from its middle to a place near <see cref="Front"/>, so that many blows don't land on one spot and faces stay free.
    /// </summary>
    public Value ToSomewhere => ToFront
        + Size * Value.Of(() => new MakeVector3Node(), ("X", Value.Between(-0.26f, 0.26f)), ("Y", Value.Between(-0.2f, -0.06f)));

    /// <summary>The scale for an effect that surrounds it: 1 for a sailor or a monster, more for a boss.</summary>
    public Value Bulk => Value.Of(() => new MakeVector3Node(), ("X", Growth), ("Y", Growth), ("Z", Growth));

    private Value ToFront => Size * new Vector3(0, 0.12f, -0.45f) + new Vector3(0, 0.25f, -0.5f);

    private Value Size => Value.Of(() => new SceneObjectBoundsSizeNode(), (Subject, Figure));

    private Value Growth => Value.Of(
        () => new RemapFloats { Clamped = true, Range1Min = 3.5f, Range1Max = 9, Range2Min = 1, Range2Max = 2 },
        (nameof(RemapFloats.Input), Value.Of(() => new DotVectors { B = Vector3.UnitY }, ("A", Size))));

    public static Value PlaceOf(Value thing) => Value.Of(() => new SceneObjectPositionGetterNode(), (Subject, thing));

    public Value Part(string name) => Value.Of(() => new SubObjectGetterNode { ObjectName = name }, (Subject, Figure));

    private static Who InContext(ContextSceneObjectProviderNode.TargetSceneObjectEnum role) =>
        new(Value.Of(() => new ContextSceneObjectProviderNode { TargetSceneObject = role }));
}
