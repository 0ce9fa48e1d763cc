using System.Numerics;
using Engine;
using static Halden.Combat.Models.Palette;

namespace Halden.Combat.Models;

/// <summary>A unit is a wound-up toy. Built small, shown larger than life so that it reads from above.</summary>
public abstract class UnitFigure : Figure
{
    const float Size = 1.3f;

    /// <summary>How far its soles are below its root: walkers are placed a little above the ground.</summary>
    protected virtual float Soles => Heights.Walking;

    public override float ShownTurn => 222;

    public sealed override void Pose(Joint root, Motion m)
    {
        float fall = Math.Clamp(m.Dead * 2.5f, 0, 1);
        Body(root.At(y: .1f * fall - Soles, roll: 88 * fall * fall, scale: Size), m);
    }

    protected abstract void Body(Joint root, Motion m);
}
