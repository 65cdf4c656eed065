/*
 * Tests how transitions move, fade and cover pages, and how rectangles follow the safe area.
 * Several tests set the animation to one second, step the host by exact fractions and compare the
 * pose in mid-flight through PoseOf; Settle then runs the rest. Curtain and Pier are elements made
 * for these tests: one is a cover that holds a navigation back, the other notes the pages that
 * belong to its state. The last test measures what idle frames allocate.
 */
using Tidecall.Content;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

public sealed class TransitionTests : NavigationFixture
{
    /// <summary>
    /// At a quarter of the way three quarters of the distance remain: SlideFromBottom, which starts
    /// a screen height of 1920 below, is at -1440.
    /// </summary>
    [Theory]
    [InlineData(TransitionType.FadeFromRight, 0.25f, 243, 0, 1)]
    [InlineData(TransitionType.SlideFromBottom, 1, 0, -1440, 1)]
    [InlineData(TransitionType.InverseFadeZoom, 0.25f, 0, 0, 1.3f)]
    public void OnlyTheUpperPageMovesAndGoingBackMirrorsGoingForward(TransitionType type, float alpha, float x, float y, float scale)
    {
        Stack("A");
        Manager.SetNextAnimationDuration(1).GoToState("B", type);
        // This frame goes to making B, and the animation starts after it. Two steps of 0.125 then
        // add up to exactly 0.25, so the poses can be compared without tolerance.
        Host.Frames();
        Host.Run(0.25f, step: 0.125f);
        Assert.Equal((alpha, x, y, scale), PoseOf("B"));
        Assert.Equal(((1, 0, 0, 1), "A B"), (PoseOf("A"), Shown));

        Settle();
        Manager.SetNextAnimationDuration(1).GoBack(type);
        // Three quarters of the way back equal one quarter of the way in. No extra frame is
        // needed, as A still exists.
        Host.Run(0.75f, step: 0.125f);
        Assert.Equal((alpha, x, y, scale), PoseOf("B"));

        Settle();
        Assert.Equal((1, 0, 0, 1), PoseOf("B"));
    }

    [Fact]
    public void TheStandardTransitionSlidesPagesAndSpringsPopupsOpenFromTheFrameAfterTheirMaking()
    {
        Stack("A");
        Manager.GoToState("B", Transition.Standard);
        Assert.Equal("A", Shown);
        Host.Frames();
        Host.Step(0.1f);
        Assert.Equal((1, 1080 * (1 - Ease.OutCubic.Evaluate(0.5f)), 0, 1), PoseOf("B"));

        Settle();
        Manager.ShowPopup("P", Transition.Standard);
        Host.Frames();
        Host.Step(0.1f);
        // An ease of this kind can exceed 1 and float.Lerp does not clamp, so the popup may pass
        // its final size. The background's alpha follows plain time instead.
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
        // A was made before C and would be drawn under it unless it is moved up; the check comes
        // before the fade ends, while both are shown.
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
        // 0.05 of 0.2 s is a quarter, hence alpha 0.75; with 0 s the picture is already gone and
        // its alpha back at 1.
        Host.Step(0.05f);
        Assert.Equal((seconds > 0, seconds > 0, "A"), (picture.Enabled, IsInputBlocked, Shown));
        Assert.Equal(seconds > 0 ? 0.75f : 1, picture.Alpha, 0.001f);

        Settle();
        Assert.False(picture.Enabled || IsInputBlocked);
    }

    [Theory]
    [InlineData(true, "Curtain.Start B.Show Curtain.Half B.Front> Curtain.End")]
    [InlineData(false, "Curtain.Start B.Show Curtain.Half Curtain.End B.Front>")]
    public void ACoverMadeFromATemplateHoldsTheNavigationBackAndIsKeptForItsNextUse(bool outlastsArrival, string order)
    {
        var record = new SMTransitionAnimation
        {
            Name = "Curtain",
            FullScreenTransitionTemplate = new UiRect("Curtain").Add(new Curtain()),
            FullScreenTransitionIsRemovedAfterNewStateIsInForeground = outlastsArrival,
        };
        Manager.AddTransitionsData([record]);
        Stack("A");
        Manager.GoToState("B", "Curtain");
        Host.Frames();
        // The cover still holds the navigation back, so A is shown, and the 0 tells that a record
        // in use is not removed.
        Assert.Equal(("A", 0), (Shown, Manager.RemoveTransitionsData([record])));

        // Keeps only the words of the expected order and the first of each, since Half is noted at
        // every step from the middle on.
        Assert.Equal(order, string.Join(' ', Settle().Split(' ').Where(order.Split(' ').Contains).Distinct()));
        Manager.GoBack("Curtain");
        Settle();
        Assert.False(Assert.Single(Stage.GetAllBelow<Curtain>(includeInactive: true)).Object.Active);

        Assert.Equal(1, Manager.RemoveTransitionsData([record]));
        Host.Frames();
        Assert.Empty(Stage.GetAllBelow<Curtain>(includeInactive: true));
    }

    [Fact]
    public void TheAnimatorTransitionHoldsThePagesAnimatorAtItsOwnProgress()
    {
        var page = Template<PageProbe>("Drawer");
        page.Object.Add(new UiRect("Lid"));
        // Linear clips make the numbers plain: Entry brings the lid from 100 to 0, so a quarter
        // gives 75. Going back does not mirror this but plays Exit, from 0 to -100, and gives -25.
        page.Object.AddAnimator(new ControllerBuilder("Drawer").State("Idle")
            .State(new ClipBuilder("Entry").Eased(Ease.Linear).Slide("Lid", (0, 100, 0), (100, 0, 0)))
            .State(new ClipBuilder("Exit").Eased(Ease.Linear).Slide("Lid", (0, 0, 0), (100, -100, 0))));
        Manager.AddStatesData([new ScreenStateDescription { Name = "Drawer", MainPageTemplate = page }]);
        Stack("A");

        Manager.SetNextAnimationDuration(1).GoToState("Drawer", TransitionType.Animator);
        Host.Frames();
        Host.Run(0.25f, step: 0.125f);
        var lid = (UiRect)Stage.Find("Lid")!;
        Assert.Equal(75, lid.AnchoredPosition.X, 1f);
        Settle();
        Assert.Equal(0, lid.AnchoredPosition.X, 0.01f);

        Manager.SetNextAnimationDuration(1).GoBack(TransitionType.Animator);
        Host.Run(0.25f, step: 0.125f);
        Assert.Equal(-25, lid.AnchoredPosition.X, 1f);
    }

    [Fact]
    public void AllElementsOfAStateComeAndGoTogetherAndOneWithoutAHandlerIsLeftOut()
    {
        Manager.AddStatesData(
        [
            new ScreenStateDescription
            {
                Name = "Dock",
                MainPageTemplate = Template<PageProbe>("Main"),
                OtherPageTemplates =
                [
                    new() { CanvasIdentifier = "Nowhere", PageTemplate = Template<PageProbe>("Lost") },
                    new() { CanvasIdentifier = "Popups", PageTemplate = Template<PageProbe>("Side") },
                ],
                MainWorldElementTemplate = new SceneObject("Pier").Add(new Pier()),
            },
        ]);
        Stack("A");
        Manager.SetNextAnimationDuration(1).GoToState("Dock", TransitionType.Fade);
        Host.Frames();
        Host.Run(0.25f, step: 0.125f);
        Assert.Equal((0.25f, 0.25f), (PoseOf("Main").Alpha, PoseOf("Side").Alpha));

        Assert.EndsWith("Main.Front> Side.First0 Side.Front>", Settle());
        Assert.Equal("Pier Main Side", Shown);
        // No canvas takes the page Lost, yet its place stays, as null between Main and Side.
        Assert.Equal(["Main", null, "Side"], Element("Pier").Require<Pier>().Pages);

        Manager.GoBack(TransitionType.None);
        Assert.Equal("A", Shown);
    }

    [Fact]
    public void ARectangleThatTheSafeAreaTurnsInsideOutEndsEmptyAtItsEdge()
    {
        var page = Template<PageProbe>("Narrow");
        var marker = new SMSafeAreaInsets { EdgeInsets = new EdgeInsets(1, 0, 0, 0) };
        var strip = new UiRect("Strip") { marker };
        page.Object.Add(strip);
        (strip.AnchorMin, strip.AnchorMax) = (Vector2.Zero, Vector2.UnitY);
        // The strip reaches from 0 to 20 and the safe area begins at 50. Only the left edge is
        // inset, which would put it beyond the right one, so both end at 50.
        strip.SetOffsets(Vector2.Zero, new Vector2(20, 0));
        Manager.AddStatesData([new ScreenStateDescription { Name = "Narrow", MainPageTemplate = page }]);
        Device.Current.SafeArea = new Rect(50, 0, 1030, 1920);
        Stack("Narrow");

        var fitted = (UiRect)Stage.Find("Strip")!;
        Assert.Equal((50, 50), (fitted.OffsetMin.X, fitted.OffsetMax.X));
        Assert.Single(Host.Log, line => line.Text.Contains("falls short of the safe area"));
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
        // The safe area leaves 40 below and 1920 - 40 - 1780 = 100 above. The bottom takes it
        // whole, 10 + 40 = 50; the top takes half, 10 + 50 = 60.
        Assert.Equal((new Vector2(10, 50), new Vector2(-10, -60)), (bar.OffsetMin, bar.OffsetMax));

        // With nothing to keep clear the offsets must return to 10, so they cannot be worked out
        // from the already shifted ones.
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
        // Read after Settle, so that showing is not counted; the difference is taken before
        // Assert.Equal runs, so its own work is not either.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Frames(10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Reads the element's parent, which is what transitions move. Position and scale are rounded
    /// but alpha is not, so a test that compares whole poses needs steps that give an exact alpha.
    /// </summary>
    private (float Alpha, float X, float Y, float Scale) PoseOf(string name)
    {
        var body = (UiRect)Element(name).Parent!;
        var (x, y) = (MathF.Round(body.AnchoredPosition.X, 2), MathF.Round(body.AnchoredPosition.Y, 2));
        return (body.Require<UiGroup>().Alpha, x, y, MathF.Round(body.LocalScale.X, 4));
    }

    private sealed class Curtain : SMFullScreenTransition
    {
        public override void OnTransitionStarted() => Note("Start");
        public override bool BeforeTransitionActs(int iteration) => iteration == 3;
        public override void OnAnimation(float normTime, bool forward) => Note(normTime < 0.5f ? "Rise" : "Half");
        public override void OnTransitionEnded() => Note("End");

        private void Note(string call) => Journal.Note(this, call);
    }

    private sealed class Pier : SMWorldElement
    {
        public List<string?> Pages { get; } = [];

        /// <summary>
        /// Main comes first and the others keep their order; a missing page adds null, so places
        /// still match the templates.
        /// </summary>
        public override void OnCrossReference(
            SMPage? main,
            ActiveScreenState.PageInstanceDefinition[] others,
            SMWorldElement? world,
            ActiveScreenState.WorldElementInstanceDefinition[] otherWorlds) =>
            Pages.AddRange(others.Select(other => other.PageInstance).Prepend(main).Select(page => page?.Object.Name));
    }
}
