namespace Tidecall.Battle;

/// <summary>Rows of three, the ranged ones first. A row fills from the left, so a lone enemy is not in the middle.</summary>
public sealed class EnemyLayouter : ITeamLayouter
{
    private const int Columns = 3;

    [ExposedObject] public double SpreadX { get; init; } = 5;
    [ExposedObject] public double SpreadY { get; init; } = 3;
    [ExposedObject] public double Distance { get; init; } = 3;

    public void Layout(BattleContext battleContext, Team team)
    {
        var isRanged = team.Entities.ToLookup(entity => entity.SlotType == SlotType.Ranged);
        Entity[][] rows = [.. isRanged[true].Chunk(Columns), .. isRanged[false].Chunk(Columns)];
        for (var row = 0; row < rows.Length; row++)
        {
            var y = Distance + (row + (rows.Length - 1) * -0.5) * SpreadY;
            for (var column = 0; column < rows[row].Length; column++)
                rows[row][column].Position = new Vector2d((column + (Columns - 1) * -0.5) * SpreadX, y);
        }
    }
}
