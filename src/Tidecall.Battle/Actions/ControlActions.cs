/*
 * Instant actions that copy and calculate values, draw a chance, test for death and publish
 * events. Each does its work in one Run, from the properties marked as inputs to those marked as
 * outputs.
 */
using System.Globalization;

namespace Tidecall.Battle;

public enum MathOperationType { Add, Subtract, Multiply, Divide }

public sealed class SetParameter : InstantAction
{
    [InputValue] public ParameterValue Input { get; set; }
    [OutputValue] public ParameterValue Output { get; set; }

    protected override void Run() => Output = Input;
}

/// <summary>Calculates in doubles; the result has the type of the first input.</summary>
public sealed class Calculate : InstantAction
{
    [InputValue] public MathOperationType Operation { get; set; }
    [InputValue] public ParameterValue InputA { get; set; }
    [InputValue] public ParameterValue InputB { get; set; }
    [OutputValue] public ParameterValue OutParam { get; set; }

    protected override void Run()
    {
        var a = ToDouble(InputA);
        var b = ToDouble(InputB);
        // Doubles raise no error on division by zero: 1 / 0 gives infinity and 0 / 0 gives NaN,
        // and that goes on to ChangeType.
        double? result = Operation switch
        {
            MathOperationType.Add => a + b,
            MathOperationType.Subtract => a - b,
            MathOperationType.Multiply => a * b,
            MathOperationType.Divide => a / b,
            _ => null,
        };
        // With an int 7 divided by 2, ChangeType gets 3.5 to turn into an int. An unknown
        // operation leaves OutParam as it was.
        if (result is not null)
            OutParam = ParameterValue.Of(result.Value).ChangeType(InputA.Type ?? typeof(double));
    }

    // Nothing counts as 0, and what is no number raises an error.
    private static double ToDouble(ParameterValue input) =>
        input.ChangeType(typeof(double)).Is(out double number) ? number : Convert.ToDouble(input.ToObject(), CultureInfo.InvariantCulture);
}

public sealed class GetRandomBool : InstantAction
{
    [InputValue] public double TrueProb { get; set; }
    [OutputValue] public bool OutParam { get; set; }

    /// <summary>
    /// One number is drawn whatever TrueProb is, so the chance has no effect on which numbers later
    /// rolls get.
    /// </summary>
    protected override void Run() => OutParam = TrueProb >= Context.Random.NextDouble();
}

public sealed class IsEntityDead : InstantAction
{
    [InputValue] public Entity? Entity { get; set; }
    [OutputValue] public bool Condition { get; set; }

    /// <summary>
    /// A missing entity counts as dead.
    /// </summary>
    protected override void Run() => Condition = Entity is null || Entity.IsDead;
}

public sealed class SendEvent : InstantAction
{
    [ExposedObject] public EventBase? EventInstance { get; init; }

    protected override void Run()
    {
        if (EventInstance is null)
            return;

        // The parameters go into a copy, so the configured event stays a clean template for later
        // runs.
        var message = Context.Pool.Copy(EventInstance);
        message.EvaluateParameters(ParameterSet);
        Context.MessageHub.PublishMessage(message);
    }
}
