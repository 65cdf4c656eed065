namespace Tidecall.Game.World;

public static class WorldRegistration
{
    /// <summary>
    /// The components of the boating scene that others ask for. They need an <see cref="IVoyage"/> and <see cref="ISeaSounds"/>.
    /// </summary>
    public static void RegisterWorld(this ScopeBuilder builder)
    {
        builder.RegisterInScene<CameraManager>();
        builder.RegisterInScene<Player>();
        builder.RegisterInScene<CoinPoolManager>();
        builder.RegisterInScene<PortalController>();
        builder.RegisterInScene<WorldManager>();
        builder.RegisterInScene<WaterController>();
    }
}
