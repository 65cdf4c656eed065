namespace Tidecall.Game.UI;

/// <summary>A row of dots. Every dot has a marker and all stand at one place, so that a single one seems to slide along the row.</summary>
public sealed class GalleryPaginationController : Component
{
    private readonly List<GalleryPaginationDotController> dots = [];

    public UiRect DotsContainer { get; init; } = null!;

    public GalleryPaginationDotController DotTemplate { get; init; } = null!;

    public void Setup(int numberOfElements)
    {
        for (var i = 0; i < numberOfElements; i++)
            dots.Add(DotTemplate.Copy(DotsContainer));
        Layout.Rebuild(DotsContainer);
    }

    public void UpdatePagination(float normalizedPosition)
    {
        if (dots.Count == 0)
            return;

        var (first, last) = (dots[0].ContainerTransform.Position, dots[^1].ContainerTransform.Position);
        foreach (var dot in dots)
            dot.DotTransform.Position = Vector3.Lerp(first, last, Math.Clamp(normalizedPosition, 0, 1));
    }

    public void ResetView()
    {
        dots.ForEach(dot => dot.Object.Destroy());
        dots.Clear();
    }
}

public sealed class GalleryPaginationDotController : Component
{
    /// <summary>The moving marker.</summary>
    public UiRect DotTransform { get; init; } = null!;

    /// <summary>The dot's fixed slot.</summary>
    public UiRect ContainerTransform => (UiRect)DotTransform.Parent!;
}
