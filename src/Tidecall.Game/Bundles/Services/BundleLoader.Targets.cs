/*
 * Adds one or two targets to the base loader, which are handed to the callbacks and by default
 * disabled during a load. The base class calls CallPreloadAction before each new load and
 * CallPostloadAction only for an asset that has arrived, so after a failed load a target stays
 * disabled. The setters only store what the next of these calls will use, and return the loader
 * for chaining.
 */
namespace Tidecall.Game.Bundles;

/// <summary>A loader with a target, usually an image, that by default is disabled until an asset has arrived.</summary>
public sealed class BundleLoader<T, TObj1>(IBundleService<T> bundleService, TObj1 obj1) : BundleLoader<T>(bundleService) where T : Asset
{
    /// <summary>
    /// A null action with AppendDefault false leaves the target untouched.
    /// </summary>
    private (Action<TObj1>? Action, bool AppendDefault) preload = (null, true);
    private (Action<T, TObj1>? Action, bool AppendDefault) postload = (null, true);

    public BundleLoader<T, TObj1> SetPreloadCallback(Action<TObj1>? action, bool appendDefault = true)
    {
        preload = (action, appendDefault);
        return this;
    }

    public BundleLoader<T, TObj1> SetPostloadCallback(Action<T, TObj1>? action, bool appendDefault = true)
    {
        postload = (action, appendDefault);
        return this;
    }

    protected override void CallPreloadAction()
    {
        base.CallPreloadAction();
        // The default comes before the callback, so a callback can overrule it, for example by
        // enabling the target again to show a placeholder.
        if (preload.AppendDefault)
            SetEnabled(obj1, false);
        preload.Action?.Invoke(obj1);
    }

    protected override void CallPostloadAction(T asset)
    {
        base.CallPostloadAction(asset);
        if (postload.AppendDefault)
            SetEnabled(obj1, true);
        postload.Action?.Invoke(asset, obj1);
    }
}

/// <summary>The same with two targets.</summary>
public sealed class BundleLoader<T, TObj1, TObj2>(IBundleService<T> bundleService, TObj1 obj1, TObj2 obj2) : BundleLoader<T>(bundleService)
    where T : Asset
{
    /// <summary>
    /// One flag covers both targets. To treat them differently, switch the default off and set them
    /// in the callback.
    /// </summary>
    private (Action<TObj1, TObj2>? Action, bool AppendDefault) preload = (null, true);
    private (Action<T, TObj1, TObj2>? Action, bool AppendDefault) postload = (null, true);

    public BundleLoader<T, TObj1, TObj2> SetPreloadCallback(Action<TObj1, TObj2>? action, bool appendDefault = true)
    {
        preload = (action, appendDefault);
        return this;
    }

    public BundleLoader<T, TObj1, TObj2> SetPostloadCallback(Action<T, TObj1, TObj2>? action, bool appendDefault = true)
    {
        postload = (action, appendDefault);
        return this;
    }

    protected override void CallPreloadAction()
    {
        base.CallPreloadAction();
        if (preload.AppendDefault)
            SetBothEnabled(false);
        preload.Action?.Invoke(obj1, obj2);
    }

    protected override void CallPostloadAction(T asset)
    {
        base.CallPostloadAction(asset);
        if (postload.AppendDefault)
            SetBothEnabled(true);
        postload.Action?.Invoke(asset, obj1, obj2);
    }

    /// <summary>
    /// SetEnabled skips a null target but fails an assertion for one that is no Component; such
    /// targets need appendDefault false.
    /// </summary>
    private void SetBothEnabled(bool enabled)
    {
        SetEnabled(obj1, enabled);
        SetEnabled(obj2, enabled);
    }
}
