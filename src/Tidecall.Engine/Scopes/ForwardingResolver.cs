namespace Tidecall.Engine;

/// <summary>
/// Asks whichever scope is current. What it injects gets this resolver and not that scope's, and so may keep it beyond the scope's end.
/// </summary>
public sealed class ForwardingResolver(Func<IResolver> current) : IResolver
{
    public object Resolve(Type type) => type == typeof(IResolver) ? this : current().Resolve(type);

    public bool IsRegistered(Type type) => current().IsRegistered(type);

    public void Inject(object target) => Injector.Inject(target, this);
}
