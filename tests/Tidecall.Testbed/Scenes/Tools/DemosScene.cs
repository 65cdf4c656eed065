/*
 * Scrolls a long demo list to its end, then puts a cross-promotion icon over the same canvas and
 * drags it away. The icon must wait where it was dropped, return to its first place and not take
 * the drag for a click.
 */
using Tidecall.Game.Analytics;
using Tidecall.Game.DevTools;

namespace Tidecall.Testbed;

/// <summary>The list of 500 rows, with the icon of a cross-promotion over it.</summary>
public sealed class DemosScene : TestScene
{
    protected override void Play()
    {
        var canvas = Show(null);
        var list = Resources.Require<UiRect>("DevTools/OptimizedScrollViewDemo").Copy(canvas).Require<OptimizedScrollViewDemo>();
        Host.Run(0.3f);
        // Zero is the bottom of the list, and the rows count from 0, so the last of 500 reads 499.
        list.OptimizedScrollRect.VerticalPosition = 0;
        Host.Run(0.5f);
        Check("the rows end with 499", Host.Shows("499") && !Host.Shows("500"));

        Step("an icon is pushed onto the screen");
        var clicks = 0;
        var image = Art.Sprite("loading-illustration").Texture;
        using var creator = new CrosspromoIconCreator(canvas.Require<Canvas>(), new Vector2(0, 0.8f), "Test!", image, () => clicks++);
        Host.Run(0.3f);
        var icon = Scenes.Find<CrosspromoIconDragger>()!.UiRect;
        var (home, middle) = (icon.WorldRect, Device.Current.ScreenSize / 2);
        // The limit is 3% of half the width: on a screen 1000 wide, the icon's left edge must lie
        // between 0 and 15.
        Check("it is inside the left edge", home.X >= 0 && home.X < middle.X * 0.03f);
        Picture("icon");

        Step("drag it, and it glides home");
        Host.Drag(home.Center, middle, frames: 40);
        Host.Run(0.8f);
        Check("it stays for a second", Vector2.Distance(icon.WorldRect.Center, middle) < 20);
        // That makes 2.3 seconds since the drop: still there after 0.8, home after the rest.
        Host.Run(1.5f);
        Check("it is home, unclicked", Vector2.Distance(icon.WorldRect.Center, home.Center) < 1 && clicks == 0);
    }
}
