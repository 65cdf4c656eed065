namespace Tidecall.Core.Attic;

/// <summary>Grows beyond its limit while demand is high and shrinks back as items return.</summary>
public sealed class FixedSizePool<T>(IFactory<T> factory, IDisposer<T> disposer, int limit, int amount = 0)
    : FactoryPool<T>(factory, amount)
{
    public override void ReleaseInstance(T instance)
    {
        if (Count <= limit)
        {
            base.ReleaseInstance(instance);
            return;
        }

        AllocatedItems.Remove(instance);
        disposer.Dispose(instance);
    }
}
