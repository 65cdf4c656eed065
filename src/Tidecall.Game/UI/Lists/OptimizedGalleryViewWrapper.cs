namespace Tidecall.Game.UI;

/// <summary>Binds models to a carousel with page dots.</summary>
public class OptimizedGalleryViewWrapper<TModel, TView> : OptimizedScrollViewWrapper<TModel, TView>
    where TView : OptimizedScrollRectElement<TModel>
{
    public GalleryPaginationController PaginationController { get; init; } = null!;

    public SnappableOptimizedScrollRect SnappableOptimizedScrollRect => (SnappableOptimizedScrollRect)OptimizedScrollRect;

    public int SelectedElementIndex => SnappableOptimizedScrollRect.SelectedElementIndex;

    public TView? SelectedElement => GetViewAtIndex(SelectedElementIndex);

    public override async Task SetupScrollView(List<TModel> argModels, bool forceReinitialization, params TView[] argEntryTemplateVariants)
    {
        await base.SetupScrollView(argModels, forceReinitialization, argEntryTemplateVariants);
        RemoveDots();
        PaginationController.Setup(Models.Count);
        PaginationController.UpdatePagination(OptimizedScrollRect.NormalizedPosition);
        OptimizedScrollRect.OnNormalizedPositionChanged += PaginationController.UpdatePagination;
    }

    public override void ResetView()
    {
        base.ResetView();
        RemoveDots();
    }

    private void RemoveDots()
    {
        PaginationController.ResetView();
        OptimizedScrollRect.OnNormalizedPositionChanged -= PaginationController.UpdatePagination;
    }
}
