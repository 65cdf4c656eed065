namespace Tidecall.Game.BattleActions;

/// <summary>Which object of the scene stands for an entity of the running battle.</summary>
public interface IBattleEntities
{
    SceneObject? GetEntityForID(string? entityID);
}

/// <summary>The component on an enemy's object.</summary>
public interface IEnemyFigure
{
    bool IsBoss { get; }

    /// <summary>Its model.</summary>
    SceneObject? Enemy { get; }
}

/// <summary>A component that knows its entity's box better than the renderer does.</summary>
public interface IBoundingBoxOverride
{
    Bounds? GetBoundingBoxOverride();
}

/// <summary>The component that hears what becomes of the blows at its fighter.</summary>
public interface IBlowWitness
{
    bool HasJustDodged { get; }
}

/// <summary>Sent to the boating screen when a boss's introduction wants its title shown.</summary>
public sealed record ShowBossIntroTitleArgument : Navigation.IPassingMessage;
