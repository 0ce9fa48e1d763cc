/*
 * Draws a crystal that hovers and turns inside a cage, with a ring of shards about the stand.
 * Stand and cage stay still. One kick value from m.Shot lifts and swells the crystal and makes the
 * shards grow with it.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>An ice crystal in a brass cage.</summary>
[Figure("ice_lamp")]
public sealed class IceLamp : TowerFigure
{
    readonly Mesh stand = new Shape()
        .Lathe(8,
            (.34f, 0, Iron), (.2f, .3f, Brass), (.24f, .36f, Brass),
            (.36f, .42f, Team), (.36f, .48f, Team), (.1f, .48f, Team))
        .Settle()
        .Mesh();
    readonly Mesh cage = Cage();
    /// <summary>
    /// The with expression makes a changed copy, so the shared Ice paint keeps its own glow.
    /// </summary>
    readonly Mesh crystal = new Shape()
        .Lathe(6,
            (0, 0, Ice with { Glow = .35f }), (.24f, .3f, new Paint(Paint.Rgb(0x9FE4FF), Glow: .35f)), (0, .78f, Ice))
        .Mesh();
    readonly Mesh shard = new Shape().Lathe(5, (.08f, 0, new Paint(Paint.Rgb(0x9FE4FF), Glow: .3f)), (0, .34f, Ice)).Mesh();

    public override Vector3 Muzzle => new(0, 1, 0);

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(stand);
        body.At(y: .44f).Draw(cage);
        float kick = Kick(m.Shot, .5f);
        // At kick 1 the widest ring grows from .24 to .276, close to the bars at .3 to .32; a
        // larger factor would touch them.
        body.At(y: .46f + .02f * Wave(m.Time, .4f) + .12f * kick, yaw: 15 + m.Time * 20, scale: 1 + .15f * kick).Draw(crystal);
        // Turning first and moving out afterwards puts the shards on a circle, 72 degrees apart,
        // with the pitch leaning them outward.
        for (int i = 0; i < 5; i++) body.At(yaw: i * 72 + 20).At(0, 0, .36f, pitch: 26, scale: 1 + .4f * kick).Draw(shard);
    }

    static Mesh Cage()
    {
        var shape = new Shape();
        for (int i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .15f) * MathF.PI / 2);
            shape.At().Rod(new(.32f * sin, 0, .32f * cos), new(.3f * sin, .5f, .3f * cos), .035f, Brass, .025f);
        }
        return shape.Mesh();
    }
}
