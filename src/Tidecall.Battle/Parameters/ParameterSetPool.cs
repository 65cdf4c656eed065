namespace Tidecall.Battle;

/// <summary>Lends parameter sets to skills, statuses and sandboxes for as long as they run.</summary>
internal sealed class ParameterSetPool
{
    private readonly Stack<ParameterSet> spares = [];

    public ParameterSet Rent() => spares.TryPop(out var spare) ? spare : new ParameterSet();

    public ParameterSet RentCopyOf(ParameterSet source) => source.CopyTo(Rent());

    public void Return(ParameterSet set)
    {
        set.Clear();
        spares.Push(set);
    }
}
