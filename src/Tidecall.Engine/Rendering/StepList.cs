namespace Tidecall.Engine;

internal interface IStepped
{
    void Step(float deltaTime);
}

/// <summary>Things stepped once a frame in the order of their adding, which may come and go while it happens.</summary>
internal sealed class StepList
{
    private readonly List<IStepped> items = [];
    private int next, end;

    public void Add(IStepped item) => items.Add(item);

    public void Remove(IStepped item)
    {
        var index = items.IndexOf(item);
        if (index < 0)
            return;

        items.RemoveAt(index);
        if (index < next) next--;
        if (index < end) end--;
    }

    public void Step()
    {
        for ((next, end) = (0, items.Count); next < end;)
            Host.Guard(items[next++], static item => item.Step(Clock.DeltaTime));
    }
}
