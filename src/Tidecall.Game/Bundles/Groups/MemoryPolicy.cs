namespace Tidecall.Game.Bundles;

/// <summary>Decides when the bundles that nobody holds really leave memory.</summary>
internal sealed class MemoryPolicy
{
    private (long Bytes, double GoodUntil) reading;

    public enum OnDemandUnloads { Off, On, UntilWorkIsFinished }

    public RAMHandlingCriteria Criteria { get; set; }

    public OnDemandUnloads OnDemand { get; set; }

    public bool DemandsUnloads(IEnumerable<AssetBundleState> bundles) => Criteria.UnloadingCriteria switch
    {
        UnloadingCriteria.Always => true,
        UnloadingCriteria.IfExceedMemoryBudget =>
            bundles.Any(state => state.LoadingState == LoadingState.WaitForUnloading)
            && RecentBytesInUse() > (long)Criteria.MemoryBudget << 20,
        UnloadingCriteria.OnDemand => OnDemand != OnDemandUnloads.Off,
        _ => false,
    };

    public void OnWorkFinished()
    {
        if (OnDemand == OnDemandUnloads.UntilWorkIsFinished)
            OnDemand = OnDemandUnloads.Off;
    }

    // Asking the system for the memory in use is slow, so it is only done when the answer matters, and not for every blow of a fight.
    private long RecentBytesInUse()
    {
        const double GoodForSeconds = 10;
        if (Clock.RealTime >= reading.GoodUntil)
            reading = (Device.Current.BytesInUse, Clock.RealTime + GoodForSeconds);
        return reading.Bytes;
    }
}
