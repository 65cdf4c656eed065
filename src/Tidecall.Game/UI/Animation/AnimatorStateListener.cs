/*
 * Polls an animator each frame and compares every layer's state with the one recorded the frame
 * before. A change releases the waits on the state that was left, and a state that has played to
 * its end releases its own. Both wait methods first ask GiveUp whether waiting makes sense, then
 * wait under the state's hash. Init has to come first, since without an animator each wait only
 * warns and ends in the next frame.
 */
namespace Tidecall.Game.UI;

/// <summary>Watches an animator, so that flows can wait until a state is left or has played to its end.</summary>
public sealed class AnimatorStateListener : IDisposable
{
    private readonly AnimationWaiters<int> waiters = new();
    private readonly LatestRun watch = new();
    private Animator? animator;
    /// <summary>
    /// One entry per layer. Null means no state is known, as when the animator was inactive, and is
    /// reported as 0.
    /// </summary>
    private int?[] states = [];
    private CancellationToken listenerToken;

    /// <summary>For each layer, with the hashes of the state before (0 if there was none) and of the present one.</summary>
    public event Action<int, int>? OnStateChanged;

    public void Init(Animator? animator, CancellationToken token)
    {
        Dispose();
        (this.animator, listenerToken) = (animator, token);
        if (!animator.Exists())
            return;

        states = new int?[animator.LayerCount];
        for (var layer = 0; layer < states.Length && animator.IsActiveAndEnabled; layer++)
            states[layer] = animator.GetCurrentState(layer).ShortNameHash;
        watch.Start(Wait.EveryFrame(Update, token, Phase.LateWaits));
    }

    /// <param name="exitIfNotCurrent">False also waits for the state to begin.</param>
    public async Task WaitForExit(string stateName, bool exitIfNotCurrent, CancellationToken token = default)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(listenerToken, token);
        if (GiveUp(stateName, linked.Token) is { } givingUp)
        {
            await givingUp;
            return;
        }

        var hash = Animator.Hash(stateName);
        // The record is only as fresh as the last Update, so a state that was just started gets
        // one more late phase to show up before it counts as not current.
        if (exitIfNotCurrent && !states.Contains(hash))
        {
            await Wait.For(Phase.LateWaits, linked.Token);
            if (!animator.Exists() || !states.Contains(hash))
                return;
        }

        await waiters.WaitFor(hash, linked.Token);
    }

    public async Task WaitForCurrentStateExit(CancellationToken token = default)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(listenerToken, token);
        // GiveUp returns null only for an existing, active animator, which is why the dereference
        // holds.
        await (GiveUp(null, linked.Token) ?? waiters.WaitFor(animator!.GetCurrentState().ShortNameHash, linked.Token));
    }

    /// <summary>Pending waits end normally.</summary>
    public void Dispose()
    {
        watch.Cancel();
        (animator, states) = (null, []);
        waiters.ReleaseAll();
    }

    private Task? GiveUp(string? stateName, CancellationToken token)
    {
        if (!animator.Exists())
            return HopelessWait.Skip("animator was not set", token);
        if (stateName != null && !animator.AssertHasState(stateName))
            return HopelessWait.Skip($"Animator '{animator.Object}' does not have state '{stateName}'", token);
        return animator.IsActiveAndEnabled ? null : HopelessWait.Inactive(animator);
    }

    private void Update()
    {
        if (!animator.Exists())
        {
            Dispose();
            return;
        }

        if (!animator.IsActiveAndEnabled)
        {
            // Forgetting the states makes the first update after reactivation report each layer as
            // newly entered, for example (0, 7) for hash 7.
            Array.Clear(states);
            waiters.ReleaseAll();
            return;
        }

        // The length is read afresh on each pass, so a handler that calls Dispose empties the
        // array and thereby ends the loop.
        for (var layer = 0; layer < states.Length; layer++)
        {
            var (before, state) = (states[layer], animator.GetCurrentState(layer));
            states[layer] = state.ShortNameHash;
            if (before != state.ShortNameHash)
            {
                waiters.Release(before ?? 0);
                OnStateChanged?.Invoke(before ?? 0, state.ShortNameHash);
            }
            else if (state.NormalizedTime >= 1)
            {
                // This repeats in every frame spent at the end, so a wait that begins on a
                // finished state is soon released too.
                waiters.Release(state.ShortNameHash);
            }
        }
    }
}
