namespace Tidecall.Game.Navigation;

/// <summary>Says for how long waiting screens go on being freed, oldest first, when a new one is about to be made.</summary>
public sealed class UnloadCriteria() : IData
{
    public enum Type { Always, OnExceedMemoryBudget, OnExceedNumberOfActiveItems, OnDemand, CustomFunction, Never }

    public UnloadCriteria(float memoryBudget) : this() => (CriteriaType, MemoryBudget) = (Type.OnExceedMemoryBudget, memoryBudget);

    public UnloadCriteria(int maxActiveItems) : this() =>
        (CriteriaType, MaxActiveItems) = (Type.OnExceedNumberOfActiveItems, maxActiveItems);

    public UnloadCriteria(Func<int, float, bool>? function) : this() => (CriteriaType, CustomFunction) = (Type.CustomFunction, function);

    public Type CriteriaType { get; init; }

    /// <summary>In MiB.</summary>
    public float MemoryBudget { get; init; }

    public int MaxActiveItems { get; init; }

    /// <summary>Is given the number of live states and popups, and the MiB in use.</summary>
    public Func<int, float, bool>? CustomFunction { get; }

    private static float MegabytesInUse => (Device.Current.ManagedBytesInUse >> 10) / 1024f;

    internal bool AreMet(int liveItems, bool isDemanded) => CriteriaType switch
    {
        Type.OnExceedMemoryBudget => MegabytesInUse > MemoryBudget,
        Type.OnExceedNumberOfActiveItems => liveItems > MaxActiveItems,
        Type.OnDemand => isDemanded,
        Type.CustomFunction => CustomFunction?.Invoke(liveItems, MegabytesInUse) ?? true,
        Type.Never => false,
        _ => true,
    };
}
