using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>
/// A page that leaves for the sea when the fleet comes into another region, but not from under a popup: the player reads that first.
/// </summary>
public abstract class RegionPage : StandardFlowPage
{
    [Inject] private readonly ScreenManagerLinkingService links = null!;
    private RegionEntry? knownRegion;

    [Inject]
    protected MainStageService Stages { get; private set; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        Stages.OnRegionChanged += LeaveOldRegion;
    }

    public override void OnFirstForeground(int foregroundIteration, bool goingForward)
    {
        base.OnFirstForeground(foregroundIteration, goingForward);
        knownRegion = Stages.CurrentRegion;
    }

    public override void Ongoing()
    {
        base.Ongoing();
        LeaveOldRegion();
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        Stages.OnRegionChanged -= LeaveOldRegion;
    }

    private void LeaveOldRegion()
    {
        if (!IsInForeground || Stages.CurrentRegion == knownRegion)
            return;

        knownRegion = Stages.CurrentRegion;
        links.ShowBoatingScreen();
    }
}
