/*
 * Puts tooltips through a simulated interface, a page with one button and a tooltip canvas, and
 * checks where they stand and what closes or replaces them. xUnit makes a new instance for each
 * test, so the constructor builds the page and Dispose takes it down. A request reaches the canvas
 * by a tap on the button, once its tooltip data is set, or by a message that Ask publishes on the
 * host's hub. The host then runs simulated seconds so that animations can play before Shown is
 * read. Problems still recorded at the end fail the test.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Game.Tests.UI;

public sealed class TooltipTests : IDisposable
{
    private readonly InterfaceHost host = new();
    private readonly UiRect screen = Screen("Page");
    private readonly UberUiComponent button;

    public TooltipTests()
    {
        button = screen.Button("Go", Tone.Gold, At(400, 860, 200, 200));
        var layer = screen.Area("Tooltips");
        layer.Add(new TooltipCanvas
        {
            CanvasGroup = layer.Add(new UiGroup()),
            TooltipsTemplates = [Piece("First", 100, 60).Add(new View<First>()), Piece("Second", 100, 60).Add(new View<Second>())],
        });
        host.Show(screen);
    }

    private List<TooltipView> Shown => screen.GetAllBelow<TooltipView>();

    public void Dispose()
    {
        // Copied before the host goes and asserted last, so that the host is disposed even when
        // the assertion fails.
        var problems = host.Problems.ToList();
        host.Dispose();
        Assert.Empty(problems);
    }

    /// <summary>
    /// The button spans x 400 to 600 and y 860 to 1060, and the gap is 10. Left gives x 400 - 10 -
    /// 100 = 290 and y 960 - 30 = 930, while UpLeft lines up the left edges at 400. The rows hold
    /// full-size figures, which the halved window divides by two.
    /// </summary>
    [Theory]
    [InlineData(TooltipOrientation.None, 450, 1070)]
    [InlineData(TooltipOrientation.Down, 450, 790)]
    [InlineData(TooltipOrientation.Left, 290, 930)]
    [InlineData(TooltipOrientation.Right, 610, 930)]
    [InlineData(TooltipOrientation.UpLeft, 400, 1070)]
    [InlineData(TooltipOrientation.DownRight, 500, 790)]
    public void ATooltipStandsBesideItsCallerInAHalfSizeWindow(TooltipOrientation orientation, float x, float y)
    {
        Device.Current.ScreenSize /= 2;
        Ask(new First { Orientation = orientation });
        host.Run(0.4f);

        Assert.Equal(new Rect(x / 2, y / 2, 50, 30), Shown.Single().Content.WorldRect);
    }

    [Fact]
    public void ATooltipStaysInsideTheWindow()
    {
        // Moves the button's centre from x 500 to 10. A centred tooltip would start at -40, but it
        // is held 10 inside the window's edge.
        button.UiRect.AnchoredPosition -= new Vector2(490, 0);
        Ask(new First());
        host.Run(0.4f);

        Assert.Equal(10, Shown.Single().Content.WorldRect.X, 0.01);
    }

    [Fact]
    public void TheTapThatAsksLeavesItAndTheNextTapAPopupOrItsTimeEndsIt()
    {
        button.Tooltip.SetData(new First { OverrideDefaultDuration = TimeSpan.FromSeconds(2) }, 1);
        host.Tap(button);
        host.Run(1);
        Assert.Single(Shown);
        host.Tap(Vector2.One);
        host.Run(0.4f);
        Assert.Empty(Shown);

        host.Tap(button);
        host.Run(1);
        Assert.Single(Shown);
        host.Tap(button);
        host.Run(1);
        Assert.Empty(Shown);

        // No second tap follows here: the 2 seconds set above run out within the 3.
        host.Tap(button);
        host.Run(3);
        Assert.Empty(Shown);

        Ask(new First());
        host.Run(1);
        host.Hub.PublishMessage(new Message.ScreenManager.PopupShown(new ConfirmationPopup()));
        host.Run(0.4f);
        Assert.Empty(Shown);

        // Without an override the tooltip is still there after 6 seconds and gone by 8.
        Ask(new First());
        host.Run(6);
        Assert.Single(Shown);
        host.Run(2);
        Assert.Empty(Shown);
    }

    [Fact]
    public void OneThatWaitsForItsTurnNeverComesOverAPopup()
    {
        button.Tooltip.SetData(new First(), 1);
        host.Tap(button);
        host.Run(1);
        // First is still up, so Second has to wait for it to close, and the popup comes 0.05
        // seconds into that wait.
        host.Hub.PublishMessage(new Message.Ui.ShowTooltip(new Second(), button.ButtonRect));
        host.Run(0.05f);
        host.Hub.PublishMessage(new Message.ScreenManager.PopupShown(new ConfirmationPopup()));
        host.Run(0.6f);
        Assert.Empty(Shown);
    }

    [Fact]
    public void OneThatIsStillArrivingEndsWithTheNextPageOrPopupOrTheBackKeyButNotWithTheTapThatAsked()
    {
        object[] ends =
        [
            new Message.ScreenManager.PopupShown(new ConfirmationPopup()), new Message.ScreenManager.PageShown(new PageProbe()),
            new Message.UserInput.OnBackButtonPressed(),
        ];
        foreach (var end in ends)
        {
            button.Tooltip.SetData(new First(), 1);
            host.Tap(button);
            host.Run(0.1f);
            Assert.Single(Shown);
            host.Hub.PublishMessage(end);
            host.Run(0.4f);
            Assert.Empty(Shown);
        }
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    public void ANewRequestReplacesTheOldOneEvenWhileThatIsOpening(float pause)
    {
        Ask(new First());
        host.Run(pause);
        Ask(new First());
        Ask(new Second());
        host.Run(0.7f);

        // The last of the requests made in a row wins, and the full scale shows that its opening
        // ran to the end.
        Assert.IsType<Second>(Shown.Single().Data);
        Assert.Equal(Vector3.One, Shown.Single().Content.LocalScale);
    }

    [Fact]
    public void ARequestWhileTheLastOneClosesByItselfIsNotLost()
    {
        Ask(new First());
        host.Run(0.4f);
        // A scale other than one is the sign that the tooltip's time is up and it has begun to
        // close.
        host.RunUntil(() => Shown.Single().Content.LocalScale != Vector3.One);
        Ask(new Second());
        host.Run(0.7f);

        Assert.IsType<Second>(Shown.Single().Data);
    }

    [Fact]
    public void DataWithoutAViewIsReported()
    {
        Ask(InformationTooltipData.ByText("?", TooltipOrientation.Up));

        Assert.Contains("Could not find a tooltip for type InformationTooltipData", host.Problems.Single().ToString());
        // Dispose would otherwise fail the test over the very problem it expects.
        host.Log.Clear();
    }

    [Fact]
    public void TheGamesOverlayFillsInTheFiguresOfACondition()
    {
        // The page's own canvas has templates for First and Second alone, so it is switched off
        // and the game's overlay takes the request.
        screen.GetBelow<TooltipCanvas>()!.Enabled = false;
        host.Screens.EnqueueShowUIOverlay(SMItem.SMOverlay.TooltipOverlay);
        host.Frames(2);
        var condition = new AvailabilityConditionEntry { CurrentStage = new ConditionExpression(">=12") };
        var key = FixedTexts.Key("Stage {currentStage}, level {characterLevel}");
        Ask(AvailabilityConditionTooltipData.ByCondition(condition, key, TooltipOrientation.Up));
        host.Run(0.4f);

        Assert.True(host.Shows("Stage 12, level 0"));
    }

    private void Ask(TooltipData data) => host.Hub.PublishMessage(new Message.Ui.ShowTooltip(data, button.UiRect));

    private sealed class First : TooltipData;

    private sealed class Second : TooltipData;

    private sealed class View<T> : TooltipView<T> where T : TooltipData
    {
        protected override Task Initialize(T data, CancellationToken token) => Task.CompletedTask;
    }
}
