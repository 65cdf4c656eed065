using System.Globalization;

namespace Tidecall.Battle;

public enum MathOperationType { Add, Subtract, Multiply, Divide }

public sealed class SetParameter : InstantAction
{
    [InputValue] public object? Input { get; set; }
    [OutputValue] public object? Output { get; set; }

    protected override void Run() => Output = Input;
}

/// <summary>Calculates in doubles; the result has the type of the first input.</summary>
public sealed class Calculate : InstantAction
{
    [InputValue] public MathOperationType Operation { get; set; }
    [InputValue] public object? InputA { get; set; }
    [InputValue] public object? InputB { get; set; }
    [OutputValue] public object? OutParam { get; set; }

    protected override void Run()
    {
        var a = Convert.ToDouble(InputA, CultureInfo.InvariantCulture);
        var b = Convert.ToDouble(InputB, CultureInfo.InvariantCulture);
        double? result = Operation switch
        {
            MathOperationType.Add => a + b,
            MathOperationType.Subtract => a - b,
            MathOperationType.Multiply => a * b,
            MathOperationType.Divide => a / b,
            _ => null,
        };
        if (result is not null)
            OutParam = ValueConversion.TryChangeType(result, InputA?.GetType() ?? typeof(double));
    }
}

public sealed class GetRandomBool : InstantAction
{
    [InputValue] public double TrueProb { get; set; }
    [OutputValue] public bool OutParam { get; set; }

    protected override void Run() => OutParam = TrueProb >= Context.Random.NextDouble();
}

public sealed class IsEntityDead : InstantAction
{
    [InputValue] public Entity? Entity { get; set; }
    [OutputValue] public bool Condition { get; set; }

    protected override void Run() => Condition = Entity is null || Entity.IsDead;
}

public sealed class SendEvent : InstantAction
{
    [ExposedObject] public EventBase? EventInstance { get; init; }

    protected override void Run()
    {
        if (EventInstance?.Clone() is not { } message)
            return;

        message.EvaluateParameters(ParameterSet);
        Context.MessageHub.PublishMessage(message);
    }
}
