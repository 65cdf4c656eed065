namespace Tidecall.Game.Navigation;

/// <summary>An add-on on a handler's own object that hears of each element the handler makes and ends.</summary>
public abstract class SMHandlerExpansion : Component
{
    public void Subscribe(SMHandler handler)
    {
        handler.OnElementInstantiated += HandleElementInstantiated;
        handler.OnElementWillBeDestroyed += HandleElementWillBeDestroyed;
    }

    public void Unsubscribe(SMHandler handler)
    {
        handler.OnElementInstantiated -= HandleElementInstantiated;
        handler.OnElementWillBeDestroyed -= HandleElementWillBeDestroyed;
    }

    protected abstract void HandleElementInstantiated(SMElement element);

    protected abstract void HandleElementWillBeDestroyed(SMElement element);
}
