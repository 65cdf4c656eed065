/*
 * Lends out instances of templates and takes them back for reuse. Instantiate registers a pool the
 * first time it meets a template, then places and activates an instance from it. PoolID links an
 * instance to its pool while it is in use, and Release relies on it to find the way back.
 */
namespace Tidecall.Game.BattleActions;

/// <summary>The pools of everything that graphs put into the world, one for each template.</summary>
public sealed class BattleActionAssetManager : Component
{
    public const string LogTag = "[<color=#ff00c8><b>BattleActionAssetManager</b></color>]";

    private readonly TemplatePoolProvider<BattleActionAsset> poolProvider = new();
    private readonly Dictionary<BattleActionAsset, string> pools = [];

    [Inject] private readonly IResolver objectResolver = null!;

    /// <summary>The instance is placed before it is switched on.</summary>
    public SceneObject Instantiate(BattleActionAsset template, Vector3 position, Vector3 euler, Vector3 scale)
    {
        if (!pools.TryGetValue(template, out var key))
            pools[template] = key = RegisterPool(template);

        var instance = poolProvider.GetPool(key)!.GetItem().Object;
        (instance.Position, instance.LocalScale, instance.Euler) = (position, scale, euler);
        instance.Active = true;
        return instance;
    }

    public void Release(SceneObject? instance) => Release(instance?.Get<BattleActionAsset>());

    /// <summary>
    /// Ignores null, destroyed and already released assets: EndUse empties PoolID, so a second
    /// release stops here.
    /// </summary>
    public void Release(BattleActionAsset? asset)
    {
        if (asset.Exists() && asset.PoolID.Length > 0)
            poolProvider.GetPool(asset.PoolID)?.FreeItem(asset);
    }

    /// <summary>Destroys every instance, also those in use.</summary>
    public void ReleaseAllResources()
    {
        poolProvider.Dispose();
        pools.Clear();
    }

    protected override void OnDestroyed() => ReleaseAllResources();

    private string RegisterPool(BattleActionAsset template)
    {
        // The id keeps two templates of the same name in separate pools.
        var key = $"{template.Object.Id} {template.Object.Name}";
        // Copies are made inactive, so that they do not wake before Instantiate has placed them.
        poolProvider.RegisterPool(new()
        {
            Key = key,
            CreateItemFunction = () => template.Copy(Object, objectResolver, beforeWaking: copy => copy.Active = false),
            ActivateItemFunction = asset => asset.PoolID = key,
            FreeItemFunction = Free,
            DisposeItemFunction = Discard,
        });
        return key;
    }

    /// <summary>
    /// Constraints go first, inactive ones included, or the next user's instance would still follow
    /// an old parent. EndUse cancels the use's token, which stops a pending despawn from reaching
    /// the next use.
    /// </summary>
    private static void Free(BattleActionAsset asset)
    {
        asset.Object.ForEachBelow<ParentConstraint>(constraint => constraint.Destroy(), includeInactive: true);
        asset.Object.Active = false;
        asset.EndUse();
    }

    /// <summary>
    /// Also meets instances still in use, whose token is cancelled here. A further EndUse from
    /// OnDestroyed finds no token source left to cancel.
    /// </summary>
    private static void Discard(BattleActionAsset asset)
    {
        asset.Object.Destroy();
        asset.EndUse();
    }
}
