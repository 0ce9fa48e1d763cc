using Engine;
using static Halden.Art.Palette;

namespace Halden.Art;

/// <summary>A plain block in its owner's colour, for what has no figure of its own.</summary>
public sealed class StandIn : Figure
{
    readonly Mesh block = new Shape()
        .Lathe(8, (.36f, 0, TeamDark), (.36f, .1f, Team), (.28f, .14f, Cream), (.26f, .6f, Team), (.12f, .7f, Brass)).Settle().Mesh();

    public override void Pose(Joint root, Motion m)
    {
        float fall = Math.Clamp(m.Dead, 0, 1);
        Wind(root.At(y: -.5f * fall, roll: 20 * fall).Stretch(1, Pop(m.Age), 1).Draw(block).At(y: .7f), m);
    }
}
