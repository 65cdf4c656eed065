/*
 * Exercises ordered events, listener lists and dynamic fields, mainly where listeners change the
 * list that is calling them or fail while it runs.
 */
using Tidecall.Core.Attic;

namespace Tidecall.Core.Tests;

public sealed class EventTests
{
    [Fact]
    public void AnOrderedEventRunsASortedSnapshotAndGetsOverFailures()
    {
        using var log = new CapturedLog();
        var calls = "";
        var tide = new OrderedEvent<int>();
        void Dropped(int level) => calls += "dropped ";
        tide.AddListener(_ => calls += "last ", 9);
        tide.AddListener(Dropped, 5);
        // Runs first and invokes the event from within itself; that is logged, and the remaining
        // listeners still get their turn.
        tide.AddListener(tide.Invoke, 1);
        // Comes before Dropped at 5, so the removal still silences it in this run, while the
        // newcomer is not called.
        tide.AddListener(_ =>
        {
            calls += "first ";
            tide.RemoveListener(Dropped);
            tide.AddListener(_ => calls += "newcomer ");
        });

        tide.Invoke(1);

        Assert.Equal("first last ", calls);
        Assert.Contains("Recursive invoke", Assert.Single(log.Lines));
    }

    [Fact]
    public void AnEventWithoutArgumentNamesItselfInAFailureAndStaysUsable()
    {
        var tide = new OrderedEvent("Tide");
        using (new BindListeners(new Dictionary<OrderedEvent, Action> { [tide] = () => throw new IOException() }))
            Assert.Equal("[OrderedEvent] Tide exception ", Assert.Throws<Exception>(tide.Invoke).Message);
        // Disposing the binding has removed the throwing listener, so this passes only if the
        // failure did not leave the event marked as running.
        tide.Invoke();
    }

    [Fact]
    public void AListenerListPutsOffItsOwnChangesOnly()
    {
        var (outer, inner) = (new ListenerList<int>(), new ListenerList<int>());
        var visited = new List<int>();
        new[] { 1, 2, 3 }.ForEach(outer.Add);
        inner.Add(2);

        // Removing 2 takes effect before its turn, but 10 and 30 are added without being visited.
        // The nested Process on inner must not disturb the changes pending on outer, nor may
        // outer's removal reach the 2 in inner.
        outer.Process(item =>
        {
            visited.Add(item);
            outer.Remove(other => other == 2);
            outer.Add(item * 10);
            inner.Process(_ => { });
        });

        Assert.Equal([1, 3], visited);
        Assert.Equal([1, 3, 10, 30], outer.ToArray());
        Assert.Equal([2], inner.ToArray());
    }

    [Fact]
    public void ADynamicFieldReadsItsPropertyOrLogsWhyNot()
    {
        using var log = new CapturedLog();
        Assert.Equal(3, new DynamicInt { CallingObject = "cod", CallingProperty = "Length" }.GetValue());
        // Length is an int, which is not converted to float: the field gives 0 and logs the one
        // error.
        Assert.Equal(0, new DynamicFloat { CallingObject = "cod", CallingProperty = "Length" }.GetValue());
        Assert.StartsWith("Error [DynamicField] ", Assert.Single(log.Lines));
    }
}
