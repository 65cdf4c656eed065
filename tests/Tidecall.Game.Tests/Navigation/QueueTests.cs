/*
 * Tests work that the screen manager puts off: queued navigations, waits and actions, actions
 * bound to conditions, and messages kept for a recipient that cannot take them yet. The tests fill
 * the queue or send the messages, let the host run, and read the outcome from the Journal, from
 * Shown or from a local variable. The last ones cover preloading and the announcement of a shown
 * page on a message hub.
 */
using Tidecall.Game.Attic;
using Tidecall.Game.Battles;
using Tidecall.Game.Navigation;
using static Tidecall.Game.Navigation.ScreenCondition;

namespace Tidecall.Game.Tests;

public sealed class QueueTests : NavigationFixture
{
    [Fact]
    public void RequestsWaitTheirTurnWhileImmediateOnesAreRefused()
    {
        var loading = new TaskCompletionSource();
        Journal.Loads["A.Load"] = loading.Task;
        Manager.EnqueueGoToState("A").EnqueueShowPopup("P").EnqueueShowPopup("P", "again", TransitionType.None)
            .EnqueueSendMessageToItem("P", "hello");
        // Refused and not put off: B turns up nowhere in the later record.
        Assert.False(Manager.GoToState("B"));
        Assert.Equal("A.Create A.Load", Settle());

        // Frees A's load and with it the queue. The second show of P adds no line, as P is in
        // front by then.
        loading.SetResult();
        Assert.EndsWith("A.Front> A.Back P.Arg() P.Show P.Front P.Message(hello,P)", Settle());
    }

    [Fact]
    public void AQueuedActionThatNavigatesDoesNotSwallowTheNextNavigation()
    {
        // The action starts a navigation of its own, and the popup queued behind it must wait for
        // that one to end.
        Manager.EnqueueWait(0.1f).EnqueueAction(() => Manager.GoToState("A", TransitionType.Fade)).EnqueueShowPopup("P");
        Settle();
        Assert.Equal("A P", Shown);
    }

    [Fact]
    public void AFailingActionDoesNotStrandTheQueue()
    {
        Manager.EnqueueWait(0.1f).EnqueueAction(() => throw new IOException("snagged")).EnqueueGoToState("A");
        Settle();
        ExpectError("snagged");
        Assert.Equal("A", Shown);
    }

    [Fact]
    public void AWaitHoldsTheQueueForItsConditionAndItsMinimum()
    {
        var isReady = false;
        Manager.EnqueueWait(0).EnqueueGoToState("A").EnqueueWaitUntil(() => isReady, 2).EnqueueGoToState("B");
        Host.Run(1);
        isReady = true;
        // Now 1.9 s have passed: the condition holds but the minimum of 2 s is not reached, so B
        // comes only in the next run, which ends at 2.1 s.
        Host.Run(0.9f);
        Assert.Equal("A", Shown);
        Host.Run(0.2f);
        Assert.Equal("B", Shown);
    }

    [Fact]
    public void ActionsWaitForTheirConditionsAndRunNewestFirst()
    {
        var ran = "";
        ScreenCondition inStack = new(ConditionType.ItemIsInStack, Argument: "A"), seen = new(ConditionType.ItemIsVisible, Argument: "A");
        Manager.EnqueueActionWithConditions(() => ran += "hidden ", Logic.And, inStack, seen with { Negate = true })
            .EnqueueActionWithCondition(() => ran += "older ", inStack)
            .EnqueueActionWithCondition(() => ran += "newer ", seen);
        // A can be seen through T and beneath P, which meets both positive conditions but not the
        // negated one; B later covers A and meets that too.
        Stack("A T P");
        Assert.Equal("newer older ", ran);
        Stack("B");
        Assert.Equal("newer older hidden ", ran);
    }

    [Fact]
    public void MessagesAreKeptUntilTheirRecipientTakesThem()
    {
        Manager.SendMessageToItem("A", "early");
        Manager.GoToState("A");
        Assert.Contains("A.Show A.Message(early,) A.First0", Settle());

        Stack("P B");
        Manager.SendMessageToItem("P", "one");
        Manager.SendMessageToItem("P", "two");
        Manager.SendMessageToItem("A", "always");
        // A, though covered, gets its message at once, while those for the hidden popup are kept
        // in order until it is back.
        Assert.Equal("A.Message(always,B)", Settle());

        Manager.GoBack();
        Assert.EndsWith("P.Front P.Message(one,B) P.Message(two,B)", Settle());
    }

    [Fact]
    public void OfABattlesMessagesOnlyTheLastStateWaitsForThePage()
    {
        object[] outdated =
        [
            new UpdateHealthBarArgument("crab", 0.9f), new UpdateSkillBarArgument("eel", 0.5f),
            new NormalBattleController.ShowBossEncounterNotification(1),
        ];
        // The crab's skill and health are both kept, with 0.4 in place of the older 0.9; the eel's
        // earlier skill value must not arrive either.
        object[] present =
            [new UpdateSkillBarArgument("crab", 0.1f), new UpdateHealthBarArgument("crab", 0.4f), new HideHealthBarArgument("eel")];
        foreach (var message in outdated.Concat(present))
            Manager.SendMessageToItem("A", message);

        Manager.GoToState("A");
        Assert.Contains($"A.Show {string.Join(' ', present.Select(message => $"A.Message({message},)"))} A.First0", Settle());
    }

    [Fact]
    public void APreloadedPageWaitsHidden()
    {
        Assert.True(Manager.PreloadItem("A"));
        Assert.Equal(("A.Create A.Load", ""), (Settle(), Shown));
        Manager.GoToState("A");
        Assert.StartsWith("A.Arg", Settle());
    }

    [Fact]
    public void ShowingIsAnnouncedOnTheHubAtOnceAndAFrameLater()
    {
        var (hub, heard) = (new MessageHub(), new List<string>());
        var shown = new MessageReceiver<Message.ScreenManager.PageShown>();
        var later = new MessageReceiver<Message.ScreenManager.PageShown.NextFrame>();
        shown.OnMessage += message => heard.Add(message.Element.Name);
        later.OnMessage += message => heard.Add("after " + message.Origin.Element.Name);
        hub.Subscribe(shown);
        hub.Subscribe(later);
        new ScreenManagerDispatchingService(hub, Manager, () => default).Initialize();

        var button = new Button();
        Host.Add(new UiRect { button, new ScreenManagerAutoButton { TargetName = "A" } });
        button.Click();
        Assert.Equal(["A"], heard);
        // PageShown is heard within the click; the NextFrame message needs this frame and carries
        // the first one as its Origin.
        Host.Frames();
        Assert.Equal(["A", "after A"], heard);
    }
}
