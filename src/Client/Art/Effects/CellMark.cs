using Engine;

namespace Halden.Art.Effects;

/// <summary>A framed cell on the ground.</summary>
[Template("cell_mark")]
public sealed class CellMark : Visual
{
    protected override void Draw(Joint root) => root.Draw(Marks.Cell);
}
