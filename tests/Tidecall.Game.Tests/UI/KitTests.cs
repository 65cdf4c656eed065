/*
 * Checks the building blocks of the interface kit: where nested pieces land on screens of
 * different shapes, whether an idle page allocates memory, and whether similar texts get separate
 * keys. The layout and allocation tests each show a page on an InterfaceHost of their own, while
 * the key test needs no host.
 */
using Tidecall.Content.UI;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Game.Tests.UI;

public sealed class KitTests
{
    /// <summary>
    /// The design is 1080 by 1920. A height of 2400 adds 480, which the tall card takes up; a width
    /// of 3000 adds 1920, and half of it moves the card from 100 to 1060.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, 100, 0, 0)]
    [InlineData(1080, 2400, 100, 480, 0)]
    [InlineData(3000, 1920, 1060, 0, 860)]
    public void NestedPlacesAreTheDesignsAndKeepToTheirPins(float width, float height, float cardX, float growth, float hudX)
    {
        using var host = new InterfaceHost();
        Device.Current.ScreenSize = new Vector2(width, height);
        var page = new PageFrame("Page", "Title");
        var sheet = page.Sheet(top: 300);
        var card = sheet.Card(At(100, 400, 880, 900).Tall);
        var footer = card.Well(At(100, 1200, 400, 100).Bottom);
        var hud = page.Root.HudFrame().Area("Corner", At(0, 0, 50, 50).Left);
        host.Show(page.Root);

        // Places count from the top and world rectangles from the bottom: 1920 - 400 - 900 = 620.
        // The footer's 1920 - 1200 - 100 gives 620 too, so nested places are measured on the page,
        // not from their parent.
        Assert.Equal(new Rect(cardX, 620, 880, 900 + growth), card.WorldRect);
        Assert.Equal(new Rect(cardX, 620, 400, 100), footer.WorldRect);
        Assert.Equal(new Rect(hudX, height - 50, 50, 50), hud.WorldRect);
    }

    [Fact]
    public void AnIdlePageAllocatesNothing()
    {
        using var host = new InterfaceHost();
        var page = new PageFrame("Page", "Title", "harbour-background");
        var card = page.Sheet(top: 300).ScrollList(At(64, 340, 950, 1200)).Content.Card(Size(900, 2000));
        card.Button("Go", Tone.Gold, At(20, 20, 300, 128), "icon-coin").WithId(UiElementId.MapButton).Highlight().Active = true;
        var field = card.Field(At(20, 200, 600, 100), "Name");
        host.Show(page.Root);
        host.Tap(field);
        // Lets work that happens once, after showing and tapping, finish before the measurement.
        host.Run(2);

        // The counter belongs to this thread and only grows, so the difference is what one second
        // of frames allocated on it.
        var before = GC.GetAllocatedBytesForCurrentThread();
        host.Run(1);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void TextsThatDifferOnlyInCaseSignsOrTheirEndsGetKeysOfTheirOwn()
    {
        // The first three differ just in case or a sign, the last two just in the seventh word.
        string[] texts = ["Smelt all", "Smelt All", "Smelt all?", "One two three four five six seven", "One two three four five six eight"];
        var keys = texts.Select(FixedTexts.Key).ToList();

        Assert.Equal("Label_SmeltAll", keys[0]);
        // Two texts sharing a key would read back as the same text and break this comparison.
        Assert.Equal(texts, keys.Select(key => FixedTexts.All[key]));
    }
}
