namespace Tidecall.Battle;

/// <summary>An engine object whose inputs and outputs are bound to parameters by its JSON.</summary>
public abstract class ParameterizedBase
{
    // Copies share the bindings, which never change after reading.
    private ParameterWrapper[] parameters = [];
    private ParameterWrapper[] outputs = [];

    [ExposedObject("ID")]
    public string? ID { get; init; }

    public IReadOnlyList<ParameterWrapper> Parameters => parameters;
    public IReadOnlyList<ParameterWrapper> Outputs => outputs;

    public virtual void EvaluateParameters(ParameterSet set)
    {
        foreach (var input in parameters)
            input.ReadValueToObject(set, this);
    }

    public virtual void EvaluateOutputs(ParameterSet set)
    {
        foreach (var output in outputs)
            output.WriteValueToSet(set, this);
    }

    internal void Bind(ParameterWrapper[] inputs, ParameterWrapper[] results) => (parameters, outputs) = (inputs, results);
}
