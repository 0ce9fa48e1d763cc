/*
 * Tests points against an upright ellipse: the edge counts, a zero radius contains nothing.
 */
using System.Numerics;

namespace Halden.Combat.Registry;

public readonly record struct Ellipse(Vector2 Center, Vector2 Radius)
{
    public bool Contains(Vector2 point) =>
        Radius.X > 0 && Radius.Y > 0 && ((point - Center) / Radius).LengthSquared() <= 1;
}
