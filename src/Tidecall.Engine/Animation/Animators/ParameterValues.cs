/*
 * Keeps the current parameter values as floats in an array parallel to the name hashes and the
 * definitions, so that one index serves all three. AllHold tests conditions without changing
 * anything; UseTriggers resets just the triggers named by the given conditions, and ClearTriggers
 * resets every trigger.
 */
namespace Tidecall.Engine;

/// <summary>The present values of a controller's parameters in one animator.</summary>
internal sealed class ParameterValues(AnimatorParameter[] parameters)
{
    private readonly int[] hashes = Array.ConvertAll(parameters, parameter => Animator.Hash(parameter.Name));
    private readonly float[] values = Array.ConvertAll(parameters, parameter => parameter.Default);

    /// <summary>
    /// An unknown hash reads as 0, so a condition on a missing parameter is tested against 0
    /// instead of failing.
    /// </summary>
    public float this[int hash] => Array.IndexOf(hashes, hash) is >= 0 and var index ? values[index] : 0;

    public float this[string name] => this[Animator.Hash(name)];

    public bool TrySet(int hash, float value)
    {
        var index = Array.IndexOf(hashes, hash);
        if (index >= 0) values[index] = value;
        return index >= 0;
    }

    /// <summary>
    /// An empty array holds, since no condition refuses.
    /// </summary>
    public bool AllHold(AnimatorCondition[] conditions)
    {
        foreach (var condition in conditions)
        {
            if (!condition.HoldsFor(this[condition.Parameter])) return false;
        }
        return true;
    }

    /// <summary>Clears the triggers among the conditions, and says whether there were any.</summary>
    public bool UseTriggers(AnimatorCondition[] conditions)
    {
        var any = false;
        foreach (var condition in conditions)
        {
            var index = Array.IndexOf(hashes, Animator.Hash(condition.Parameter));
            // Unknown parameters and other types keep their values and don't count towards the
            // result.
            if (index < 0 || parameters[index].Type != AnimatorParameterType.Trigger) continue;
            (values[index], any) = (0, true);
        }
        return any;
    }

    public void ClearTriggers()
    {
        for (var i = 0; i < values.Length; i++)
        {
            if (parameters[i].Type == AnimatorParameterType.Trigger) values[i] = 0;
        }
    }
}
