/*
 * Lays out the art names in grids of labelled tiles and photographs each grid. Each page is
 * destroyed before the next is shown, so they don't pile up on one another.
 */
namespace Tidecall.Testbed;

/// <summary>Every picture under its name, a page at a time.</summary>
public sealed class ArtScene : TestScene
{
    protected override void Play()
    {
        UiRect? page = null;
        // Up to 96 names a page: 200 names would make pages of 96, 96 and 8. Chunk yields no empty
        // page, so names[0] exists.
        foreach (var (index, names) in Art.Names.Chunk(8 * 12).Index())
        {
            Step($"from {names[0]} on");
            page?.Destroy();
            var grid = new UiRect("Grid") { new GridLayout { CellSize = new Vector2(135, 160) }, names.Select(Tile) };
            page = Show(Color.Hex(0x28679C), grid.Stretch());
            Picture($"page-{index + 1}");
        }
    }

    private static UiRect Tile(string name) => new(name)
    {
        new UiRect("Picture") { new Image { Sprite = Art.Sprite(name), KeepsAspect = true } }.Stretch(14),
        new UiRect("Name")
        {
            new Label
            {
                Text = name, Font = Fonts.CondensedBold, FontSize = 20, Alignment = TextAlignment.LowerCenter, Fit = TextFit.Shrink,
            },
        }.Stretch(2),
    };
}
