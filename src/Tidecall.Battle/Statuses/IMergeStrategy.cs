namespace Tidecall.Battle;

[RPGEngineObject]
public interface IMergeStrategy : IData
{
    /// <summary>True when the new status is absorbed by the running one.</summary>
    bool OnMerge(Status ownerStatus, Status newStatus, BattleContext context, Entity owner);
}

/// <summary>While the status runs, a new one with its ID is ignored.</summary>
public sealed class NoMerge : IMergeStrategy
{
    public bool OnMerge(Status ownerStatus, Status newStatus, BattleContext context, Entity owner) => true;
}
