using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A region's map with the course across it.</summary>
public sealed class MapProgressionLayout : Component
{
    /// <summary>The travelled part.</summary>
    public PartialLineRenderer? ForegroundLine { get; init; }

    public PartialLineRenderer BackgroundLine { get; init; } = null!;

    /// <summary>Points of the course are anchored positions in here.</summary>
    public UiRect DotsContainer { get; init; } = null!;

    public float Progress { get; private set; }

    /// <summary>The course has been drawn since the progress was last set.</summary>
    public bool Ready => BackgroundLine.DrawnSegments.Count > 0;

    public void SetProgress(float progress)
    {
        Progress = progress;
        ForegroundLine?.VisiblePartFactor = progress;
        ForegroundLine?.Redraw();
        BackgroundLine.VisiblePartFactor = 1;
        BackgroundLine.Redraw();
    }

    /// <summary>Every segment has the same share of the progress, whatever its length.</summary>
    public Vector2 GetPointByProgress(float progress)
    {
        if (!Ready)
            throw new InvalidOperationException("MapProgressionLayout is not ready");

        var segments = BackgroundLine.DrawnSegments;
        var place = segments.Count * progress;
        var index = Math.Clamp((int)place, 0, segments.Count - 1);
        return Vector2.Lerp(segments[index].Start, segments[index].End, Math.Clamp(place - index, 0, 1));
    }
}
