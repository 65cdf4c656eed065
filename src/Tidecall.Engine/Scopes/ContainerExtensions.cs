namespace Tidecall.Engine;

public static class ContainerExtensions
{
    public static T Resolve<T>(this IResolver resolver) => (T)resolver.Resolve(typeof(T));

    /// <summary>Any failure gives null.</summary>
    public static T? TryResolve<T>(this IResolver? resolver) where T : class
    {
        try
        {
            return resolver is not null && resolver.IsRegistered(typeof(T)) ? resolver.Resolve<T>() : null;
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>Injects every component at and below the object, inactive ones too.</summary>
    public static void InjectTree(this IResolver resolver, SceneObject root) =>
        root.ForEachBelow(resolver, static (Component component, IResolver resolver) => resolver.Inject(component), includeInactive: true);

    public static T Inject<T>(this T instance, IResolver resolver) where T : class
    {
        resolver.Inject(instance);
        return instance;
    }

    /// <summary>Injects the whole tree of a scene object or component; anything else by itself.</summary>
    public static T ReturnInject<T>(this IResolver resolver, T instance) where T : class
    {
        if (GetSceneObject(instance) is { } root)
            resolver.InjectTree(root);
        else
            resolver.Inject(instance);
        return instance;
    }

    public static SceneObject? GetSceneObject<T>(T thing) => thing as SceneObject ?? (thing as Component)?.Object;

    /// <summary>A copy that is injected before anything in it is created.</summary>
    public static T InstantiateTemplate<T>(this IResolver resolver, T template, SceneObject? parent = null, bool worldPositionStays = false)
        where T : class, IDestroyable => template.Copy(parent, resolver, worldPositionStays);
}
