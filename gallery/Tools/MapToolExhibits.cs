/*
 * Puts the map generator's view for "survival_6" into a fresh "sheet" scene.
 */
using Engine;
using Halden.Tools.MapGenerator;

namespace Gallery.Tools;

static class MapToolExhibits
{
    [Exhibit("map_generator")]
    static void Tool(Scenes scenes) => scenes.Replace("sheet").Add(RandomMapView.For("survival_6"));
}
