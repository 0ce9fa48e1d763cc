using Engine;
using Halden.Art.Road;

namespace Halden.Pve.Road;

/// <summary>The scene of the survival road, which stands beside that of the menu.</summary>
[Template("scenes/PvELevelMap")]
public sealed class PveLevelMap : Component
{
    protected override void Created()
    {
        var scenery = new RoadScenery();
        SurvivalPreviewItem[] items =
            [.. Enumerable.Range(0, RoadLayout.Places).Select(place => new SurvivalPreviewItem(place))];
        var preview = new SurvivalPreview(items).With(scenery, new SurvivalPreviewTest(scenery)).With(items);
        preview.Object.Pose.Position = RoadCamera.Origin;
        preview.Object.SetLayer(Layers.Preview);
        this.With(preview);
    }
}
