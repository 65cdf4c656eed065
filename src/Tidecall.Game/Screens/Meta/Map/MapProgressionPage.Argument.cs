/*
 * Carries the region for which the map progression page is opened.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Screens;

public sealed partial class MapProgressionPage
{
    public sealed record Argument(RegionEntry Region);
}
