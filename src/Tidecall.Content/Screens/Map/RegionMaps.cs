/*
 * Builds a map layout for every sea and bundles it under the sea's id. The route comes as points
 * stored with the map picture; Layout turns them into fractions of the map, smooths them and draws
 * the same course three times: as shadow, as whole line and as travelled line. Clouds follow, then
 * the container for dots, so later parts lie over earlier ones.
 */
using Tidecall.Content.Tables;
using Tidecall.Content.UI;
using Tidecall.Game.Bundles;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The map of each sea: its picture, the course that the picture carries, and clouds.</summary>
public sealed class RegionMaps : IContentModule
{
    /// <summary>
    /// Route points are divided by these, so they must be the measure in which the route was
    /// recorded. MapScreen sizes its map area by them too.
    /// </summary>
    public const float Width = 1080, Height = 1500;

    private const float CourseThickness = 31;

    private static readonly (float X, float Y, float Width)[] Clouds =
        [(190, 600, 470), (960, 210, 430), (1010, 800, 500), (330, 1130, 430)];

    public void Build(ContentWriter content)
    {
        foreach (var sea in Sea.All)
            content.Bundled(BundleGroups.Regions, sea.Id, sea.Id, new RegionBundleData { MapProgressionLayout = Layout(sea) });
    }

    private static MapProgressionLayout Layout(Sea sea)
    {
        var map = Piece(sea.Name, Width, Height).Faced(sea.Map);
        // Turns picture points, counted from the top, into fractions counted from the bottom:
        // (540, 375) becomes (0.5, 0.75).
        var route = Art.Points(sea.Map, "route").Select(point => new Vector2(point.X / Width, 1 - point.Y / Height));
        // A pass keeps both ends and puts two points on each leg, so n points become 2n, and 4n
        // after both. An empty route throws at line[0].
        var course = Rounded(Rounded([.. route]));

        Line(map.Area("Shadow", map.Box().Moved(0, 7)), course, "map-course").Color = Color.Hex(0x062A4A, 0.3f);
        var whole = Line(map.Area("Course"), course, "map-course");
        var travelled = Line(map.Area("Travelled"), course, "map-course-travelled");
        foreach (var (index, (x, y, width)) in Clouds.Index())
        {
            // Shifting by the sea's number varies the pictures between seas: number 1 gives clouds
            // 2, 3, 1, 2.
            var cloud = map.Picture($"map-cloud-{(index + sea.Number) % 3 + 1}", Around(x, y, width, width * 5 / 7));
            cloud.Object.Add(new MapProgressionCloud { CloudImage = cloud, MaxFadeAmount = 0.93f });
        }

        return map.Add(new MapProgressionLayout { BackgroundLine = whole, ForegroundLine = travelled, DotsContainer = map.Area("Dots") });
    }

    /// <summary>
    /// RelativeSize goes with points given as fractions of the rectangle; that is also why the
    /// shadow can reuse the course in a moved one.
    /// </summary>
    private static PartialLineRenderer Line(UiRect rect, Vector2[] course, string sprite) => rect.Add(new PartialLineRenderer
    {
        Points = course,
        RelativeSize = true,
        Sprite = Art.Sprite(sprite),
        LineThickness = CourseThickness,
        LineCaps = true,
        LineJoins = JoinType.Miter,
    });

    /// <summary>Cuts every corner. A line is drawn up to a point, so with more points the travelled part ends right at the pin.</summary>
    private static Vector2[] Rounded(Vector2[] line) =>
    [
        line[0],
        .. line.Zip(line.Skip(1)).SelectMany(leg => new[] { 0.25f, 0.75f }.Select(share => Vector2.Lerp(leg.First, leg.Second, share))),
        line[^1],
    ];
}
