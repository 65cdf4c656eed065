using Tidecall.Game.UI;

namespace Tidecall.Game.World;

/// <summary>
/// Heaves, surges and pitches a boat's body along three curves, the faster the more way the boat makes through the waves.
/// </summary>
public sealed class BoatWaveMotion : ComponentSubscriber,
    IMessageReceiver<Message.Battle.StartedQuickBattleAnimation>,
    IMessageReceiver<Message.Battle.FinishedQuickBattleAnimation>
{
    [Inject] private readonly WorldManager worldManager = null!;

    private Vector3 previousBoatPosition, previousWorldPosition;
    private bool isInQuickBattle;

    public SceneObject MotionRoot { get; init; } = null!;

    public float WaveStrength { get; init; } = 1;

    public Curve PositionYCurve { get; init; } = new();

    public Curve PositionZCurve { get; init; } = new();

    /// <summary>In degrees.</summary>
    public Curve PitchCurve { get; init; } = new();

    public float WaveLength { get; init; } = 1;

    public float WaveAmplitude { get; init; } = 1;

    /// <summary>Where the waves come from, about the upright axis.</summary>
    public float WaveAngle { get; init; }

    public float WaveSpeed { get; init; } = 1;

    public float WaveNoiseStrength { get; init; } = 0.3f;

    /// <summary>Seconds from one mood of the sea to the next.</summary>
    public float WaveNoiseScale { get; init; } = 3;

    /// <summary>How far it is through the present wave, from 0 to 1.</summary>
    public float Phase { get; private set; }

    public void EvaluateWaveTransformation(float waveStrength)
    {
        var (boat, world) = (Object.Position, worldManager.FakePlayerPosition);
        var travel = boat - previousBoatPosition + (world - previousWorldPosition) * (isInQuickBattle ? 0.5f : 1);
        (previousBoatPosition, previousWorldPosition) = (boat, world);

        var heading = Rotations.Euler(0, WaveAngle, 0);
        var way = MathF.Abs(Vector3.Dot(travel, heading.Turn(Vector3.UnitZ))) + Clock.DeltaTime * WaveSpeed;
        var noise = 1 + WaveNoiseStrength * Noise(Clock.Seconds(TimeBase.Scaled) / WaveNoiseScale);
        Phase = (Phase + way % WaveLength / WaveLength / noise) % 1;

        var size = waveStrength * noise * WaveAmplitude;
        MotionRoot.Position += heading.Turn(new Vector3(0, PositionYCurve.Evaluate(Phase), PositionZCurve.Evaluate(Phase))) * size;
        MotionRoot.Rotation = Rotations.AngleAxis(size * PitchCurve.Evaluate(Phase), heading.Turn(Vector3.UnitX)) * MotionRoot.Rotation;
    }

    public MessageAction OnMessageReceived(Message.Battle.StartedQuickBattleAnimation message, bool consumed) => SetQuickBattle(true);

    public MessageAction OnMessageReceived(Message.Battle.FinishedQuickBattleAnimation message, bool consumed) => SetQuickBattle(false);

    protected override void OnUpdate() => (MotionRoot.LocalPosition, MotionRoot.LocalRotation) = (Vector3.Zero, Quaternion.Identity);

    protected override void OnLateUpdate() => EvaluateWaveTransformation(WaveStrength);

    /// <summary>Gradient noise from about -1 to 1, and 0 at every whole number.</summary>
    private static float Noise(double x)
    {
        static float Slope(long cell) => (uint)(cell * (cell * 15731 + 789221) * 2654435761 >> 16 & 0xFFFF) / 32767.5f - 1;

        var (cell, t) = ((long)x, (float)(x % 1));
        return 2 * float.Lerp(Slope(cell) * t, Slope(cell + 1) * (t - 1), t * t * t * (t * (t * 6 - 15) + 10));
    }

    private MessageAction SetQuickBattle(bool isOn)
    {
        isInQuickBattle = isOn;
        return MessageAction.Consumed;
    }
}
