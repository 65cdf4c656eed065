/*
 * Tests the stack of pages and popups: which items are shown, which callbacks they get in what
 * order, and what is freed as entries are added, unwound or removed. Stack brings the manager to a
 * starting position, the test then navigates, and Settle returns the callbacks of that step for
 * comparison. Further tests make a callback, a load or a name fail and check that the front page,
 * the input and the queue come through.
 */
using Tidecall.Game.Attic;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

public sealed class StackTests : NavigationFixture
{
    [Fact]
    public void APageIsMadeShownCoveredAndComesBack()
    {
        Stack("A");
        // Added after A has arrived, so only later changes are recorded. The line is written under
        // the name of the item arrived at, as in B.FromA.
        Manager.OnActiveStateChanged += (from, to, forward) => Journal.Note(Element(to).Require<SMElement>(), $"From{from}");

        Manager.GoToState("B", "b", TransitionType.Fade);
        Assert.True(IsInputBlocked);
        Assert.Equal(
            "A.Back B.Create B.Load B.Arg(b,A)> B.Content B.Init B.Show B.Enter~ A.Exit~ B.Enter A.Exit A.Wait B.First0 B.Front> B.FromA",
            Settle());
        Assert.Equal(("B", false), (Shown, IsInputBlocked));

        // A is given its old argument as a replay and then a fresh empty one from B; with no
        // transition there are no Enter or Exit lines.
        Manager.GoBack(TransitionType.None);
        Assert.Equal("B.Back A.Replay(a,)> A.Arg(,B)< A.Content A.Show B.Wait A.First1 A.Front< A.FromB", Settle());
        Assert.False(Manager.GoBack());
    }

    [Fact]
    public void APageStaysVisibleUnderAPopupAndATapBesideThePopupClosesIt()
    {
        Stack("A");
        Manager.ShowPopup("P", "p", TransitionType.Fade);
        Assert.Equal("A.Back P.Arg(p) P.Show P.Front", Settle());
        Assert.Equal("A P", Shown);
        Assert.Equal((true, false), (Manager.IsVisible("A"), Manager.IsVisible("A", considerBackgroundAsVisibility: false)));
        Assert.Equal((false, true), (Element("A").IsInSMForeground(), Element("P").IsInSMForeground()));
        Assert.Equal(0, Element("A").Require<PageProbe>().OngoingCalls);

        // The point lies beside P. A never went to Wait under the popup, so no First line precedes
        // its Front.
        Host.Tap(new Vector2(10, 10));
        Assert.Equal("P.Back A.Replay(a,)> A.Arg(,P)< A.Content A.Show P.Exit~ P.Exit P.Wait A.Front<", Settle());
        Assert.True(Element("A").Require<PageProbe>().OngoingCalls > 0);
    }

    [Fact]
    public void WhatLayUnderATransparentStateIsRebuiltEvenAfterItWasFreed()
    {
        Stack("A T");
        Manager.GoToState("B", TransitionType.None);
        Manager.DoOnDemandUnloads();
        Assert.EndsWith("T.Wait A.Wait B.First0 B.Front> A.End T.End", Settle());

        // Both were freed, so both are made again, the lower first. A gets Behind since T takes
        // the front, and the new T counts its foregrounds from 0.
        Manager.GoBack(TransitionType.Fade);
        Assert.Equal(
            "B.Back A.Create A.Load A.Replay(a,)> A.Content A.Behind T.Create T.Load T.Replay(t,A)> T.Arg(,B)< T.Content T.Init T.Show " +
            "A.Init A.Show A.Enter~ T.Enter~ B.Exit~ A.Enter T.Enter B.Exit B.Wait T.First0 T.Front<",
            Settle());
        Assert.Equal("A T", Shown);
        Assert.False(Manager.IsVisible("A", considerBackgroundAsVisibility: false));
    }

    /// <summary>
    /// A target already in the stack cuts off what lies above it, so A B P Q with target A leaves
    /// A. With doNotUnwind the target goes on top instead, and in A P the popup is covered by the
    /// new A.
    /// </summary>
    [Theory]
    [InlineData("A P", "A", true, "A")]
    [InlineData("A B C", "A", false, "A")]
    [InlineData("A B P Q", "A", false, "A")]
    [InlineData("A P B", "P", false, "A P")]
    [InlineData("A P A", "P", false, "A P")]
    [InlineData("A P Q", "B", false, "B")]
    [InlineData("A P Q P", "Q", false, "A P Q")]
    [InlineData("A T A", "T", false, "A T")]
    public void ExactlyWhatTheStackSaysIsShown(string stack, string target, bool doNotUnwind, string expected)
    {
        Stack(stack);
        _ = target is "P" or "Q" ? Manager.ShowPopup(target, TransitionType.Fade) : Manager.GoToState(target, TransitionType.Fade, doNotUnwind);
        Settle();
        Assert.Equal(expected, Shown);
        Assert.True(Manager.IsForegroundItem(target));
    }

    [Fact]
    public void RemovingLowerEntriesLeavesTheFrontItemAlone()
    {
        Stack("C A B P");
        // C lies under a full page, so its removal causes no callback at all.
        Assert.True(Manager.RemoveStateFromStack("C"));
        Assert.Equal("", Settle());

        // B shows under P, so A takes its place as a background item while P is told nothing.
        Manager.RemoveStateFromStack("B", TransitionType.Fade);
        Assert.Equal("A.Behind A.Enter~ B.Exit~ A.Enter B.Exit B.Wait", Settle());
        Assert.Equal("A P", Shown);

        Manager.HidePopup("P", TransitionType.None);
        Assert.True(Manager.IsForegroundItem("A"));
        Assert.False(Manager.GoBack());
    }

    [Fact]
    public void WhatIsMadeAnewUnderTheFrontItemIsDrawnUnderIt()
    {
        Stack("A B T");
        Manager.DoOnDemandUnloads();
        // A was freed under B and is made after T, so creation order alone would draw it on top.
        Manager.RemoveStateFromStack("B", TransitionType.Fade);
        Settle();

        Assert.Equal("A T", Shown);
    }

    [Fact]
    public void ARecordIsRemovedOnlyWhileHiddenAndGoingBackThenSkipsIt()
    {
        Stack("A B C");
        // Only B goes, because C is on screen. When A and B are added later, A is still known, so
        // that count is 1 as well.
        Assert.Equal(1, Manager.RemoveData([new SMStatesData { ScreenStates = [State("B"), State("C")] }]));
        Manager.GoBack();
        Assert.Equal("A", Shown);
        Assert.Equal(1, Manager.AddStatesData([State("A"), State("B")]));
    }

    [Theory]
    [InlineData("B.Create")]
    [InlineData("B.Load")]
    [InlineData("B.Content")]
    [InlineData("B.Show")]
    [InlineData("B.Enter~")]
    [InlineData("A.Wait")]
    public void AFailingCallbackCostsOneNavigationAndNothingElse(string culprit)
    {
        Stack("A");
        // Loads fail through their task some frames later; the other callbacks throw at the call
        // itself.
        if (culprit is "B.Load" or "B.Content")
            Journal.Loads[culprit] = FailSoon();
        else
            Journal.Reactions[culprit] = () => throw new IOException("snagged");

        var queueWentOn = false;
        Manager.EnqueueGoToState("B", Transition.MainByTexture).EnqueueAction(() => queueWentOn = true);
        Settle();

        ExpectError("SM:: The navigation of 'B' failed: System.IO.IOException: snagged");
        Assert.Equal(("A", true, false, true), (Shown, Manager.IsForegroundItem("A"), IsInputBlocked, queueWentOn));

        Journal.Loads.Clear();
        Journal.Reactions.Clear();
        Manager.GoToState("B");
        Assert.Equal(("B", true), (Shown, Element("B").IsLive));

        static async Task FailSoon()
        {
            await Wait.Frames(3);
            throw new IOException("snagged");
        }
    }

    [Fact]
    public void APageWhoseFirstForegroundFailsStillComesToTheFront()
    {
        Stack("A");
        Journal.Reactions["B.First0"] = () => throw new IOException("snagged");
        Manager.GoToState("B");
        Assert.EndsWith("B.First0 B.Front>", Settle());
        ExpectError("snagged");
    }

    [Fact]
    public void AnUnloadSparesThePageThatIsOnItsWay()
    {
        Stack("A");
        Manager.GoToState("B", TransitionType.Fade);
        for (var frame = 0; frame < 60; frame++)
        {
            // Asked for in each frame, thus also while B is still being brought in and is not yet
            // the settled front page.
            Manager.DoOnDemandUnloads();
            Host.Frames();
        }

        Assert.Equal("B", Shown);
    }

    [Fact]
    public void UnknownNamesAreLoggedAndGotOver()
    {
        Stack("A");
        Assert.False(Manager.ShowPopup("A"));
        ExpectError("Popup 'A' was not found");

        Manager.GoToState("B", "Whirl");
        ExpectError("Could not find a custom transition with name 'Whirl'");
        Assert.Equal((true, false), (Manager.IsForegroundItem("A"), IsInputBlocked));
    }

    [Fact]
    public void UnloadingFreesOverlaysFirstThenTheOldestAndSparesVolatileStates()
    {
        Manager.AddStatesData([new ScreenStateDescription { Name = "V", MainPageTemplate = Template<PageProbe>("V"), Volatile = true }]);
        Manager.ShowUIOverlay("O");
        Manager.HideUIOverlay("O");
        foreach (var name in new[] { "V", "B", "A", "C" })
        {
            Host.Frames();
            Stack(name);
        }

        Journal.Reactions["B.End"] = () => throw new IOException();
        // Five elements exist: O, V, B, A and C. Freeing the overlay and B leaves three; V was
        // shown before B but is volatile and stays.
        Manager.SetUnloadCriteria(new UnloadCriteria(maxActiveItems: 3));
        Manager.DoOnDemandUnloads();
        Assert.Equal("O.End B.End", Journal.Take());
        ExpectError("SM:: The element B throw an exception while OnDestruction was called");

        Stage.Destroy();
        Assert.Equal(["A.End", "C.End", "V.End"], Settle().Split(' ').Order());
        Assert.Null(ScreenManager.Instance);
    }
}
