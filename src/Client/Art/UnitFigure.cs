using System.Numerics;
using Engine;

namespace Halden.Art;

/// <summary>A unit is a wound-up toy. Built small, shown larger than life so that it reads from above.</summary>
public abstract class UnitFigure : Figure
{
    const float Size = 1.3f;

    /// <summary>How far its soles are below its root: walkers are placed a little above the ground.</summary>
    protected virtual float Soles => Heights.Walking;

    protected virtual bool Flies => false;

    public override float ShownTurn => 222;
    public override Vector3 FieldScale => new(.8f);
    public override float MarkScale => 1.2f;

    public sealed override void Pose(Joint root, Motion m)
    {
        float size = Size * Math.Clamp(5 - 2.5f * m.Dead, 0, 1); // The fallen soon make room.
        if (size == 0) return;
        // A dead walker topples; a dead flyer whirls to the ground.
        float fall = Math.Clamp(m.Dead * (Flies ? 1.5f : 2.5f), 0, 1);
        fall *= fall;
        var place = Flies
            ? root.At(y: (Heights.Walking - Heights.Flying) * fall - Soles, yaw: 250 * fall, roll: 25 * fall, scale: size)
            : root.At(y: .1f * fall - Soles, roll: 88 * fall, scale: size);
        Body(place, m);
    }

    protected abstract void Body(Joint root, Motion m);
}
