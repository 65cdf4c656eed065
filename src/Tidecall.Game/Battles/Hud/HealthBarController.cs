namespace Tidecall.Game.Battles;

/// <summary>The bar of each fighter, from a pool for each of the three looks.</summary>
public sealed class HealthBarController : Component
{
    private readonly Dictionary<string, (HealthBarWidget Bar, QueuePool<HealthBarWidget> Pool)> activeUIBars = [];
    private readonly Dictionary<string, HealthBarWidget> fadingUIBars = [];

    [Inject] private readonly IResolver objectResolver = null!;

    private QueuePool<HealthBarWidget> playerBarPool = null!, enemyBarPool = null!, bossBarPool = null!;

    public enum UIBarTypeEnum { GenericEnemy, Boss, Player }

    public HealthBarWidget UiBarWidgetTemplatePlayer { get; init; } = null!;
    public HealthBarWidget UiBarWidgetTemplateEnemy { get; init; } = null!;
    public HealthBarWidget UiBarWidgetTemplateBoss { get; init; } = null!;
    public int BarPoolSize { get; init; }

    /// <summary>The seconds that a bar stays after a change of health.</summary>
    public float BarHideDelay { get; init; } = 5;

    /// <summary>Makes the pools, once.</summary>
    public void Initialize()
    {
        playerBarPool ??= PoolOf(UiBarWidgetTemplatePlayer, BarPoolSize);
        enemyBarPool ??= PoolOf(UiBarWidgetTemplateEnemy, BarPoolSize);
        bossBarPool ??= PoolOf(UiBarWidgetTemplateBoss, 1);
    }

    public void ShowHealthBar(ShowHealthBarArgument argument)
    {
        if (activeUIBars.ContainsKey(argument.EntityID))
            return;

        var pool = argument.UIBarType switch
        {
            UIBarTypeEnum.Boss => bossBarPool,
            UIBarTypeEnum.Player => playerBarPool,
            _ => enemyBarPool,
        };
        var bar = pool.GetItem();
        bar.Init(argument.EntityTransform, argument.ForceShow, BarHideDelay, argument.HasSkillBar);
        bar.Caption?.Show(argument.Owner);
        activeUIBars[argument.EntityID] = (bar, pool);
    }

    /// <summary>The entity is free for a new bar at once, while its old one fades.</summary>
    public void HideHealthBar(HideHealthBarArgument argument)
    {
        if (activeUIBars.Remove(argument.EntityID, out var active) && active.Bar.Exists())
            Retire(argument.EntityID, active.Bar, active.Pool).Forget();
    }

    public void UpdateHealthBar(UpdateHealthBarArgument argument) => GetBar(argument.EntityID)?.UpdateValue(argument.Value);

    public HealthBarWidget? GetBar(string entityID) => activeUIBars.GetValueOrDefault(entityID).Bar;

    /// <summary>Also while the bar fades, since the blow that fells a fighter is told after the fall.</summary>
    public SceneObject? GetHealthBarContainer(string entityID) =>
        (GetBar(entityID) ?? fadingUIBars.GetValueOrDefault(entityID))?.Object;

    private async Task Retire(string entityID, HealthBarWidget bar, QueuePool<HealthBarWidget> pool)
    {
        fadingUIBars[entityID] = bar;
        await bar.Hide(instant: !bar.Object.ActiveInHierarchy);
        if (fadingUIBars.GetValueOrDefault(entityID) == bar)
            fadingUIBars.Remove(entityID);
        bar.Clear();
        pool.FreeItem(bar);
    }

    private QueuePool<HealthBarWidget> PoolOf(HealthBarWidget template, int size) =>
        new QueuePool<HealthBarWidget>(() => objectResolver.InstantiateTemplate(template, Object), size).SetDefaultCallbacks();
}
