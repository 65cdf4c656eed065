/*
 * Tells whether an animator plays a state, and whether it has a given state, event or parameter.
 * Each assertion does its lookup first and goes on to Missing only when that fails, so a warning
 * is logged for misses alone. No state is kept between calls.
 */
namespace Tidecall.Game;

/// <summary>The assertions never fail: they answer false and may warn.</summary>
public static class AnimatorExtensions
{
    /// <summary>
    /// A state that doesn't loop counts until its normalized time reaches 1: 0.99 is playing, 1 is
    /// not, even while the animator rests in it.
    /// </summary>
    public static bool IsPlaying(this AnimatorStateInfo state, string stateName) =>
        state.IsName(stateName) && (state.IsLooping || state.NormalizedTime < 1);

    /// <summary>Also true for the state that a running transition leads to.</summary>
    public static bool IsPlaying(this Animator animator, string stateName, int stateLayer = 0) =>
        animator.GetCurrentState(stateLayer).IsPlaying(stateName)
        || (animator.IsInTransition(stateLayer) && animator.GetNextState(stateLayer).IsPlaying(stateName));

    public static bool AssertHasState(this Animator animator, string stateName, int? stateLayer = null, bool logWarning = true) =>
        (stateLayer is { } layer ? animator.HasState(layer, Animator.Hash(stateName)) : animator.HasState(stateName))
        || Missing(animator, $"State '{stateName}'", logWarning, $", layer '{stateLayer}'");

    public static bool AssertHasEvent(this Animator animator, string eventName, string? eventParam = null, bool logWarning = true) =>
        animator.HasEvent(eventName, eventParam) || Missing(animator, $"Event '{eventName}({eventParam})'", logWarning);

    /// <summary>
    /// Without a type, the found one is compared with itself and so matches. A parameter of the
    /// right name but another type counts as missing.
    /// </summary>
    public static bool AssertHasParameter(
        this Animator animator, string parameterName, AnimatorParameterType? type = null, bool logWarning = true) =>
        (animator.Parameters.FirstOrDefault(each => each.Name == parameterName) is { } found && found.Type == (type ?? found.Type))
        || Missing(animator, $"Parameter '{parameterName}' of type '{type}'", logWarning);

    /// <summary>
    /// Returns false so that it can end the || chains above.
    /// </summary>
    private static bool Missing(Animator animator, string what, bool logWarning, string where = "")
    {
        if (logWarning)
            PlatformLog.Warning($"[{animator.Object.Name}]: {what} is missing at the animator '{animator.Controller?.Name}'{where}");
        return false;
    }
}
