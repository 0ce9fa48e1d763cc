using Engine;

namespace Halden.Ui.Kit;

/// <summary>A thin bar over the field: how far something is that comes again and again.</summary>
public sealed class SpawnBar : Widget
{
    public Image Fill { get; } = new Image(new FillFace(Colors.Cream, Colors.Sentence, 2, Gloss: 0, IsFixed: true)) { CatchesTaps = false }.Fill();

    protected override Component Build() =>
        new Image(new FillFace(Colors.Raised, Colors.Raised, 2, Outline: 3, Gloss: 0, IsFixed: true)) { CatchesTaps = false }.With(Fill).Size(66, 7);
}
