/*
 * Waits out the lifetime and then destroys its object; the wait carries the destroy token, so an
 * earlier destruction cancels it.
 */
namespace Tidecall.Game.World;

public sealed class SelfDestruct : Component
{
    /// <summary>Seconds from its start; with 0 it stays.</summary>
    public float Lifetime { get; init; } = 4;

    protected override void OnStarted()
    {
        if (Lifetime != 0)
            DestroyLater().Forget();
    }

    private async Task DestroyLater()
    {
        await Wait.Seconds(Lifetime, DestroyToken);
        Object.Destroy();
    }
}
