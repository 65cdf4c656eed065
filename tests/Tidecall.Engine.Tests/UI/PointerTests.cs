/*
 * Drives the UI with pointer, wheel and keys, and checks which object gets a tap, what lists and
 * controls do with it and how a text field is edited. Input goes through the host's helpers or
 * straight into Input.Queue, and takes effect when the host runs a frame. Probe writes down the
 * events it receives, so that their order can be compared. Many tests depend on time: taps close
 * together count as one, and lists need a while to come to rest.
 */
namespace Tidecall.Engine.Tests.UI;

public sealed class PointerTests : UiTest
{
    private static readonly Vector2 Inside = new(50, 50);

    [Theory]
    [InlineData("clear colour", true)]
    [InlineData("locked group", true)]
    [InlineData("no taps", false)]
    [InlineData("group alpha 0", false)]
    [InlineData("group lets through", false)]
    [InlineData("canvas off", false)]
    [InlineData("canvas lets through", false)]
    [InlineData("inactive", false)]
    [InlineData("masked", false)]
    [InlineData("destroyed", false)]
    public void WhatLiesAboveStopsTapsOrLetsThemThrough(string change, bool stops)
    {
        var (below, above, group, canvas) = (Solid(), Solid(), new UiGroup(), new Canvas());
        Box(Root, 0, 0, 100, 100, below);
        var layer = Box(Root, 0, 0, 100, 100, group, canvas);
        Box(layer, 0, 0, 100, 100, above);
        // HitTest is called without a frame in between, so each change must count at once. The
        // mask cuts 60 from the left, which leaves the point at x 50 outside. A clear colour or a
        // locked group still stops the tap.
        Action apply = change switch
        {
            "clear colour" => () => above.Color = Color.Clear,
            "locked group" => () => group.Interactable = false,
            "no taps" => () => above.TakesTaps = false,
            "group alpha 0" => () => group.Alpha = 0,
            "group lets through" => () => group.BlocksInput = false,
            "canvas off" => () => canvas.Enabled = false,
            "canvas lets through" => () => canvas.TakesTaps = false,
            "inactive" => () => layer.Active = false,
            "masked" => () => layer.Add(new RectMask { Insets = new Vector4(60, 0, 0, 0) }),
            _ => layer.Destroy,
        };
        apply();

        Assert.Same(stops ? above : below, UiSystem.Current.HitTest(Inside));
    }

    [Fact]
    public void CanvasesLieInTheirOrderAndFollowTheWindow()
    {
        // The canvas with the higher order is added first, so the order of adding cannot be what
        // puts it on top. The point tested lies in the far corner of the resized window.
        var top = Host.Add(new UiRect { new Canvas { Order = 5 }, Solid() });
        Host.Add(new UiRect { new Canvas { Order = 1 }, Solid() });
        Device.Current.ScreenSize = new Vector2(1600, 960);
        Host.Frames();

        Assert.Same(top, UiSystem.Current.HitTest(new Vector2(1590, 950))!.Object);
        Assert.Equal((new Vector2(3200, 1920), new Rect(0, 0, 1600, 960)), (top.Size, top.WorldRect));
    }

    [Fact]
    public void ATapWithinOneFrameIsWholeAndTheButtonReadsAsUpDuringUp()
    {
        var probe = new Probe();
        // The probe sits on the parent of the solid box, so the events also have to find their way
        // up from what was hit.
        Box(Box(Root, 0, 0, 100, 100, probe), 0, 0, 100, 100, Solid());
        Input.Queue.MovePointer(Inside);
        Input.Queue.PressPointer();
        Input.Queue.ReleasePointer();
        Host.Frames();

        // A plain "up" shows that the pointer no longer read as held while the handler ran.
        Assert.Equal(["enter", "down", "up", "click"], probe.Events);
        Assert.True(Input.PointerWentDown && Input.PointerWentUp);
        Host.Frames();
        Assert.False(Input.PointerWentDown || Input.PointerWentUp);
    }

    [Fact]
    public void UpFindsThePressedObjectWhereverThePointerIs()
    {
        var probe = new Probe();
        Box(Root, 0, 0, 100, 100, Solid(), probe);
        Host.Drag(Inside, new Vector2(500, 500));

        // The release at (500, 500) is far outside the box: the pressed object is still told of
        // it, but it is no click.
        Assert.Equal(["enter", "down", "exit", "up"], probe.Events);
    }

    [Fact]
    public void APressThatIsCancelledIsNoTapAndHoldsNothing()
    {
        var probe = new Probe();
        Box(Root, 0, 0, 100, 100, Solid(), probe);
        Host.Press(Inside);
        Input.Queue.CancelPointer();
        Host.Frames();
        Assert.False(Input.IsPointerHeld);
        Host.Release();

        // The cancel gives the handler its "up" while the pointer still reads as held. The real
        // release afterwards adds nothing.
        Assert.Equal(["enter", "down", "up, still held"], probe.Events);
    }

    [Fact]
    public void ScrollingAListPressesNothing()
    {
        var (row, ground) = (new Probe(), new Probe());
        var list = List();
        list.Object.Add(ground);
        // The first drag leaves the list moved and perhaps coasting. Speed and position are reset
        // because a press on a moving list only stops it and would not reach the row.
        Host.Drag(new Vector2(50, 10), new Vector2(50, 200));
        (list.Velocity, list.VerticalPosition) = (Vector2.Zero, 1);
        Box(list.Content, 0, 1000, 200, 400, Solid(), row);
        Host.Drag(Inside, new Vector2(50, 150));

        // The list takes the press over once the drag scrolls it, so the row gets its "up" early,
        // with the pointer still held, and no click.
        Assert.Equal(["enter", "down", "up, still held"], row.Events);
        Assert.DoesNotContain("click", ground.Events);
        Assert.True(list.VerticalPosition < 1);
    }

    /// <summary>
    /// A slip of 20 is still a tap, 60 scrolls. Sideways movement does not count against a tap
    /// here, and content 300 long has nothing to scroll, so even 60 stays a tap.
    /// </summary>
    [Theory]
    [InlineData(1400, 0, 20, true)]
    [InlineData(1400, 0, 60, false)]
    [InlineData(1400, 50, 3, true)]
    [InlineData(300, 0, 60, true)]
    public void APressThatScrollsNothingIsATap(float length, float slipX, float slipY, bool isTap)
    {
        Device.Current.ScreenSize = new Vector2(372, 660);
        var (list, row, clicks) = (List(), new Button(), 0);
        row.Clicked += () => clicks++;
        list.Content.SetSize(Axis.Vertical, length);
        Box(list.Content, 0, 0, 200, length, Solid(), row);
        Host.Run(2);

        var place = new Vector2(10, 50);
        Host.Drag(place, place + new Vector2(slipX, slipY));
        // Click and scroll exclude each other: either one click and the list untouched, or no
        // click and the list moved.
        Assert.Equal((isTap ? 1 : 0, isTap), (clicks, list.VerticalPosition == 1));
    }

    /// <summary>
    /// The second tap is swallowed if it comes soon and near: 0.5 s and 20 units still are, 0.7 s
    /// or 300 units are not.
    /// </summary>
    [Theory]
    [InlineData(0.15f, 20, true)]
    [InlineData(0.5f, 20, true)]
    [InlineData(0.15f, 300, false)]
    [InlineData(0.7f, 0, false)]
    public void ADoubleTapIsOneTap(float pause, float distance, bool isOne)
    {
        var (button, clicks, ups) = (new Button(), 0, 0);
        Box(Root, 0, 0, 600, 600, Solid(), button);
        button.Clicked += () => clicks++;
        Host.On(Phase.Update, () => ups += Input.PointerWentUp ? 1 : 0);

        Host.Tap(Inside);
        // The two frames taken off are those of the tap itself, so that pause runs from one tap to
        // the next.
        Host.Run(pause - 2 * TestHost.FrameSeconds);
        Host.Tap(Inside + new Vector2(distance, 0));
        // The swallowed tap is missing from Input.PointerWentUp as well, not just from the
        // button's clicks.
        Assert.Equal(isOne ? (1, 1) : (2, 2), (clicks, ups));

        Host.Run(1);
        Host.Tap(Inside);
        Assert.Equal(isOne ? (2, 2) : (3, 3), (clicks, ups));
    }

    [Theory]
    [InlineData(0.15f)]
    [InlineData(0.5f)]
    public void WhoeverGoesOnTappingMeansIt(float pause)
    {
        var (button, card, clicks, cardClicks) = (new Button(), new Button(), 0, 0);
        Box(Root, 0, 0, 600, 600, Solid(), button);
        var cover = Box(Root, 0, 0, 600, 600, Solid(), card);
        cover.Active = false;
        // The card opens at exactly the ninth click. With the second tap swallowed, that is the
        // tenth tap, after which GoOn continues for 2.4 s on the card.
        button.Clicked += () => cover.Active = ++clicks == 9;
        card.Clicked += () => cardClicks++;

        // The second is the rest of a double tap, and so is whatever falls on the card that the last one has opened.
        GoOn(10 * pause + 2.4f);
        Assert.Equal((9, 0), (clicks, cardClicks));

        // By now he has seen the card.
        GoOn(1);
        Assert.True(cardClicks > 0);

        void GoOn(float seconds)
        {
            for (; seconds > 0; seconds -= pause)
            {
                Host.Tap(Inside);
                Host.Run(pause - 2 * TestHost.FrameSeconds);
            }
        }
    }

    [Fact]
    public void ASecondHalfOfADoubleTapThatSlipsScrollsNothing()
    {
        var (list, place) = (List(), new Vector2(10, 50));
        list.Content.SetSize(Axis.Vertical, 1400);
        Box(list.Content, 0, 0, 200, 1400, Solid(), new Button());
        Host.Run(2);

        Host.Tap(place);
        // This press follows the tap at once and so belongs to the same double tap; its slip of 20
        // must leave the list exactly at 1.
        Host.Drag(place, place + new Vector2(0, 20));
        Assert.Equal(1, list.VerticalPosition);
    }

    [Fact]
    public void APressThatStopsAListInFlightPressesNothingOnIt()
    {
        var (list, button) = (List(), new Button());
        var clicks = 0;
        button.Clicked += () => clicks++;
        Box(list.Content, 0, 0, 200, 1400, Solid(), button);
        list.Velocity = new Vector2(0, 2000);
        Host.Frames(5);

        Host.Tap(Inside);
        Assert.Equal((Vector2.Zero, 0), (list.Velocity, clicks));
        // The tap that stopped the list does not count as the first of a double tap, so this one
        // clicks although it follows at once.
        Host.Tap(Inside);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ControlsReactUnlessAGroupAboveLocksThem()
    {
        var (group, button, toggle, slider) = (new UiGroup(), new Button(), new Toggle(), new Slider { Max = 10, WholeNumbers = true });
        // The inner group is never locked itself; the lock has to come down through it from the
        // outer one.
        var inner = Box(Box(Root, 0, 0, 600, 100, group), 0, 0, 600, 100, new UiGroup());
        Box(inner, 0, 0, 100, 100, Solid(), button);
        Box(inner, 100, 0, 100, 100, Solid(), toggle);
        Box(inner, 200, 0, 400, 100, Solid(), slider);
        var clicks = 0;
        button.Clicked += () => clicks++;

        // The slider spans x 200 to 600, so 485 gives 285 / 400 * 10 = 7.1, rounded to 7. The
        // second round runs with the group locked and must change nothing, though 900 lies beyond
        // the slider's end.
        foreach (var target in new[] { 485, 900 })
        {
            Host.Tap(button);
            Host.Tap(toggle);
            Host.Drag(new Vector2(210, 50), new Vector2(target, 300));
            Assert.Equal((1, true, 7f), (clicks, toggle.IsOn, slider.Value));
            group.Interactable = false;
        }
    }

    [Fact]
    public void AListCoastsSpringsBackAndTellsOfEveryMove()
    {
        var list = List();
        var told = new List<float>();
        list.Scrolled += position => told.Add(position.Y);
        Host.Drag(Inside, new Vector2(50, 250));
        var atRelease = list.VerticalPosition;
        Host.Run(5);
        // The list has to travel on by itself after the release and then stop, with the last
        // position told equal to the final one.
        Assert.True(list.VerticalPosition < atRelease - 0.2f);
        Assert.Equal((Vector2.Zero, list.VerticalPosition), (list.Velocity, told[^1]));

        list.VerticalPosition = 1;
        Assert.Equal(400, list.Content.WorldRect.Max.Y, 0.01);
        Host.Drag(new Vector2(50, 350), Inside);
        // The pointer goes down by 300, but the content's top leaves 400 by only 20 to 200: past
        // its end the list gives way less than it is pulled.
        Assert.InRange(list.Content.WorldRect.Max.Y, 200, 380);
        Host.Run(2);
        Assert.Equal(1, list.VerticalPosition, 0.0001);
    }

    [Theory]
    [InlineData(-1, 0.84f)]
    [InlineData(-50, 0)]
    [InlineData(3, 1)]
    public void TheWheelScrollsNoFurtherThanTheEnds(float notches, float position)
    {
        var list = List();
        Host.TurnWheel(list, notches);
        Host.Run(1);

        Assert.Equal(position, list.VerticalPosition, 0.001);
    }

    [Fact]
    public void TheScrollBarMovesTheListAndHidesWhenAllFits()
    {
        var (list, group) = (List(), new UiGroup());
        var track = Box(Root, 300, 0, 20, 400, Solid(), group);
        track.Add(new ScrollBar { View = list, Thumb = Box(track, 0, 0, 0, 0).Stretch() });
        // Dragging from the top of the track to its foot takes the list from 1 to 0.
        Host.Drag(new Vector2(310, 390), new Vector2(310, 0));
        Assert.Equal(0, list.VerticalPosition, 0.001);

        list.Content.SetSize(Axis.Vertical, 300);
        Host.Run(2);
        Assert.Equal(0, group.Alpha);
        // The list stood at its lower end, yet content that has become shorter than the view must
        // rest against the top.
        Assert.Equal(400, list.Content.WorldRect.Max.Y, 0.01);
    }

    [Fact]
    public void AFieldIsEditedUntilEscapeWhichIsThenNoBackKey()
    {
        var label = new Label();
        var rect = Box(Root, 0, 0, 400, 100, Solid());
        Box(rect, 0, 0, 400, 100, label);
        var field = rect.Add(new TextField { Label = label, CharacterLimit = 6 });
        var ended = new List<string>();
        field.EditEnded += ended.Add;

        // Typed before the field is tapped, so it must not arrive.
        Host.Type("lost");
        Host.Tap(field);
        Host.Type("Marlowe");
        Host.PressKeys(Key.Left);
        Host.PressKeys(Key.Backspace);
        // The limit of 6 cuts the name to "Marlow". One step left and a backspace then remove the
        // o.
        Assert.Equal("Marlw", label.Text);

        Device.Current.WriteClipboard("Finn\r\n");
        Host.PressKeys(Key.LeftControl, Key.A);
        Host.PressKeys(Key.LeftControl, Key.V);
        Host.PressBack();
        // The paste replaces the selected text and loses its line break. The first back key only
        // ends the editing; the next one reaches the rest of the program as Escape.
        Assert.Equal(["Finn"], ended);
        Assert.False(Input.WasReleased(Key.Escape));
        Host.PressBack();
        Assert.True(Input.WasReleased(Key.Escape));
    }

    [Fact]
    public void AFieldIsSelectedCutAndPastedAsOnAnyDesktopAndRefusesWhatItsFontLacks()
    {
        var font = new Font { Texture = new Texture(), Glyphs = [.. " SeaWolfth".Select(letter => new Glyph(letter, 1, default, default))] };
        var label = new Label { Font = font };
        var rect = Box(Root, 0, 0, 400, 100, Solid());
        Box(rect, 0, 0, 400, 100, label);
        var hint = Box(rect, 0, 0, 400, 100);
        var field = rect.Add(new TextField { Label = label, Placeholder = hint });
        var refusals = 0;
        field.LetterRefused += () => refusals++;
        Assert.True(hint.Active);

        Host.Tap(field);
        Assert.False(hint.Active);
        Device.Current.WriteClipboard("Sea\r\nWolf\tof the");
        Host.PressKeys(Key.LeftControl, Key.V);
        // A line break of two characters and a tab each become one blank, and neither counts as a
        // refused letter.
        Assert.Equal(("Sea Wolf of the", 0), (field.Text, refusals));

        Host.PressKeys(Key.Home);
        for (var letter = 0; letter < 4; letter++)
            Host.PressKeys(Key.LeftShift, Key.Right);
        Host.PressKeys(Key.LeftControl, Key.X);
        Assert.Equal(("Wolf of the", "Sea "), (field.Text, Host.Clipboard));

        Host.PressKeys(Key.LeftShift, Key.End);
        Host.Type("λ");
        // A refused letter must not delete the selection either. The W typed next, which the font
        // has, replaces it.
        Assert.Equal(("Wolf of the", 1), (field.Text, refusals));
        Host.Type("W");
        Assert.Equal("W", field.Text);
    }

    private sealed class Probe : Component, IPressHandler, IHoverHandler, IClickHandler
    {
        public List<string> Events { get; } = [];

        public void OnPointerDown(PointerEvent pointer) => Events.Add("down");

        /// <summary>
        /// Records whether the pointer still reads as held, which tells a press that was taken away
        /// from one that was let go.
        /// </summary>
        public void OnPointerUp(PointerEvent pointer) => Events.Add(Input.IsPointerHeld ? "up, still held" : "up");

        public void OnPointerEnter(PointerEvent pointer) => Events.Add("enter");

        public void OnPointerExit(PointerEvent pointer) => Events.Add("exit");

        public void OnClick(PointerEvent pointer) => Events.Add("click");
    }
}
