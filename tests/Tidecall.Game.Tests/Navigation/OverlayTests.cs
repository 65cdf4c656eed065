/*
 * Checks which callbacks an overlay gets, and in what order, when it is shown, shown again, hidden
 * or fails to load. Each test sends requests to Manager, lets the host run, and compares the words
 * that OverlayProbe left in the Journal. Loads and Reactions must be filled before the request
 * they are to affect, since the probe looks them up as its callbacks run.
 */
using Tidecall.Game.Attic;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

public sealed class OverlayTests : NavigationFixture
{
    [Fact]
    public void ShowingAgainRunsTheWholeCircleOnlyForANewArgument()
    {
        Manager.SendMessageToItem("O", "kept");
        Manager.ShowUIOverlay("O", 1, TransitionType.Fade);
        Manager.ShowUIOverlay("O", 1);
        Assert.Equal("O.Load O.Arg(1) O.Content O.Init O.Show O.Enter~ O.First0 O.Front O.Message(kept,)", Settle());

        // Argument 2 differs from 1, so the overlay leaves and returns. Load and Init stay out
        // because the element is reused, and the count in First goes from 0 to 1.
        Manager.ShowUIOverlay("O", 2);
        Assert.Equal("O.Back O.Exit O.Wait O.Arg(2) O.Content O.Show O.First1 O.Front", Settle());
        Assert.Equal(["O"], Manager.GetActiveOverlays());

        Manager.HideUIOverlay("O");
        Assert.Equal(("O.Back O.Exit O.Wait", ""), (Settle(), Shown));
        Assert.Null(Manager.GetActiveOverlays());
    }

    [Theory]
    [InlineData("show again", "O.Content O.Enter O.First0 O.Front O.Back O.Exit O.Wait O.Arg(2) O.Content O.Init O.Show O.First1 O.Front")]
    [InlineData("hide", "O.Arg(1) O.Content O.Init O.Show O.First0 O.Front O.Back O.Exit O.Wait")]
    [InlineData("hide at once", "O.Content O.Enter O.First0 O.Front O.Back O.Exit O.Wait")]
    public void ARequestDuringLoadingMeetsTheSameElement(string request, string expected)
    {
        // The load takes five frames, so the second request comes while the first show is still
        // under way.
        Journal.Loads["O.Load"] = Wait.Frames(5);
        Manager.ShowUIOverlay("O", 1);
        _ = request == "show again" ? Manager.ShowUIOverlay("O", 2) : Manager.HideUIOverlay("O", request == "hide");
        Assert.Equal("O.Load " + expected, Settle());
        Assert.Equal(request == "show again", Element("O").IsLive);
    }

    [Fact]
    public void ShowHideShowLeavesOneShowRunningAndTheOverlayAtRest()
    {
        Manager.ShowUIOverlay("O", 1, TransitionType.FadeZoom);
        Host.Frames(3);
        Manager.HideUIOverlay("O");
        Journal.Take();

        Manager.ShowUIOverlay("O", 1);
        Assert.Equal("O.Enter O.First0 O.Front O.Back O.Exit O.Wait O.Arg(1) O.Content O.Show O.First1 O.Front", Settle());
        // The interrupted zoom must leave nothing behind on the parent, neither in alpha nor in
        // scale.
        Assert.Equal((1, Vector3.One), (Element("O").Parent!.Require<UiGroup>().Alpha, Element("O").Parent!.LocalScale));
    }

    [Theory]
    [InlineData("O.Show")]
    [InlineData("O.Front")]
    public void AnOverlayMayHideItselfWhileItIsBeingShown(string moment)
    {
        // Runs inside the callback itself. The hide is queued, so Front still comes before Back
        // even when it is asked for in Show.
        Journal.Reactions[moment] = () => Manager.EnqueueHideUIOverlay("O");
        Manager.ShowUIOverlay("O");
        Assert.EndsWith("O.Show O.First0 O.Front O.Back O.Exit O.Wait", Settle());
        Assert.Equal(("", false), (Shown, Manager.IsOverlayActive("O")));
    }

    [Theory]
    [InlineData("O.Load")]
    [InlineData("O.Content")]
    public void AFailedLoadCanBeTriedAgain(string culprit)
    {
        Journal.Loads[culprit] = Task.FromException(new IOException());
        Manager.ShowUIOverlay("O");
        ExpectError("SM:: The overlay 'O' failed");

        Journal.Loads.Clear();
        Manager.ShowUIOverlay("O");
        Assert.Equal(("O", true), (Shown, Element("O").IsInSMForeground()));
    }
}
