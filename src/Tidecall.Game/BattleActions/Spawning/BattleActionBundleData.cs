namespace Tidecall.Game.BattleActions;

/// <summary>A visual action, at the address by which skills name it.</summary>
public sealed class BattleActionBundleData : Asset
{
    public BattleActionGraph Graph { get; init; } = null!;
}
