using Tidecall.Game.Meta;

namespace Tidecall.Game.UI;

/// <summary>Shows the button's red dot while anything of its categories is waiting.</summary>
public sealed class UberUiComponentModuleRedDot : UberUiComponentModule, IRedDotReceiver
{
    private readonly Dictionary<RedDotCategory, int> countByRedDot = [];
    [Inject] private RedDotService redDotService = null!;
    private int total;

    public List<RedDotCategory> Categories { get; init; } = [];

    public RedDotView RedDot { get; init; } = null!;

    public override void Enable()
    {
        base.Enable();
        FollowActivity();
        Categories.ForEach(category => redDotService.RegisterReceiver(category, this));
    }

    public override void Disable()
    {
        base.Disable();
        Categories.ForEach(category => redDotService.UnregisterReceiver(category, this));
    }

    public void RedDotNotificationUpdated(RedDotCategory category, int count)
    {
        total += count - countByRedDot.GetValueOrDefault(category);
        countByRedDot[category] = count;
        RedDot.Container?.Active = total > 0;
        if (total > 0)
            RedDot.SetText(total);
        FollowActivity();
    }

    /// <summary>A locked button doesn't call for a tap. A view without a container is the dot itself.</summary>
    internal void FollowActivity() =>
        RedDot.Object.Active = Categories.Count > 0 && Parent.IsActive && (total > 0 || RedDot.Container != null);
}
