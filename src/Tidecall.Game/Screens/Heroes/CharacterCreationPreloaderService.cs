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

    public bool Preloaded { get; private set; }

    /// <summary>When it ends without <see cref="Preloaded"/>, it has failed or was stopped, and may be started again.</summary>
    public bool IsPreloading => preloading.IsActive;

    public void PreloadAllCharacterBundles()
    {
        if (!Preloaded && !IsPreloading)
            Preload().Forget();
    }

    public void UnloadAllCharacterBundles()
    {
        preloading.Cancel();
        Preloaded = false;
        entityBundleService.FreeAllLoadedAssets(this);
        classCardsBundleService.FreeAllLoadedAssets(this);
        characters.Clear();
        rides.Clear();
        cards.Clear();
    }

    public CharacterEntityBundleData GetCharacterBundleData(ClassType classType, Gender gender) => characters[(classType, gender)];

    public RideEntityBundleData GetRideBundleData(ClassType classType) => rides[classType];

    public ClassCardBundleData GetClassCardBundleData(ClassType classType) => cards[classType];

    public void Dispose() => UnloadAllCharacterBundles();

    private async Task Preload()
    {
        using var run = preloading.Start(getSessionToken());
        var token = run.Token;
        try
        {
            await Task.WhenAll(gameModel.CharacterClasses.SelectMany(entry => LoadsOf(entry, token)));
            token.ThrowIfCancellationRequested();
            Preloaded = true;
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            logger.Log(LogLevel.Error, $"The heroes of the creation page could not be loaded: {failure.Message}");
            UnloadAllCharacterBundles();
        }
    }

    private IEnumerable<Task> LoadsOf(CharacterClassEntry entry, CancellationToken token)
    {
        foreach (var gender in Enum.GetValues<Gender>())
            yield return Load(entityBundleService, entry.GetClassAssets(gender, gameModel), characters, (entry.Type, gender), token);

        var assets = entry.GetClassAssets(entry.DefaultGender, gameModel);
        yield return Load(entityBundleService, new BundleEntry(assets.RideAssetBundle, assets.RideAssetName), rides, entry.Type, token);
        yield return Load(classCardsBundleService, entry.ClassCardEntry, cards, entry.Type, token);
    }

    private async Task Load<TGroup, TKey, TData>(
        IBundleService<TGroup> service, IBundleEntry entry, Dictionary<TKey, TData> loaded, TKey key, CancellationToken token)
        where TGroup : Asset where TKey : notnull where TData : TGroup
    {
        var asset = await service.WaitForLoadedAsset(this, entry, token);
        token.ThrowIfCancellationRequested();
        loaded[key] = asset as TData ?? throw new InvalidDataException($"'{entry.AssetBundle}/{entry.AssetName}' is missing.");
    }
}
