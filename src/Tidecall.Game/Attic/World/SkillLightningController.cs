/*
 * `SetPositions` lays out the joints, then shows as many segments as the targets need. Joint 0 is
 * the fork, from which the first two targets branch; joint 5 is the centre, from which the third
 * and fourth do. Each branch has two joints, one halfway and one at its target.
 */
namespace Tidecall.Game.Attic;

/// <summary>Lays a bolt that forks to up to four targets. Its joints keep their own heights.</summary>
public sealed class SkillLightningController : Component
{
    /// <summary>The bolt's five visible segments.</summary>
    public SceneObject[] Submeshes { get; init; } = [];

    /// <summary>Its ten joints.</summary>
    public SceneObject[] Bones { get; init; } = [];

    public void SetPositions(Vector3[] positions)
    {
        var count = positions.Length;
        if (count is < 1 or > 4)
        {
            PlatformLog.Error("0 targets for lightning", this);
            return;
        }

        // For targets at x = 0 and x = 4 the fork is at 2 and the halfway joints at 1 and 3.
        var fork = count > 1 ? (positions[0] + positions[1]) / 2 : positions[0];
        var center = positions.Aggregate(Vector3.Add) / count;
        Place(0, fork);
        if (count > 2)
            Place(5, center);

        ReadOnlySpan<int> firstBones = [1, 3, 6, 8];
        for (var i = 0; i < count; i++)
        {
            Place(firstBones[i], (positions[i] + (i < 2 ? fork : center)) / 2);
            Place(firstBones[i] + 1, positions[i]);
        }

        var shown = count switch { 3 => 4, 4 => Submeshes.Length, _ => count };
        for (var i = 0; i < Submeshes.Length; i++)
            Submeshes[i].Active = i < shown;
    }

    private void Place(int bone, Vector3 point) => Bones[bone].Position = point with { Y = Bones[bone].Position.Y };
}
