using System.Numerics;
using Engine;

namespace Halden.Combat.Models.Effects;

/// <summary>How far a tower or spell reaches: a pale disc with short strokes that wander around its rim.</summary>
public sealed class Reach : Visual
{
    [ZInject] readonly Clock clock = null!;

    /// <summary>In cells.</summary>
    public float Radius { get; set; } = 1;

    protected override void Draw(Joint root)
    {
        (root.At(scale: Radius) with { Look = new(Vector3.Lerp(root.Look.Side, Vector3.One, .5f), .13f, Shine: .4f, Matter: Matter.Decal) }).Draw(Bits.Disc);
        int strokes = (int)(Radius * 11);
        float turn = (float)(clock.Unscaled * 12 % 360);
        for (int i = 0; i < strokes; i++)
            (root.At(yaw: i * 360f / strokes + turn).At(z: Radius).Stretch(.34f, 1, .07f) with { Look = new(Vector3.One, .95f, Matter: Matter.Decal) }).Draw(Marks.Dash);
    }
}
