namespace Tidecall.Battle;

/// <summary>A compiled sequence of action texts with its parameters.</summary>
public class ActionSequenceData
{
    public ActionSequenceData()
    {
    }

    /// <summary>Shares the collections of the source.</summary>
    public ActionSequenceData(ActionSequenceData source)
    {
        Actions = source.Actions;
        ExposedParameters = source.ExposedParameters;
        DefaultValues = source.DefaultValues;
        Resources = source.Resources;
    }

    /// <summary>Each one the JSON text of an action or the name of a shared sequence.</summary>
    public List<string> Actions { get; set; } = [];

    public Dictionary<string, string> ExposedParameters { get; set; } = [];
    public Dictionary<string, string> DefaultValues { get; set; } = [];

    /// <summary>What to load before showing the sequence, as "category/bundle/asset". The simulation never reads it.</summary>
    public List<string> Resources { get; set; } = [];

    /// <summary>Writes the values that aren't empty into the set, as text.</summary>
    public virtual void SetExposedParameters(ParameterSet parameters)
    {
        parameters.SetTexts(DefaultValues);
        parameters.SetTexts(ExposedParameters);
    }
}
