using Engine;
using Halden.Art.Road;

namespace Halden.Pve.Road;

/// <summary>Tells the road's scenery how it fades towards the edges of the picture.</summary>
public sealed class SurvivalPreviewTest(RoadScenery scenery) : Component
{
    public float ScreenOffsets = .1f, Fade = .007f;

    public void ApplySettings()
    {
        scenery.ScreenOffsets = ScreenOffsets;
        scenery.BorderWidth = Fade;
    }

    protected override void Created() => ApplySettings();
}
