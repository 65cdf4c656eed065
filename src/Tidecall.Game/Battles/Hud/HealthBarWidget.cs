using Tidecall.Game.Bundles;
using Tidecall.Game.UI;

namespace Tidecall.Game.Battles;

/// <summary>A fighter's health, the energy for its next skill and an icon for each status, which keeps the bar in sight.</summary>
public sealed class HealthBarWidget : UIBarWidget
{
    private readonly Dictionary<int, StatusWidget> spawnedStatuses = [];

    [Inject] private readonly IResolver di = null!;

    public StatusWidget StatusTemplate { get; init; } = null!;
    public SceneObject StatusContainer { get; init; } = null!;
    public ValueAnimatorsGroup SkillBar { get; init; } = null!;

    /// <summary>Only a boss's bar has one. It is among the animators as well.</summary>
    public HealthBarCaption? Caption { get; init; }

    protected override bool CanHide => spawnedStatuses.Count == 0;

    private QueuePool<StatusWidget> StatusPool =>
        field ??= new QueuePool<StatusWidget>(() => di.InstantiateTemplate(StatusTemplate, StatusContainer)).SetDefaultCallbacks();

    public void Init(SceneObject worldTarget, bool alwaysShown, float timeout, bool hasSkillBar)
    {
        Init(worldTarget, alwaysShown, timeout);
        SkillBar.Reset();
        SkillBar.Init();
        SkillBar.SetValue(0, 1);
        SkillBar.Object.Active &= hasSkillBar;
    }

    public void SetSkillBarValue(float value)
    {
        SkillBar.Object.Active |= value > 0;
        SkillBar.SetValue(value);
    }

    public void AddStatus(int hash, BundleEntry icon)
    {
        Show(instant: false);
        if (!spawnedStatuses.ContainsKey(hash))
            (spawnedStatuses[hash] = StatusPool.GetItem()).Initialize(icon).Forget();
    }

    public void RemoveStatus(int hash)
    {
        if (!spawnedStatuses.Remove(hash, out var status))
            return;

        status.Dispose();
        StatusPool.FreeItem(status);
    }

    /// <summary>Lets go of the fighter and its statuses.</summary>
    public void Clear()
    {
        WorldFollower.SetTarget(null);
        foreach (var hash in spawnedStatuses.Keys)
            RemoveStatus(hash);
    }
}
