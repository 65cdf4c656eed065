using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A numbered place for a skill. The skill in it can be tapped and dragged away.</summary>
public sealed class SkillItemView : ItemView
{
    private const float DraggedScale = 0.8f, ScaleSeconds = 0.25f, DraggedTilt = 5;

    [Inject] private ScreenManager screenManager = null!;
    private Vector2 unlockedViewInitialPosition;
    private Tween? scaling;

    public event Action? OnSkillDragBegin, OnSkillDragOnGoing, OnSkillDragEnd;

    public UberUiComponent Button { get; init; } = null!;

    public UiRect LockedView { get; init; } = null!;

    /// <summary>What moves during a drag.</summary>
    public UiRect UnlockedView { get; init; } = null!;

    public UiRect UnlockedViewContainer { get; init; } = null!;

    /// <summary>Shown, on the moving look, only during a drag.</summary>
    public SceneObject DragShadow { get; init; } = null!;

    public Label SkillLevelText { get; init; } = null!;

    public DragInputReader DragInputReader { get; init; } = null!;

    public Label OrderText { get; init; } = null!;

    /// <summary>Covers the number's ring while the place holds no skill.</summary>
    public SceneObject VacantRing { get; init; } = null!;

    public AnimatedView SwapVfx { get; init; } = null!;

    /// <summary>Has the bools Shake and Zoom.</summary>
    public Animator Animator { get; init; } = null!;

    public SkillInventoryItem? Skill => CurrentArgument as SkillInventoryItem;

    public bool IsUnlocked => Skill is not null;

    public override bool Handles(object? argument) => argument is SkillInventoryItem;

    public override void Refresh()
    {
        UnlockedView.Active = IsUnlocked;
        LockedView.Active = VacantRing.Active = !IsUnlocked;
        Button.Activity.ToggleActivity(IsUnlocked);
        if (Skill is not { } skill)
            return;

        SkillLevelText.SetNumber(skill.Level);
        ShowRecord(skill.GetModelEntry(Model));
    }

    /// <summary>Takes the skill out of its place, into a container that lies over everything.</summary>
    public void Lift(SceneObject container)
    {
        UnlockedView.SetParent(container, keepWorldPlacement: true);
        ShowLifted(true);
    }

    public void RestoreUnlockedViewDefaults()
    {
        UnlockedView.SetParent(UnlockedViewContainer);
        UnlockedView.AnchoredPosition = unlockedViewInitialPosition;
        ShowLifted(false);
    }

    /// <summary>Ends a drag as if the skill were dropped.</summary>
    public void Reset() => DragInputReader.Reset();

    protected override void OnCreated()
    {
        unlockedViewInitialPosition = UnlockedView.AnchoredPosition;
        Button.OnClick += () => screenManager.EnqueueShowPopup(
            SMItem.SMPopup.SkillDescriptionPopup, new SkillDescriptionPopup.Argument(Skill!), TransitionType.Default);
        DragInputReader.OnDragStarted += _ => OnSkillDragBegin?.Invoke();
        DragInputReader.OnDragOngoing += HandleDragOngoing;
        DragInputReader.OnDragEnded += () => OnSkillDragEnd?.Invoke();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();

        // The glow would stand still until the next swap.
        SwapVfx.Finish();
    }

    private void ShowLifted(bool isLifted)
    {
        DragShadow.Active = isLifted;
        VacantRing.Active = isLifted || !IsUnlocked;
        UnlockedView.LocalEuler = Vector3.UnitZ * (isLifted ? DraggedTilt : 0);
        scaling?.Kill();
        scaling = UnlockedView.TweenScale(isLifted ? DraggedScale : 1, ScaleSeconds);
    }

    // The reader moves along, so its way from the start is what the look lags behind, in the look's own scale and tilt.
    private void HandleDragOngoing(Vector2 fromStart, Vector2 fromLastStep)
    {
        UnlockedView.AnchoredPosition += Vector2.Transform(fromStart * UnlockedView.LocalScale.X, UnlockedView.LocalRotation);
        OnSkillDragOnGoing?.Invoke();
    }
}
