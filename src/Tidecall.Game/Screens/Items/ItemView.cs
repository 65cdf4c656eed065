using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Screens;

/// <summary>Shows one item, with its icon from the item bundles. Switched off, it forgets the item and lets the icon go.</summary>
public abstract class ItemView : Component, IItemView
{
    [Inject] private GetMainScopeCancellationToken getToken = null!;
    [Inject] private ItemsBundleService bundleService = null!;
    private BundleLoader<ItemBundleData>? bundleLoader;

    public Image Icon { get; init; } = null!;

    public Label? NameText { get; init; }

    public ItemContext CurrentContext { get; private set; }

    public object? CurrentArgument { get; private set; }

    /// <summary>Where it looks first for its icon.</summary>
    internal ItemIconShelf? Shelf { get; set; }

    [Inject]
    protected Model Model { get; private set; } = null!;

    [Inject]
    protected ILocalizationService Localization { get; private set; } = null!;

    /// <summary>Null while the icon is loading, or when there is none.</summary>
    protected ItemBundleData? AssetBundleData { get; private set; }

    public virtual void ResetData() => CurrentArgument = null;

    public virtual void Initialize(ItemContext itemContext) => CurrentContext = itemContext;

    public abstract bool Handles(object? argument);

    public virtual void Setup(object? argument)
    {
        CurrentArgument = argument;
        Refresh();
    }

    public abstract void Refresh();

    protected override void OnDisabled()
    {
        CurrentArgument = null;
        bundleLoader?.Dispose();
    }

    protected virtual void RefreshWithBundleData(ItemBundleData bundleData) => ShowIcon(bundleData.Sprite);

    /// <summary>Shows the record's name, where the view has a label for it, and its icon.</summary>
    protected void ShowRecord(BaseItemEntry entry)
    {
        NameText?.Text = Localization.GetTranslation(entry.Name);
        LoadBundle(entry);
    }

    /// <summary>Shows a picture that is no item's, also if an item's icon was still on its way.</summary>
    protected void ShowWithoutRecord(Sprite? sprite)
    {
        bundleLoader?.Dispose();
        AssetBundleData = null;
        ShowIcon(sprite);
    }

    protected void LoadBundle(IBundleEntry entry)
    {
        if (Shelf?.Find(entry) is not { } held)
        {
            Load(entry).Forget();
            return;
        }

        bundleLoader?.Dispose();
        RefreshWithBundleData(AssetBundleData = held);
    }

    protected void ShowIcon(Sprite? sprite)
    {
        if (sprite is not null)
            Icon.Sprite = sprite;
        Icon.Object.Active = sprite is not null;
    }

    private async Task Load(IBundleEntry entry)
    {
        bundleLoader ??= new BundleLoader<ItemBundleData>(bundleService);
        AssetBundleData = null;
        ShowIcon(null);
        AssetBundleData = await bundleLoader.LoadBundle(entry, getToken());
        if (AssetBundleData is not null)
            RefreshWithBundleData(AssetBundleData);
    }
}
