/*
 * Checks how chains of conditional events run without starting the game: a TestHost supplies time
 * and collects problems, and a MessageHub owned by the test carries the clicks. Step builds an
 * event whose first action writes its name to story, Chain joins such events and writes "finished"
 * after each, and Press publishes clicks to the triggers made by Click. The order of words in
 * story is therefore the order in which steps began and ended.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Tests;

public sealed class ConditionalEventTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly MessageHub hub = new();
    private readonly List<string> story = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void AChainWaitsForEachStepsConditionAndActionsAndPassesInstantStepsAtOnce()
    {
        var (isAllowed, action) = (false, new TaskCompletionSource());
        var chain = Chain(
            Step("instant", new InstantTrigger()).AddTrigger(Click("never")),
            Step("click", Click("go")).AddPrerequisite(new CustomFunctionPrerequisite(() => isAllowed)).AddAction(_ => action.Task),
            Step("delay", new DelayTrigger(1, TimeBase.Real)));

        chain.Enable();
        // The prerequisite is still false, so this click is lost; it is not remembered when
        // isAllowed turns true.
        Press("go");
        isAllowed = true;
        Press("other", "never");
        Assert.Equal("instant finished", string.Join(' ', story));

        // The first click starts the step and the second finds its action pending, so "click" is
        // written once and the index stays at 1 until the action completes.
        Press("go", "go");
        host.Run(2);
        Assert.Equal(1, chain.ActiveStepIndex);
        action.SetResult();
        host.Run(1.1f);
        Assert.Equal("instant finished click finished delay finished", string.Join(' ', story));
        Assert.Equal("ConditionalEventChain[tour](4:3 | Finished | Enabled)", chain.ToString());
        Assert.Empty(host.Problems);
    }

    [Fact]
    public void DisablingCancelsTheRunningActionAndEnablingResumesAtItsStep()
    {
        var chain = Chain(Step("slow", new InstantTrigger()).AddAction(token => Wait.Seconds(1, token)));
        chain.Enable();
        chain.Disable();
        host.Run(2);
        Assert.False(chain.IsFinished);
        chain.Enable();
        host.Run(2);
        // The cancelled run had already written its name, and the resumed step starts again from
        // its first action, hence two "slow" but one "finished".
        Assert.Equal(["slow", "slow", "finished"], story);
    }

    [Fact]
    public void AFailingPrerequisiteOrActionStopsOnlyItsOwnRun()
    {
        var broken = new CustomFunctionPrerequisite(() => throw new InvalidOperationException());
        Step("unreadable", Click("go")).AddPrerequisite(broken).Build().Enable();
        var chain = Chain(Step("failing", Click("go")).AddAction(_ => throw new InvalidOperationException()));
        chain.Enable();
        Press("go", "go");
        host.Frames();
        Assert.Equal(["failing", "failing"], story);
        // Two clicks reach two broken events and each click fails once in each: 2 x 2 = 4
        // problems.
        Assert.Equal(4, host.Problems.Count());
    }

    /// <summary>
    /// The digits stand for 4, 5 and 6 compared with 5, with 1 for valid: MoreOrEqual gives 0, 1,
    /// 1.
    /// </summary>
    [Theory]
    [InlineData(CompareType.Equal, "010")]
    [InlineData(CompareType.NotEqual, "101")]
    [InlineData(CompareType.More, "001")]
    [InlineData(CompareType.MoreOrEqual, "011")]
    [InlineData(CompareType.Less, "100")]
    [InlineData(CompareType.LessOrEqual, "110")]
    public void NumbersBelowAtAndAboveFiveCompare(CompareType type, string expected) => Assert.Equal(
        expected,
        string.Concat(new[] { 4, 5, 6 }.Select(n => new CompareIntPrerequisite(type, new Number(n), new Number(5)).IsValid ? 1 : 0)));

    private ConditionalEventBuilder Step(string name, IConditionalTrigger trigger) =>
        new ConditionalEventBuilder().AddTrigger(trigger).AddAction(_ =>
        {
            story.Add(name);
            return Task.CompletedTask;
        });

    private ConditionalEventChain Chain(params ConditionalEventBuilder[] steps)
    {
        var chain = new ConditionalEventChain([.. steps.Select(step => step.Build())], "tour");
        chain.OnStepFinished += _ => story.Add("finished");
        return chain;
    }

    private ElementClickTrigger Click(string id)
    {
        // The container lives only for the injection. The trigger is used after its disposal and
        // listens to the same hub that Press publishes to.
        using var services = new Container(null, builder => builder.RegisterInstance<IMessageHub>(hub));
        return new ElementClickTrigger(id).Inject(services);
    }

    private void Press(params string[] ids) => ids.ForEach(id => hub.PublishMessage(new Message.Ui.ElementClick(id)));

    private sealed class Number(long value) : IValueEvaluator<long>
    {
        public long Evaluate() => value;
    }
}
