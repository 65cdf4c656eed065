/*
 * Loads the models, rides and cards of the character classes in parallel and keeps them in
 * dictionaries for synchronous lookup. PreloadAllCharacterBundles starts a run and returns at
 * once, so callers watch IsPreloading and then check Preloaded. A class that fails is left out
 * while the others remain usable. UnloadAllCharacterBundles stops a run, frees the assets and
 * empties the dictionaries, after which loading can start afresh.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>Loads all that the creation page shows ahead of need, and holds it until the player puts to sea.</summary>
public sealed class CharacterCreationPreloaderService(
    Model gameModel,
    EntityBundleService entityBundleService,
    ClassCardsBundleService classCardsBundleService,
    GetMainScopeCancellationToken getSessionToken,
    Logger logger) : IBundleRequestor, IDisposable
{
    private readonly Dictionary<(ClassType, Gender), CharacterEntityBundleData> characters = [];
    private readonly Dictionary<ClassType, RideEntityBundleData> rides = [];
    private readonly Dictionary<ClassType, ClassCardBundleData> cards = [];
    private readonly LatestRun preloading = new();

    /// <summary>Those that can be shown, once they are loaded.</summary>
    public IReadOnlyList<CharacterClassEntry> Classes { get; private set; } = [];

    public bool Preloaded => Classes.Count > 0;

    /// <summary>When it ends without <see cref="Preloaded"/>, it has failed or was stopped, and may be started again.</summary>
    public bool IsPreloading => preloading.IsActive;

    public void PreloadAllCharacterBundles()
    {
        // Repeated calls are harmless: a finished or running load is not started again.
        if (!Preloaded && !IsPreloading)
            Preload().Forget();
    }

    public void UnloadAllCharacterBundles()
    {
        // The run is cancelled first, so that a late load cannot write into the dictionaries
        // emptied below.
        preloading.Cancel();
        Classes = [];
        entityBundleService.FreeAllLoadedAssets(this);
        classCardsBundleService.FreeAllLoadedAssets(this);
        characters.Clear();
        rides.Clear();
        cards.Clear();
    }

    /// <summary>
    /// The lookups throw KeyNotFoundException for what is not loaded, so ask only for classes
    /// listed in Classes.
    /// </summary>
    public CharacterEntityBundleData GetCharacterBundleData(ClassType classType, Gender gender) => characters[(classType, gender)];

    public RideEntityBundleData GetRideBundleData(ClassType classType) => rides[classType];

    public ClassCardBundleData GetClassCardBundleData(ClassType classType) => cards[classType];

    public void Dispose() => UnloadAllCharacterBundles();

    private async Task Preload()
    {
        using var run = preloading.Start(getSessionToken());
        var token = run.Token;
        var loaded = await Task.WhenAll(gameModel.CharacterClasses.Select(entry => TryLoad(entry, token)));
        // A cancelled run must not publish its classes, since their assets may have been freed
        // already.
        token.ThrowIfCancellationRequested();
        // Failed classes came back as null and are dropped here. If one of four fails, three
        // remain in their configured order, and Preloaded is true.
        Classes = [.. loaded.OfType<CharacterClassEntry>()];
        // If no class is complete, parts of some may still have loaded, and they are freed before
        // another try.
        if (!Preloaded)
            UnloadAllCharacterBundles();
    }

    private async Task<CharacterClassEntry?> TryLoad(CharacterClassEntry entry, CancellationToken token)
    {
        try
        {
            await Task.WhenAll(LoadsOf(entry, token));
            return entry;
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            // The failure costs the player this one class, so it is logged here and not passed on.
            // Cancellation is not caught and ends the whole run.
            logger.LogRelease(
                LogLevel.Error, $"The creation page lacks the class {entry.Type}, which could not be loaded: {failure.Message}");
            return null;
        }
    }

    private IEnumerable<Task> LoadsOf(CharacterClassEntry entry, CancellationToken token)
    {
        // Models are loaded for each gender, but the ride below only for the default one.
        foreach (var gender in Enum.GetValues<Gender>())
            yield return Load(entityBundleService, entry.GetClassAssets(gender, gameModel), characters, (entry.Type, gender), token);

        var assets = entry.GetClassAssets(entry.DefaultGender, gameModel);
        yield return Load(entityBundleService, new BundleEntry(assets.RideAssetBundle, assets.RideAssetName), rides, entry.Type, token);
        // Task.WhenAll runs this iterator inside the try block of TryLoad, so a missing card rules
        // out only this class.
        var card = entry.ClassCardEntry ?? throw new KeyNotFoundException("It has no card");
        yield return Load(classCardsBundleService, card, cards, entry.Type, token);
    }

    private async Task Load<TGroup, TKey, TData>(
        IBundleService<TGroup> service, IBundleEntry entry, Dictionary<TKey, TData> loaded, TKey key, CancellationToken token)
        where TGroup : Asset where TKey : notnull where TData : TGroup
    {
        var asset = await service.WaitForLoadedAsset(this, entry, token);
        // The wait may have ended just as the run was cancelled, and storing the asset then would
        // refill a dictionary that has been cleared.
        token.ThrowIfCancellationRequested();
        // A missing asset and one of the wrong type both end here, because "as" gives null for
        // either.
        loaded[key] = asset as TData ?? throw new InvalidDataException($"'{entry.AssetBundle}/{entry.AssetName}' is missing.");
    }
}
