/*
 * Draws one bundle's state and turns clicks into requests to its manager. The page copies the row,
 * calls SetData once and then RefreshGfx each frame; nothing is cached but the rows of holders and
 * dependants. Those two lists are brought up to date only while the control panel is open. Clicks
 * change the manager or the usage record, and the next refresh shows the outcome.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

/// <summary>One bundle: its priority, its state on disk and in memory, and on demand who holds it.</summary>
public sealed class UIAssetBundleStateDebug : Component
{
    private static readonly Color Grey = Color.Hex(0x808080);

    /// <summary>
    /// Keyed by the holder itself, so a row and its button stay with the same holder from one
    /// refresh to the next.
    /// </summary>
    private readonly Dictionary<IBundleRequestor, BundleUserDebug> holderRows = [];
    private readonly Dictionary<AssetBundleState, BundleUserDebug> dependantRows = [];
    private AssetBundlesManager manager = null!;

    public Image PriorityPanelBackground { get; init; } = null!;

    public Label PriorityGradeText { get; init; } = null!;

    public Label PriorityModifiedText { get; init; } = null!;

    public Label BundleNameText { get; init; } = null!;

    public Label BundleVariantText { get; init; } = null!;

    public Label ManagedAndDependencyText { get; init; } = null!;

    public BundleStatePanel Storing { get; init; } = null!;

    public Label CacheCriteriaText { get; init; } = null!;

    public BundleStatePanel Loading { get; init; } = null!;

    public Image InRamByDefaultCheck { get; init; } = null!;

    public BundleCounter RequestorCount { get; init; } = null!;

    public UiRect LoadingStateControlPanel { get; init; } = null!;

    public Image PanelInRamByDefaultCheck { get; init; } = null!;

    public PressReleaseButton InRamByDefaultButton { get; init; } = null!;

    public PressReleaseButton AddFakeRequestorButton { get; init; } = null!;

    public UiRect RequestorsListContent { get; init; } = null!;

    public UiRect DependantBundlesListContent { get; init; } = null!;

    public BundleUserDebug UserTemplate { get; init; } = null!;

    public Dictionary<PriorityLayer, Color> PriorityColors { get; init; } = [];

    public Dictionary<StoringState, Color> StoringStatesColors { get; init; } = [];

    public Dictionary<LoadingState, Color> LoadingStateToColors { get; init; } = [];

    /// <summary>
    /// Null until SetData; neither a refresh nor a click on the bundle's buttons works before that.
    /// </summary>
    public AssetBundleState State { get; private set; } = null!;

    private PackageUsage Usage => State.Usage;

    public void SetData(AssetBundlesManager group, AssetBundleState state) => (manager, State) = (group, state);

    public void RefreshGfx()
    {
        var priority = State.VisiblePriority;
        PriorityModifiedText.Object.Active = Usage.PriorityModifier is not null;
        PriorityPanelBackground.Color = PriorityColors.GetValueOrDefault(priority.Layer, Color.White);
        // Zero is a grade and is shown; a negative one is passed on as null.
        PriorityGradeText.ShowIfAny(priority.Grade >= 0 ? $"{priority.Grade}" : null);
        BundleNameText.Text = State.BundleName;
        // The second line appears only when the desired variant isn't the one in use. With "hd" in
        // use and "sd" wanted, the text is "v: hd" above "d: sd"; no wish at all reads "d: null".
        BundleVariantText.Text = (State is { CurrentVariant: not null, CurrentVariantIsInUse: true } ? $"v: {State.CurrentVariant}" : "")
            + (State.IsUsingDesiredVariant ? "" : $"\nd: {State.DesiredVariant ?? "null"}");
        ManagedAndDependencyText.Text = (State.Managed ? "managed" : "unmanaged") + (State.DependencyOnly ? " - dependency" : "");

        var (storing, loading) = (State.StoringState, State.LoadingState);
        // The variant is named only for a bundle in the cache, as the loading panel below names it
        // only for one in memory.
        Storing.Show(storing, StoringStatesColors, State.StoringErrors, storing == StoringState.InCache ? State.CurrentVariant : null);
        CacheCriteriaText.Text = $"{Usage.CacheCriteria}";
        Count(Storing.Dependents, Usage.CacheDependentBundles.Count);
        // A bundle waiting to be unloaded still occupies memory, so its loaded variant is shown as
        // well.
        var isResident = loading is LoadingState.InRam or LoadingState.WaitForUnloading;
        Loading.Show(loading, LoadingStateToColors, State.LoadingErrors, isResident ? State.LoadedVariant : null);
        InRamByDefaultCheck.Color = PanelInRamByDefaultCheck.Color = MarkColor(Usage.ShouldBeInRamByDefault);
        Count(RequestorCount, Usage.Requestors.Count);
        Count(Loading.Dependents, Usage.DependentBundles.Count);
        // The lists below are visible only in the control panel. While it is closed their rows may
        // be out of date, and the first refresh after opening puts them right.
        if (!LoadingStateControlPanel.ActiveInHierarchy)
            return;

        // Removing a holder asks the manager to unload the bundle in that holder's name; the row
        // goes once the holder has left the list.
        Reconcile(
            holderRows, Usage.Requestors, RequestorsListContent, NameOf, holder => manager.RequestUnloadBundle(State.BundleName, holder));
        // No remove action is given, so these rows have no button.
        Reconcile(
            dependantRows, Usage.DependentBundles, DependantBundlesListContent, bundle => $"{bundle.BundleName}: {bundle.LoadingState}");
    }

    /// <summary>
    /// The handlers read State and manager at the moment of the click, so they can be attached
    /// before SetData is called.
    /// </summary>
    protected override void OnCreated()
    {
        Storing.Button.Clicked += TurnCacheWish;
        Loading.Button.Clicked += ToggleControlPanel;
        InRamByDefaultButton.OnClick += () => Usage.ShouldBeInRamByDefault = !Usage.ShouldBeInRamByDefault;
        // Each click adds a new object, and since FakeRequestor has no equality of its own, each
        // one is a separate holder with its own row.
        AddFakeRequestorButton.OnClick += () => manager.RequestLoadBundle(State.BundleName, new FakeRequestor());
    }

    /// <summary>
    /// A component that was destroyed while still holding the bundle is listed as "[Destroyed]"
    /// after its type, and its object's name isn't read.
    /// </summary>
    private static string NameOf(IBundleRequestor holder) => holder is Component component
        ? $"{holder.GetType().Name}: {(component.Exists() ? component.Object.Name : "[Destroyed]")}"
        : holder.GetType().ToString();

    /// <summary>
    /// Marks borrow the colour of the InRam state, so that set marks match a loaded bundle; white
    /// stands in if that colour isn't configured.
    /// </summary>
    private Color MarkColor(bool isSet) => isSet ? LoadingStateToColors.GetValueOrDefault(LoadingState.InRam, Color.White) : Grey;

    private void Count(BundleCounter counter, int count) =>
        (counter.Text.Text, counter.Background.Color) = ($"{count}", MarkColor(count > 0));

    /// <summary>
    /// Brings the rows in line with the users: drops those whose user has gone, adds missing ones
    /// and renames all. Existing rows are kept, so a button isn't replaced between press and
    /// release. A user listed twice gets one row.
    /// </summary>
    private void Reconcile<T>(
        Dictionary<T, BundleUserDebug> rows, IReadOnlyList<T> users, UiRect list, Func<T, string> nameOf, Action<T>? remove = null)
        where T : notnull
    {
        // Except reads the dictionary lazily and the loop removes from it, so the keys to drop are
        // copied first.
        foreach (var gone in rows.Keys.Except(users).ToList())
        {
            rows[gone].Object.Destroy();
            rows.Remove(gone);
        }

        foreach (var user in users)
        {
            if (!rows.TryGetValue(user, out var row))
            {
                row = rows[user] = UserTemplate.Copy(list);
                row.RemoveButton.Object.Active = remove is not null;
                // Attached only when the row is made; doing it on each refresh would pile up
                // handlers and repeat the request on one click.
                row.RemoveButton.OnClick += () => remove?.Invoke(user);
            }

            // Set on every refresh, because the text includes things that change, such as a
            // dependant's loading state.
            row.NameText.Text = nameOf(user);
        }
    }

    private void TurnCacheWish()
    {
        // The call depends on the present criteria: Keep asks for the bundle to be cleared, and
        // the others make it downloadable, with true passed only from Remove.
        if (Usage.CacheCriteria == CacheCriteria.Keep)
            manager.RequestClearBundle(State.BundleName);
        else
            manager.SetBundleAsDownloadable(State.BundleName, Usage.CacheCriteria == CacheCriteria.Remove);
    }

    private void ToggleControlPanel()
    {
        // The panel becomes a sibling of the row, so that the list lays it out as an entry of its
        // own. The parent must be set first, because the index counts among the new parent's
        // children: for a row at 4 the panel goes to 5.
        LoadingStateControlPanel.SetParent(Object.Parent);
        LoadingStateControlPanel.SiblingIndex = Object.SiblingIndex + 1;
        LoadingStateControlPanel.Active = !LoadingStateControlPanel.Active;
    }

    private sealed class FakeRequestor : IBundleRequestor;
}
