/*
 * Draws a post with a key on top that turns by quarters, one every two seconds, from m.Time alone.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A striped post with the key that winds up everything behind it.</summary>
[Figure("relay")]
public sealed class Relay : TowerFigure
{
    readonly Mesh post = new Shape()
        .Lathe(8,
            (.33f, 0, Brass), (.27f, .07f, BrassDark), (.17f, .08f, Team), (.16f, .2f, Cream),
            (.15f, .32f, Team), (.14f, .44f, Cream), (.13f, .56f, Team), (.12f, .66f, Brass),
            (.2f, .68f, Brass), (.2f, .76f, BrassDark), (.09f, .78f, Brass))
        .Settle().Mesh();

    /// <summary>
    /// Each hoop is .09 thick and set back by .045, which centres it on the stem.
    /// </summary>
    readonly Mesh key = new Shape()
        .Lathe(6, (.07f, 0, BrassDark), (.06f, .16f, Brass)).At(0, .13f).Box(.13f, .24f, .12f, Brass, .02f)
        .At(.19f, .25f, -.045f, pitch: 90).Hoop(8, .2f, .11f, .09f, Brass)
        .At(-.19f, .25f, -.045f, pitch: 90).Hoop(8, .2f, .11f, .09f, Brass)
        .Mesh();

    readonly Mesh gem = new Shape().Ball(.1f, TeamGlow).Mesh();

    public override float ShownTurn => -86;
    public override Vector3 Muzzle => new(0, 1, 0);

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(post);
        // The relay turns in quarter steps, like a spring being wound.
        float quarter = m.Time * .5f, turn = MathF.Floor(quarter) + Pop(quarter % 1, .5f);
        // At time 5, quarter is 2.5 and two whole steps are done, so the yaw is 200 plus 90 times
        // Pop. Pop has to reach 1 by the end of a step, or the key would jump when Floor moves on.
        var top = body.At(y: .78f, yaw: 20 + 90 * turn).Draw(key);
        // The gems hang from the key's joint and so turn with it. Their radius of .1 just fits the
        // hoops' opening of .11.
        top.At(.19f, .25f).Draw(gem);
        top.At(-.19f, .25f).Draw(gem);
    }
}
