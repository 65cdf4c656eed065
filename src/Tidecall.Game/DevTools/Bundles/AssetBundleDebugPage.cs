/*
 * Shows one bundle manager at a time as a list of rows and redraws it every frame while the panel
 * is open. The paging buttons only move an index; Refresh turns it into a manager, rebuilds the
 * rows if the list no longer fits, and lets each row read its bundle's state again. The other
 * bundle buttons act on the manager that was last drawn.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

/// <summary>The live state of every bundle of one group, with buttons to poke it.</summary>
public sealed class AssetBundleDebugPage : Component
{
    private readonly List<UIAssetBundleStateDebug> rows = [];
    /// <summary>
    /// The manager the rows were built for. It is null until the first refresh finds an initialized
    /// one, and the buttons then do nothing.
    /// </summary>
    private AssetBundlesManager? shown;
    /// <summary>
    /// May be out of range between a click and the next Refresh, which brings it back.
    /// </summary>
    private int desiredIndex;

    public PressReleaseButton ShowButton { get; init; } = null!;

    public PressReleaseButton PrevButton { get; init; } = null!;

    public PressReleaseButton NextButton { get; init; } = null!;

    public PressReleaseButton InteractableButton { get; init; } = null!;

    public PressReleaseButton PauseButton { get; init; } = null!;

    public PressReleaseButton LowMemoryButton { get; init; } = null!;

    public PressReleaseButton UnloadButton { get; init; } = null!;

    public Label AssetBundleManagerTitleText { get; init; } = null!;

    public Label PauseText { get; init; } = null!;

    /// <summary>The panel that is open or closed.</summary>
    public SceneObject ScrollerRoot { get; init; } = null!;

    public Image BackgroundImage { get; init; } = null!;

    public ScrollView Scroller { get; init; } = null!;

    public UiGroup GridCanvasGroup { get; init; } = null!;

    public UIAssetBundleStateDebug BundleItemTemplate { get; init; } = null!;

    /// <summary>The groups to page through; left empty, all that exist.</summary>
    public string[] ManagerIdentifiers { get; init; } = [];

    public IReadOnlyList<UIAssetBundleStateDebug> Rows => rows;

    protected override void OnCreated()
    {
        ShowButton.Object.Active = true;
        ShowButton.OnClick += () => ScrollerRoot.Active = !ScrollerRoot.Active;
        PrevButton.OnClick += () => desiredIndex--;
        NextButton.OnClick += () => desiredIndex++;
        InteractableButton.OnClick += ToggleInteractable;
        // The right side is evaluated only if shown isn't null, so the click does no harm without
        // a manager.
        PauseButton.OnClick += () => shown?.IsPaused = !shown.IsPaused;
        LowMemoryButton.OnClick += () => shown?.ApplicationOnLowMemory();
        UnloadButton.OnClick += () => shown?.EnableUnloadsOnDemandOnce();
    }

    protected override void OnUpdate()
    {
        // A closed panel costs no redraw; its rows catch up when it opens.
        if (ScrollerRoot.ActiveInHierarchy)
            Refresh();
    }

    /// <summary>While the page is not interactable, the game can be played through it.</summary>
    private void ToggleInteractable()
    {
        // The scroller's own state serves as the switch, so no separate flag has to be kept in
        // step.
        var isOn = !Scroller.Enabled;
        (BackgroundImage.Alpha, GridCanvasGroup.Alpha) = isOn ? (0.33f, 1f) : (0f, 0.6f);
        Scroller.Enabled = BackgroundImage.TakesTaps = GridCanvasGroup.BlocksInput = isOn;
    }

    private void Refresh()
    {
        // The list is read anew each time, so that managers created later appear too.
        var identifiers = ManagerIdentifiers is []
            ? [.. AssetBundlesControl.GetAllManagers().Select(m => m.IdentifierName!)]
            : ManagerIdentifiers;
        PrevButton.Object.Active = NextButton.Object.Active = identifiers.Length > 1;
        // Adding the length first makes the index wrap both ways. With three groups, -1 becomes 2
        // and 3 becomes 0; without groups the division is avoided.
        desiredIndex = identifiers is [] ? 0 : (desiredIndex + identifiers.Length) % identifiers.Length;
        var identifier = identifiers.ElementAtOrDefault(desiredIndex);
        // A manager that isn't initialized yet counts as none: its name is in the title, but the
        // list stays empty.
        var manager = identifier is not null && AssetBundlesControl.GetManager(identifier) is { IsInitialized: true } found ? found : null;
        AssetBundleManagerTitleText.Text = identifier ?? "No Managers are present...";
        PauseText.Text = manager is { IsPaused: true } ? "Resume" : "Pause";
        // Rebuilding each frame would destroy the rows along with their open panels and handlers,
        // so it happens only when the manager or the number of bundles changes.
        if (manager != shown || rows.Count != (manager?.BundleStates.Count ?? 0))
            Rebuild(manager);
        rows.ForEach(row => row.RefreshGfx());
    }

    private void Rebuild(AssetBundlesManager? manager)
    {
        // Has to change together with the rows, or Refresh would see a difference and rebuild on
        // every frame.
        shown = manager;
        // Clears the whole content rather than the known rows, which also takes the control panels
        // that rows have moved beside themselves.
        Scroller.Content.DestroyChildren();
        rows.Clear();
        foreach (var state in manager?.BundleStates ?? [])
        {
            rows.Add(BundleItemTemplate.Copy(Scroller.Content));
            // Must come before the row's first RefreshGfx, which reads the state set here.
            rows[^1].SetData(manager!, state);
        }
    }
}
