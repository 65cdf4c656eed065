/*
 * Feeds a virtual list with views bound to models. Setup registers the templates by type,
 * subscribes to the list's add and remove events and lets it request its first views, which are
 * then populated together and awaited. After that, scrolling takes views from the idle queue of
 * their type, or copies the template when it is empty, and queues them again when they leave.
 * Templates are only read while the list is not initialised, so new ones need a forced setup or a
 * reset first.
 */
namespace Tidecall.Game.UI;

/// <summary>Binds models to a virtual list. Each class of view is a variant, with a template and a pool of its own.</summary>
public class OptimizedScrollViewWrapper<TModel, TView> : Component where TView : OptimizedScrollRectElement<TModel>
{
    [Inject] private IResolver? resolver = null;
    private readonly Dictionary<Type, (TView Template, Queue<TView> Idle)> variants = [];
    private Type? defaultTemplateType;
    private bool populatesOnDemand;

    public OptimizedScrollRect OptimizedScrollRect { get; init; } = null!;

    /// <summary>The caller's own list, which a reset empties.</summary>
    public List<TModel> Models { get; private set; } = [];

    public bool IsInitialized { get; private set; }

    public Task SetupScrollView(List<TModel> argModels, params TView[] argEntryTemplateVariants) =>
        SetupScrollView(argModels, false, argEntryTemplateVariants);

    /// <summary>Unless forced, a list that is set up keeps its length and only fills its views from the new models.</summary>
    public virtual async Task SetupScrollView(List<TModel> argModels, bool forceReinitialization, params TView[] argEntryTemplateVariants)
    {
        if (variants.Count > 0 && (forceReinitialization || !IsInitialized))
        {
            // The reset clears Models, so if the caller passes that same list again, its content
            // is copied first and put back afterwards.
            TModel[] emptied = argModels == Models ? [.. argModels] : [];
            ResetView();
            argModels.AddRange(emptied);
        }

        Models = argModels;
        if (!IsInitialized)
        {
            Array.ForEach(argEntryTemplateVariants, AddVariant);
            OptimizedScrollRect.OnAddItemRequested += Supply;
            OptimizedScrollRect.OnRemoveItemRequested += TakeBack;
            OptimizedScrollRect.Setup(Models.Count, 0);
        }

        // Views supplied during the first Setup were left unpopulated, so that the line below can
        // await them all; from here on Supply populates by itself.
        populatesOnDemand = true;
        var (shown, first) = (OptimizedScrollRect.VisibleElements.ToList(), OptimizedScrollRect.FirstVisibleElementIndex);
        // On a refill without reinitialisation, the new models must still reach the last visible
        // index.
        await Task.WhenAll(shown.Select((rect, i) => rect.Require<TView>().Populate(Models[first + i])));
        // A ResetView during the await has cleared the flag, and the list then stays
        // uninitialised.
        IsInitialized = populatesOnDemand;
    }

    public virtual void ResetView()
    {
        (defaultTemplateType, IsInitialized, populatesOnDemand) = (null, false, false);
        // Hands the shown views back through TakeBack, so the idle queues hold them too when they
        // are destroyed; the handlers must stay subscribed until then.
        OptimizedScrollRect.ResetView();
        foreach (var view in variants.Values.SelectMany(variant => variant.Idle))
            view.Object.Destroy();

        variants.Clear();
        Models.Clear();
        OptimizedScrollRect.OnAddItemRequested -= Supply;
        OptimizedScrollRect.OnRemoveItemRequested -= TakeBack;
    }

    /// <summary>Null while that element is out of view.</summary>
    public TView? GetViewAtIndex(int index)
    {
        // With first index 10 and five views shown, index 12 gives position 2, while 9 gives -1
        // and so null.
        var (shown, position) = (OptimizedScrollRect.VisibleElements, index - OptimizedScrollRect.FirstVisibleElementIndex);
        return position >= 0 && position < shown.Count ? shown[position].Get<TView>() : null;
    }

    /// <summary>
    /// An override must return the exact type of a registered template, or the lookup in Supply
    /// throws.
    /// </summary>
    protected virtual Type GetRequestedElementType(int index) => defaultTemplateType!;

    private void AddVariant(TView template)
    {
        var type = template.GetType();
        defaultTemplateType ??= type;
        if (!variants.TryAdd(type, (template, new Queue<TView>())))
            PlatformLog.Error($"More than one template of the same type '{type.Name}' was passed");
    }

    private UiRect Supply(int index)
    {
        var (template, idle) = variants[GetRequestedElementType(index)];
        if (!idle.TryDequeue(out var view))
        {
            view = template.Copy(OptimizedScrollRect.EntriesContentContainer, resolver);
            view.OnCreation(Models[index]);
        }

        view.Object.Active = true;
        // The list needs its element at once, so a population that is unfinished or failed is not
        // awaited here.
        if (populatesOnDemand && view.Populate(Models[index]) is { IsCompletedSuccessfully: false } population)
            population.Forget();
        return view.UiRect;
    }

    private void TakeBack(UiRect element)
    {
        var view = element.Require<TView>();
        view.Reset();
        element.Active = false;
        variants[view.GetType()].Idle.Enqueue(view);
    }
}
