/*
 * Answers the coin message with a burst from a pool. Explosion takes each coin out, tilts and
 * throws it, and registers it with the WorldManager as a movable object. When the coin is caught,
 * Callback returns it to the pool and ends that registration, so the two have to stay paired.
 */
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.World;

public sealed class CoinPoolSettings : Asset
{
    public Coin Template { get; init; } = null!;

    /// <summary>How many coins are made up front.</summary>
    public int PoolSize { get; init; }
}

/// <summary>Throws a burst of coins in front of the player's boat.</summary>
public sealed class CoinPoolManager : ComponentSubscriber, IMessageReceiver<Message.Battle.ShowCoinsAnimation>
{
    private const int MostPooledCoins = 100;

    // By then most coins of a burst are aboard.
    private const double BurstTime = 2.5;

    [Inject] private readonly IResolver di = null!;
    [Inject] private readonly SettingsLoader settingsLoader = null!;
    [Inject] private readonly WorldManager worldManager = null!;
    [Inject] private readonly ISeaSounds sounds = null!;

    private QueuePool<Coin> pool = null!;
    private double burstEnd;

    /// <summary>
    /// Goes by the clock, not by the coins: true for 2.5 seconds after the latest burst, even if
    /// some are still afloat.
    /// </summary>
    public bool AreCoinsFlying => Clock.Seconds(TimeBase.Scaled) < burstEnd;

    public MessageAction OnMessageReceived(Message.Battle.ShowCoinsAnimation message, bool consumed)
    {
        var boat = worldManager.Player.BoatPlayer;
        // Starts 2 above the boat and 10 along Z. The angle ranges of 40 tilt each coin by up to
        // 20 degrees either way.
        Explosion(boat.Object.Position + new Vector3(0, 2, 10), Rng.Range(20, 30), 40, 40, 10, 15, boat, 0.25f, 0.5f);
        return MessageAction.Ignored;
    }

    public void Explosion(
        Vector3 origin, int numCoins, float angleRangeX, float angleRangeZ, float minExplosionStrength, float maxExplosionStrength,
        Boat magnetDestination, float minWaterDelay, float maxWaterDelay)
    {
        sounds.OnCoinsThrown();
        burstEnd = Clock.Seconds(TimeBase.Scaled) + BurstTime;
        for (var i = 0; i < numCoins; i++)
        {
            var coin = pool.GetItem();
            var (waterDelay, strength) = (Rng.Range(minWaterDelay, maxWaterDelay), Rng.Range(minExplosionStrength, maxExplosionStrength));
            // Has to be set before Initialize, which takes the direction of the throw from the
            // coin's up axis.
            coin.Object.Euler = new Vector3((Rng.Value - 0.5f) * angleRangeX, 0, (Rng.Value - 0.5f) * angleRangeZ);
            // The amount is 0, so these coins carry no currency.
            coin.Initialize(0, origin, strength, magnetDestination, waterDelay, Callback);
            worldManager.RegisterMovableObject(coin.Object);
        }
    }

    public void Callback(Coin coin)
    {
        pool.FreeItem(coin);
        worldManager.UnregisterMovableObject(coin.Object);
    }

    protected override void OnCreated()
    {
        // Without settings there is no template to copy, so creation stops here.
        var settings = settingsLoader.GetSettings<CoinPoolSettings>() ?? throw new MissingContentException(nameof(CoinPoolSettings));
        Coin Mint() => di.InstantiateTemplate(settings.Template, Object);
        // Mint makes the coins, and the callbacks switch them on and off as they leave and return,
        // so pooled coins get no updates.
        pool = new QueuePool<Coin>(Mint, settings.PoolSize, MostPooledCoins).SetCallbacks(
            freeItem: coin => coin.Object.Active = false,
            activateItem: coin => coin.Object.Active = true,
            disposeItem: coin => coin.Object.Destroy());
    }
}
