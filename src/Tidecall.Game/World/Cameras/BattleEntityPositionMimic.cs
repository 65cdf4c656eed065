namespace Tidecall.Game.World;

/// <summary>Moves its object to the rearmost boat or to the boss, for cameras to look at.</summary>
public sealed class BattleEntityPositionMimic : Component
{
    [Inject] private readonly Player player = null!;
    [Inject] private readonly IVoyage voyage = null!;

    public enum MimicryModeType { MinZPlayer, Boss }

    /// <summary>What the boat's coordinates are multiplied by; an axis with 0 stays as it is.</summary>
    public Vector3 Mask { get; init; } = Vector3.One;

    public MimicryModeType MimicryMode { get; init; }

    protected override void OnUpdate()
    {
        if (MimicryMode == MimicryModeType.MinZPlayer)
            FollowRearmostBoat();
        else if (voyage.Boss is { IsDestroyed: false } boss)
            Object.Position = boss.Position;
    }

    private void FollowRearmostBoat()
    {
        Vector3? rearmost = null;
        foreach (var boat in player.ListAllBoats)
        {
            if (boat.Object.Active && (rearmost is null || boat.Object.Position.Z < rearmost.Value.Z))
                rearmost = boat.Object.Position;
        }

        if (rearmost is { } place && place != Vector3.Zero)
            Object.Position = Vector3.ConditionalSelect(Vector3.Equals(Mask, Vector3.Zero), Object.Position, Mask * place);
    }
}
