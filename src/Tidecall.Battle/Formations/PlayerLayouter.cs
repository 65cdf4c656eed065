/*
 * Places fighters in up to two rows, split by whether their slot is ranged. Layout sorts them by
 * archetype, groups them and picks a list of places by group size; PositionOf turns an index in
 * that list into coordinates. A fighter whose archetype isn't in OrderOfArchetypes keeps the
 * position it had.
 */
using static Tidecall.Battle.PlayerLayouter.FormationPosition;

namespace Tidecall.Battle;

/// <summary>A row for the melee and a row for the ranged fighters; tanks get their places first, supporters last.</summary>
public sealed class PlayerLayouter : ITeamLayouter
{
    private static readonly ClassArchetype[] OrderOfArchetypes = [ClassArchetype.Tank, ClassArchetype.Dps, ClassArchetype.Support];

    /// <summary>
    /// Indexed by the size of the group minus one. The order within an entry is the order in which
    /// fighters fill it.
    /// </summary>
    private static readonly FormationPosition[][] MeleePlaces =
        [[Center], [Center, Left], [Center, Left, Right], [Center, Left, Right, CenterSecondary]];

    private static readonly FormationPosition[][] RangedPlaces =
        [[Center], [Center, Right], [Center, Right, Left], [Center, CenterSecondary, Left, Right]];

    public enum FormationPosition { Left, Center, CenterSecondary, Right }

    [ExposedObject] public double SpreadX { get; init; } = 6;
    [ExposedObject] public double RangeSpreadX { get; init; }
    [ExposedObject] public double SpreadY { get; init; } = 6;
    [ExposedObject] public double Distance { get; init; } = -6;
    [ExposedObject] public double CentralSpreadX { get; init; } = 2;
    [ExposedObject] public double RangeCentralSpreadY { get; init; } = 2;

    public void Layout(BattleContext battleContext, Team team)
    {
        // GroupBy keeps the order of first appearance, so the first fighter by archetype decides
        // which row is row 0, the one with the greater y.
        var rows = OrderOfArchetypes
            .SelectMany(archetype => team.Entities.Where(entity => entity.Archetype == archetype))
            .GroupBy(entity => entity.SlotType == SlotType.Ranged)
            .ToList();
        foreach (var (row, group) in rows.Index())
        {
            // With the defaults, two rows stand at y = -3 and -9, a single one at -6.
            var y = Distance - (row - (rows.Count - 1) * 0.5) * SpreadY;
            var table = group.Key ? RangedPlaces : MeleePlaces;
            // A group is never empty, so the index can't be negative; more than four fighters
            // share the last entry.
            var places = table[Math.Min(group.Count(), table.Length) - 1];
            foreach (var (index, entity) in group.Index())
                entity.Position = PositionOf(index, places, y, isRanged: group.Key);
        }
    }

    private Vector2d PositionOf(int index, FormationPosition[] places, double y, bool isRanged)
    {
        var shift = isRanged ? RangeSpreadX : 0;
        if (index >= places.Length)
        {
            // Those beyond a full row stand beside it, left and right in turn.
            var (pair, side) = Math.DivRem(index - places.Length, 2);
            // Left and Right take one spread, so extras start at two: with a spread of 6 and no
            // shift, the fifth stands at -12, the sixth at 12, the seventh at -18.
            return new Vector2d((side == 0 ? -1 : 1) * (pair + 2) * SpreadX + shift, y);
        }

        var place = places[index];
        if (place is Left or Right)
            return new Vector2d((place == Left ? -SpreadX : SpreadX) + shift, y);

        // Two in the centre part evenly, by default to -1 and 1; one alone stays in the middle.
        if (places.Contains(CenterSecondary))
            shift += CentralSpreadX * (place == Center ? -0.5 : 0.5);
        return new Vector2d(shift, isRanged ? y + RangeCentralSpreadY : y);
    }
}
