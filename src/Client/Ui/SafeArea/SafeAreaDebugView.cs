using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.SafeArea;

/// <summary>For developers, over the whole window: a dark box on what the display shows whole, and the number of its cut-outs.</summary>
public sealed class SafeAreaDebugView : Widget, ITickable
{
    [ZInject] readonly Screen screen = null!;
    readonly Image safeBox = new(Dark(.5f)) { CatchesTaps = false };
    readonly Image cutoutsBox = new(new ShadeFace(Colors.Enemy, Colors.Enemy)) { CatchesTaps = false };
    readonly Text cutoutsLabel = Label("");
    int shownCutouts = -1;

    public void Tick()
    {
        var insets = screen.Insets;
        safeBox.Rect.OffsetMin = new(insets.Left / screen.Scale, insets.Bottom / screen.Scale);
        safeBox.Rect.OffsetMax = new(-insets.Right / screen.Scale, -insets.Top / screen.Scale);
        if (shownCutouts == screen.Cutouts) return;
        shownCutouts = screen.Cutouts;
        cutoutsLabel.Value = $"{shownCutouts}";
    }

    protected override Component Build() =>
        Layers(safeBox.Fill(), cutoutsBox.With(cutoutsLabel.Fill()).Size(100, 100).Pin(.5f, .5f));
}
