/*
 * Runs one coin through flight, floating and the pull to its boat, one stage per frame in
 * OnUpdate. The coin adds itself to the boat's list when its delay is over, then rests until
 * Magnetized is set. Catch ends the trip through the callback, and Initialize resets the stages so
 * the same coin can be thrown again.
 */
namespace Tidecall.Game.World;

/// <summary>Flies up, falls onto the water, floats a moment and waits for its boat to draw it in.</summary>
public sealed class Coin : Component
{
    public const float WaterLevel = 0.2f;

    private const float CatchDistance = 2;

    private Vector3 velocity;
    private Boat magnetDestination = null!;
    private Action<Coin>? callback;
    private bool touchedWater;
    private float waterDelay, magnetT;

    /// <summary>From the boat to the point that it is pulled to.</summary>
    public Vector3 MagnetOffset { get; init; }

    public Animator Animator { get; init; } = null!;

    public float Gravity { get; init; } = 40;

    public float CurrencyAmount { get; private set; }

    /// <summary>Set by the boat when it picks this coin.</summary>
    public bool Magnetized { get; set; }

    /// <summary>Throws it along its own up direction.</summary>
    public void Initialize(
        float currencyAmount, Vector3 origin, float strength, Boat destination, float secondsAfloat, Action<Coin>? caught)
    {
        (CurrencyAmount, magnetDestination, waterDelay, callback) = (currencyAmount, destination, secondsAfloat, caught);
        (Magnetized, magnetT, touchedWater) = (false, 0, false);
        (Object.Position, velocity) = (origin, Object.Up * strength);
        Object.Active = true;
    }

    public bool IsUnder(float posY) => Object.Position.Y < posY;

    /// <summary>
    /// Does not hide the coin itself; that is left to the callback.
    /// </summary>
    public void Catch()
    {
        magnetDestination.PlayGrabbedCoinPS();
        callback?.Invoke(this);
    }

    protected override void OnUpdate()
    {
        if (!touchedWater)
            Fly(Clock.DeltaTime);
        else if (waterDelay > 0)
            Float(Clock.DeltaTime);
        else if (Magnetized)
            BePulled(Clock.DeltaTime);
    }

    private void Fly(float deltaTime)
    {
        velocity.Y -= Gravity * deltaTime;
        Object.Position += velocity * deltaTime;
        // Turns the coin upright bit by bit, by a share of 2 per second, capped at 1 for long
        // frames.
        Object.Rotation = Quaternion.Lerp(Object.Rotation, Quaternion.Identity, MathF.Min(2 * deltaTime, 1));
        if (!IsUnder(WaterLevel))
            return;

        touchedWater = true;
        Animator.Play("CoinOnWater_Drop");
        Object.Position = Object.Position with { Y = WaterLevel };
        // Lists a coin thrown without a delay at once; OnUpdate would pass over Float for it, and
        // the boat would not learn of it.
        Float(0);
    }

    private void Float(float deltaTime)
    {
        // Adds the coin once, since OnUpdate no longer calls Float when the delay has reached 0.
        if ((waterDelay -= deltaTime) <= 0)
            magnetDestination.ListCoinsWantToMagnetize.Add(this);
    }

    private void BePulled(float deltaTime)
    {
        var target = magnetDestination.Object.Position + MagnetOffset;
        // The pull grows with time: at 0.02 seconds a frame the first step covers 0.02 * 2.1 =
        // 4.2% of the way, and after a second 14%.
        magnetT += 5 * deltaTime;
        Object.Position = Vector3.Lerp(Object.Position, target, MathF.Min(deltaTime * (magnetT + 2), 1));
        if (Vector3.Distance(Object.Position, target) <= CatchDistance)
            Catch();
    }
}
