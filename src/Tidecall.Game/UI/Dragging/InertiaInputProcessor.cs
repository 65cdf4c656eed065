namespace Tidecall.Game.UI;

/// <summary>A value that follows its input, and coasts on at the speed of the last few frames when the input ends.</summary>
public sealed class InertiaInputProcessor(float initialValue, int inputBufferSize)
{
    private const float FramesPerSecond = 60;

    private readonly float[] inputBuffer = new float[Math.Max(1, inputBufferSize)];
    private readonly float initialValue = initialValue;
    private float speed;
    private float? input;
    private int bufferIndex;
    private bool ongoingInput;

    public float Value { get; private set; } = initialValue;

    /// <summary>The speed that is lost in a sixtieth of a second.</summary>
    public float Deceleration { get; set; }

    public float MinValue { get; set; }

    public float MaxValue { get; set; }

    /// <summary>Beyond one end of the range the value comes back at the other; else it stops there.</summary>
    public bool Wrap { get; set; }

    /// <summary>This frame's change; 0 while a finger rests.</summary>
    public void GiveInput(float inputValue) => input = inputValue;

    public void Tick(float deltaTime)
    {
        if (deltaTime <= 0)
            return;

        if (input is { } change)
            Follow(change, deltaTime);
        else
            Coast(deltaTime);
        input = null;
    }

    public void Reset() => (speed, ongoingInput, input, Value) = (0, false, null, initialValue);

    private void Follow(float change, float deltaTime)
    {
        if (!ongoingInput)
            Array.Fill(inputBuffer, change / deltaTime);
        ongoingInput = true;
        inputBuffer[bufferIndex] = change / deltaTime;
        bufferIndex = (bufferIndex + 1) % inputBuffer.Length;
        Move(change);
    }

    private void Coast(float deltaTime)
    {
        if (ongoingInput)
            (ongoingInput, speed) = (false, inputBuffer.Average());
        Move(speed * deltaTime);
        speed = MathF.CopySign(Math.Max(Math.Abs(speed) - Deceleration * FramesPerSecond * deltaTime, 0), speed);
    }

    private void Move(float change)
    {
        var (value, range) = (Value + change, MaxValue - MinValue);
        if (Wrap && range > 0 && value > MaxValue)
            value -= range * MathF.Ceiling((value - MaxValue) / range);
        else if (Wrap && range > 0 && value < MinValue)
            value += range * MathF.Ceiling((MinValue - value) / range);
        Value = Math.Max(Math.Min(value, MaxValue), MinValue);
    }
}
