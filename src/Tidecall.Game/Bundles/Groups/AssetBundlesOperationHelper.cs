/*
 * Chooses which bundle is handled next for a given kind of operation. EvaluateNextOperation elects
 * the best candidate, then Descend follows its dependencies to the one that must be handled first.
 * If a dependency bars the way, Exclude sets the whole chain aside and the election is repeated
 * without it. Chain and excluded are scratch state of one evaluation, whereas the time of the last
 * retry and the GivenUp queue outlive it. The caller has to empty that queue and to execute what
 * is found, since its start has already been noted.
 */
namespace Tidecall.Game.Bundles;

/// <summary>
/// The worker goes to rest only when every operation gives NotFound; the other results keep it
/// looking.
/// </summary>
public enum CandidateEvaluationResult
{
    Found,

    /// <summary>There is one, but it has failed so often that it has to wait.</summary>
    FoundWithErrors,
    NotFound,

    /// <summary>There are some, but all wait for a dependency.</summary>
    Excluded,
}

/// <summary>An operation for the elected bundle. It is done on the candidate: that bundle, or one that it needs first.</summary>
public sealed record ElectedOperation(Operation Operation, AssetBundleState Elected, AssetBundleState Candidate)
{
    /// <summary>
    /// The higher of the two, so that a humble dependency is handled with the rank of the bundle
    /// that waits for it.
    /// </summary>
    public BundlePriority Priority { get; } = BundlePriority.Max(Elected.VisiblePriority, Candidate.VisiblePriority);
}

/// <summary>Elects the bundle of a group that most deserves an operation.</summary>
internal sealed class AssetBundlesOperationHelper(OrderedDictionary<string, AssetBundleState> bundles)
{
    private const float BackOffSeconds = 2;

    /// <summary>
    /// Bundles out of the running for this evaluation. Each failed descent adds at least the
    /// elected one, so the loop comes to an end.
    /// </summary>
    private readonly HashSet<AssetBundleState> excluded = [];
    /// <summary>
    /// From the elected bundle at the start to the candidate at the end, each needing the next.
    /// </summary>
    private readonly List<AssetBundleState> chain = [];
    /// <summary>
    /// One time for the whole group, not one per bundle. Negative infinity lets the first retry
    /// through at once.
    /// </summary>
    private float lastOperationWithErrorsDoneAt = float.NegativeInfinity;

    /// <summary>The bundles that need one which has been given up. The worker gives them up too, and tells their holders.</summary>
    public Queue<(AssetBundleState State, Operation Operation)> GivenUp { get; } = [];

    public CandidateEvaluationResult EvaluateNextOperation(Operation operation, bool forceResolveUnloads, out ElectedOperation? found)
    {
        found = null;
        excluded.Clear();
        while (Elect(operation, forceResolveUnloads) is { } elected)
        {
            if (Descend(elected, operation) is { } blocker)
            {
                Exclude(elected, blocker, operation);
                continue;
            }

            if (MustBackOff(elected, operation))
                return CandidateEvaluationResult.FoundWithErrors;
            found = Begin(operation, elected, chain[^1]);
            return CandidateEvaluationResult.Found;
        }

        return excluded.Count > 0 ? CandidateEvaluationResult.Excluded : CandidateEvaluationResult.NotFound;
    }

    /// <summary>
    /// Only the candidate is notified, as the operation is done on it and not on the elected
    /// bundle.
    /// </summary>
    public static ElectedOperation Begin(Operation operation, AssetBundleState elected, AssetBundleState candidate)
    {
        var begun = new ElectedOperation(operation, elected, candidate);
        candidate.Usage.NotifyOperationStarted(operation);
        return begun;
    }

    /// <summary>
    /// Loading requires the file in the cache, and takes a bundle that is in memory once more if
    /// its data is not usable. A pending unload is left alone as long as the current variant is the
    /// one loaded, unless it is forced.
    /// </summary>
    private static bool IsCandidate(AssetBundleState state, Operation operation, bool forceResolveUnloads = false) => operation switch
    {
        Operation.Download =>
            state is { StoringErrors.IsCompromised: false, StoringState: StoringState.NotPresent, Usage.ShouldBeDownloaded: true },
        Operation.Load => state is { LoadingErrors.IsCompromised: false, StoringState: StoringState.InCache, Usage.ShouldBeInRam: true }
            && !(state is { LoadingState: LoadingState.InRam, HasUsableData: true }),
        Operation.Unload => state is { LoadingState: LoadingState.InRam, Usage.ShouldBeInRam: false },
        Operation.Delete => state is { StoringState: StoringState.InCache, Usage.ShouldBeDeleted: true },
        _ => state is { LoadingState: LoadingState.WaitForUnloading, Usage.ShouldBeInRam: false }
            && (forceResolveUnloads || !state.HasLoadedCurrentVariant),
    };

    /// <summary>
    /// Where priorities differ, a bundle with consecutive errors yields to one without, even if it
    /// ranks higher; otherwise the higher priority wins. At equal priority a clean record helps,
    /// then for downloads being wanted in memory, and last who asked first.
    /// </summary>
    private static bool IsBetter(AssetBundleState challenger, AssetBundleState kept, Operation operation)
    {
        var (errors, keptErrors) = (challenger.ErrorsOf(operation), kept.ErrorsOf(operation));
        var (keepsFailing, keptKeepsFailing) = (errors is { HasConsecutiveErrors: true }, keptErrors is { HasConsecutiveErrors: true });
        if (challenger.VisiblePriority != kept.VisiblePriority)
            return keepsFailing != keptKeepsFailing ? keptKeepsFailing : challenger.VisiblePriority > kept.VisiblePriority;
        // Both records are for the same operation, so if one exists the other does too.
        if ((errors is { HasErrors: false } && keptErrors!.HasErrors) || (!keepsFailing && keptKeepsFailing))
            return true;
        if (operation == Operation.Download && challenger.Usage.ShouldBeInRam != kept.Usage.ShouldBeInRam)
            return challenger.Usage.ShouldBeInRam;
        return challenger.Usage.AskedBefore(kept.Usage, operation);
    }

    private AssetBundleState? Elect(Operation operation, bool forceResolveUnloads)
    {
        AssetBundleState? best = null;
        foreach (var state in bundles.Values)
        {
            if (!IsCandidate(state, operation, forceResolveUnloads) || excluded.Contains(state))
                continue;
            // Pending unloads are not ranked; the first in order of declaration will do.
            if (operation == Operation.ResolvePendingUnload)
                return state;
            if (best is null || IsBetter(state, best, operation))
                best = state;
        }

        return best;
    }

    /// <summary>Fills the chain down to the bundle that has to be handled first, or returns the dependency that bars the way.</summary>
    private AssetBundleState? Descend(AssetBundleState elected, Operation operation)
    {
        chain.Clear();
        chain.Add(elected);
        // If A needs B and B needs C, and none is in the cache, the chain becomes A, B, C and C is
        // downloaded first. Later evaluations then give B, and at last A. Other operations don't
        // depend on order, and their chain is the elected bundle alone.
        while (operation is Operation.Download or Operation.Load && chain[^1] is { Dependencies.Count: > 0 } state)
        {
            // Usage is registered before the dependencies are examined, because IsCandidate asks
            // whether they are wanted, and one declared only as a dependency starts without any
            // wish of its own.
            if (operation == Operation.Download)
                state.AddCacheUsageToDependencies();
            else if (state.LoadedData is null)
                state.AddRamUsageToDependencies();

            if (FirstUnready(state, operation) is not { } needed)
                break;
            if (excluded.Contains(needed) || !IsCandidate(needed, operation))
                return needed;
            chain.Add(needed);
        }

        return null;
    }

    // What is in the chain already closes a circle, and is passed over.
    private AssetBundleState? FirstUnready(AssetBundleState state, Operation operation) => state.DirectDependencies.Find(needed =>
        !chain.Contains(needed)
        && (operation == Operation.Download ? needed.StoringState != StoringState.InCache : needed.LoadingState != LoadingState.InRam));

    private void Exclude(AssetBundleState elected, AssetBundleState blocker, Operation operation)
    {
        // Only downloads and loads can be blocked, and both have an error record.
        var isHopeless = blocker.ErrorsOf(operation)!.IsCompromised;
        // A blocker that can still succeed inherits the priority of the bundle it holds up.
        if (!isHopeless)
            blocker.Usage.AddPriorityModifier(elected.Priority);

        // Goes from the deepest bundle up to the elected one and takes back the usage that Descend
        // registered. If the blocker is compromised, all of them are queued as hopeless, the
        // needed ones before those that need them.
        foreach (var state in Enumerable.Reverse(chain))
        {
            if (operation == Operation.Download)
                state.RemoveCacheUsageFromDependencies();
            else if (state.LoadedData is null)
                state.RemoveRamUsageFromDependencies();
            excluded.Add(state);
            if (isHopeless)
                GivenUp.Enqueue((state, operation));
        }
    }

    private bool MustBackOff(AssetBundleState elected, Operation operation)
    {
        if (elected.ErrorsOf(operation) is not { HasConsecutiveErrors: true })
            return false;
        // If a retry went through at 10 s, one at 11.5 s is refused and one at 12 s goes ahead and
        // starts a new wait.
        if (Clock.Time - lastOperationWithErrorsDoneAt < BackOffSeconds)
            return true;
        lastOperationWithErrorsDoneAt = Clock.Time;
        return false;
    }
}
