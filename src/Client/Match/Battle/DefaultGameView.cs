using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>The window of every match but those of the survival mode. Nothing lies over the field yet.</summary>
[Template("game")]
public sealed class DefaultGameView : GameView
{
    protected override Component Build() => Layers();
}
