/*
 * Places a team by a configured grid of entity IDs. MapPositions turns the grid into a map from ID
 * to position, centred on x = 0 and on Distance, and Layout looks up each entity in it.
 */
namespace Tidecall.Battle;

public sealed class GridLayouter : ITeamLayouter
{
    /// <summary>Entity IDs by row and column, the farthest row first. The first row decides the number of columns.</summary>
    [ExposedObject] public string?[]?[] GridDefinition { get; init; } = [];

    [ExposedObject] public double SpreadX { get; init; } = 7;
    [ExposedObject] public double SpreadY { get; init; } = 10;

    /// <summary>How much farther back the inner columns stand.</summary>
    [ExposedObject] public double CentralOffsetY { get; init; } = 5;

    [ExposedObject] public double Distance { get; init; } = 12;

    public void Layout(BattleContext battleContext, Team team)
    {
        var positions = MapPositions();
        foreach (var entity in team.Entities)
        {
            // A missing ID is looked up as an empty text, which MapPositions never stores. On a
            // miss the position is the default value.
            if (!positions.TryGetValue(entity.ID ?? "", out var position))
            {
                battleContext.Logger.LogRelease(LogLevel.Warning,
                    $"Could not layout entity with ID {entity.ID}. Check layout for missing entities!");
            }

            entity.Position = position;
        }
    }

    private Dictionary<string, Vector2d> MapPositions()
    {
        var positions = new Dictionary<string, Vector2d>();
        var rows = GridDefinition.Length;
        var columns = GridDefinition.FirstOrDefault()?.Length ?? 0;
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                // A null row, a short row and a null or empty cell all count as gaps.
                if (GridDefinition[row]?.ElementAtOrDefault(column) is not { Length: > 0 } id)
                    continue;

                // With the default spacing, three rows stand at y = 22, 12 and 2.
                var y = Distance - (row - (rows - 1) * 0.5) * SpreadY;
                var isInner = column > 0 && column < columns - 1;
                // An ID that occurs twice keeps its last place.
                positions[id] = new Vector2d((column - (columns - 1) * 0.5) * SpreadX, isInner ? y + CentralOffsetY : y);
            }
        }

        return positions;
    }
}
