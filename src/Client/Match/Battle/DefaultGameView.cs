using Engine;
using Halden.Ui;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>Nothing lies over the field yet.</summary>
[Template("game")]
public sealed class DefaultGameView : BaseView
{
    protected override Component Build() => Layers();
}
