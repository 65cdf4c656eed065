using Tidecall.Game.Bundles;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Battles;

/// <summary>A screen message about one fighter's bar. Of those that wait for the page only the last word on each matter is kept.</summary>
public abstract record BarArgument(string EntityID) : ISupersedingMessage
{
    public bool Supersedes(object earlier) => earlier is BarArgument other && other.EntityID == EntityID && Replaces(other);

    protected virtual bool Replaces(BarArgument earlier) => earlier.GetType() == GetType();
}

public sealed record ShowHealthBarArgument(
    string EntityID, SceneObject EntityTransform, HealthBarController.UIBarTypeEnum UIBarType, bool ForceShow, bool HasSkillBar)
    : BarArgument(EntityID)
{
    public BarOwner Owner { get; init; }
}

public sealed record HideHealthBarArgument(string EntityID) : BarArgument(EntityID)
{
    protected override bool Replaces(BarArgument earlier) => true;
}

/// <param name="Value">From 0 to 1.</param>
public sealed record UpdateHealthBarArgument(string EntityID, float Value) : BarArgument(EntityID);

/// <param name="Value">From 0 to 1.</param>
public sealed record UpdateSkillBarArgument(string EntityID, float Value) : BarArgument(EntityID);

/// <param name="StatusCRC">The simulation's hash of this one status.</param>
public sealed record ShowStatusEffect(string EntityID, int StatusCRC, BundleEntry StatusIconBundle) : BarArgument(EntityID)
{
    protected override bool Replaces(BarArgument earlier) => false;
}

public sealed record HideStatusEffect(string EntityID, int StatusCRC) : BarArgument(EntityID)
{
    protected override bool Replaces(BarArgument earlier) => earlier is ShowStatusEffect shown && shown.StatusCRC == StatusCRC;
}
