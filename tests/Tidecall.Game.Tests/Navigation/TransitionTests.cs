using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

public sealed class TransitionTests : NavigationFixture
{
    [Theory]
    [InlineData(TransitionType.FadeFromRight, 0.25f, 243, 0, 1)]
    [InlineData(TransitionType.SlideFromBottom, 1, 0, -1440, 1)]
    [InlineData(TransitionType.InverseFadeZoom, 0.25f, 0, 0, 1.3f)]
    public void OnlyTheUpperPageMovesAndGoingBackMirrorsGoingForward(TransitionType type, float alpha, float x, float y, float scale)
    {
        Stack("A");
        Manager.SetNextAnimationDuration(1).GoToState("B", type);
        Host.Run(0.25f, step: 0.125f);
        Assert.Equal((alpha, x, y, scale), PoseOf("B"));
        Assert.Equal(((1, 0, 0, 1), "A B"), (PoseOf("A"), Shown));

        Settle();
        Manager.SetNextAnimationDuration(1).GoBack(type);
        Host.Run(0.75f, step: 0.125f);
        Assert.Equal((alpha, x, y, scale), PoseOf("B"));

        Settle();
        Assert.Equal((1, 0, 0, 1), PoseOf("B"));
    }

    [Fact]
    public void TheStandardTransitionSlidesPagesAndSpringsPopupsOpen()
    {
        Stack("A");
        Manager.GoToState("B", Transition.Standard);
        Host.Step(0.1f);
        Assert.Equal((1, 1080 * (1 - Ease.OutCubic.Evaluate(0.5f)), 0, 1), PoseOf("B"));

        Settle();
        Manager.ShowPopup("P", Transition.Standard);
        Host.Step(0.1f);
        var opened = Ease.OutBack.Evaluate(0.5f);
        Assert.Equal(float.Lerp(0.92f, 1, opened), PoseOf("P").Scale, 0.001f);
        Assert.Equal(float.Lerp(-80, 0, opened), PoseOf("P").Y, 0.01f);
        Assert.Equal(0.5f, Stage.Find("Background")!.Require<UiGroup>().Alpha, 0.001f);
        Assert.Equal((1, 0, 0, 1), PoseOf("B"));
    }

    [Fact]
    public void ANewcomerIsDrawnOverAPageThatWasMadeAfterIt()
    {
        Stack("A B C");
        Manager.GoToState("A", TransitionType.Fade, doNotUnwindStack: true);
        Assert.Equal("C A", Shown);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.2f)]
    public void ThePictureOfTheOldScreenGoesHoweverShortTheNavigation(float seconds)
    {
        Stack("A B");
        var picture = Stage.Find(Transition.MainByTexture)!.GetBelow<RawImage>()!;
        Manager.SetNextAnimationDuration(seconds).GoBack(Transition.MainByTexture);
        Host.Step(0.05f);
        Assert.Equal((seconds > 0, seconds > 0, "A"), (picture.Enabled, IsInputBlocked, Shown));
        Assert.Equal(seconds > 0 ? 0.75f : 1, picture.Alpha, 0.001f);

        Settle();
        Assert.False(picture.Enabled || IsInputBlocked);
    }

    [Fact]
    public void AMarkedRectangleFollowsTheSafeAreaWithoutDrift()
    {
        var page = Template<PageProbe>("Notched");
        page.Object.Add(new UiRect("Bar") { new SMSafeAreaInsets { EdgeInsets = new EdgeInsets(0, 0.5f, 0, 1) } }.Stretch(10));
        Manager.AddStatesData([new ScreenStateDescription { Name = "Notched", MainPageTemplate = page }]);
        Device.Current.SafeArea = new Rect(0, 40, 1080, 1780);
        Stack("Notched");
        var bar = (UiRect)Stage.Find("Bar")!;
        Assert.Equal((new Vector2(10, 50), new Vector2(-10, -60)), (bar.OffsetMin, bar.OffsetMax));

        Device.Current.SafeArea = new Rect(0, 0, 1080, 1920);
        Host.Frames(2);
        Assert.Equal((new Vector2(10), new Vector2(-10)), (bar.OffsetMin, bar.OffsetMax));
    }

    [Fact]
    public void AnIdleFrameAllocatesNothing()
    {
        Stack("A");
        Manager.ShowUIOverlay("O");
        Settle();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Frames(10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private (float Alpha, float X, float Y, float Scale) PoseOf(string name)
    {
        var body = (UiRect)Element(name).Parent!;
        var (x, y) = (MathF.Round(body.AnchoredPosition.X, 2), MathF.Round(body.AnchoredPosition.Y, 2));
        return (body.Require<UiGroup>().Alpha, x, y, MathF.Round(body.LocalScale.X, 4));
    }
}
