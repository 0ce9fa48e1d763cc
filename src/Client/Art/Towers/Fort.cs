/*
 * Draws a chest with a still body, a crossbow that turns with m.Aim and a flag that waves with
 * m.Time. The constants for the lid and the pole are shared by Chest, which builds those parts,
 * and Body, which sets bow and flag on them, so a change to one moves both sides together.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>The heart of a camp: a toy chest with battlements, a crossbow on its lid and a flag.</summary>
[Figure("fort")]
public sealed class Fort : TowerFigure
{
    const float lid = .62f, poleX = -.3f, poleZ = .3f;

    readonly Mesh chest = Chest();

    readonly Mesh bow = new Shape()
        .Lathe(6, (.09f, 0, Iron), (.06f, .14f, Brass))
        .At(0, .14f, 0).Box(.11f, .08f, .5f, WoodDark, .02f)
        .At().Rod(new(0, .2f, .2f), new(.3f, .2f, .06f), .045f, Team, .025f)
        .Rod(new(0, .2f, .2f), new(-.3f, .2f, .06f), .045f, Team, .025f)
        .Mesh();

    readonly Mesh flag = new Shape().Plate(.03f, Team, (0, 0), (.52f, 0), (.38f, .16f), (.52f, .32f), (0, .32f)).Mesh();

    public override Vector3 Muzzle => new(0, .95f, .3f);
    public override float Height => 1.75f;

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(chest);
        body.At(y: lid, yaw: m.Aim, pitch: -12 * Kick(m.Shot)).Draw(bow);
        body.At(poleX, 1.16f, poleZ, yaw: 14 * Wave(m.Time, .7f)).Draw(flag);
    }

    static Mesh Chest()
    {
        var chest = new Shape()
            .Box(.82f, .44f, .82f, Wood, .03f)
            .At(y: .44f).Box(.92f, lid - .44f, .92f, Team, .03f)
            .At(0, .3f, -.46f).Box(.18f, .24f, .05f, Brass, .02f)
            .At().Rod(new(poleX, lid, poleZ), new(poleX, 1.52f, poleZ), .025f, Cream)
            .At(poleX, 1.54f, poleZ).Ball(.05f, Brass);
        foreach (float x in (ReadOnlySpan<float>)[-.26f, .26f]) chest.At(x).Box(.1f, .44f, .86f, IronDark, .015f);
        // The index walks a grid of three by three: 0 gives x -.36 and z -.36, 5 gives x .36 and z
        // 0. The middle, 4, stays free for the crossbow, whose arms at y .2 pass over blocks .15
        // high.
        for (int i = 0; i < 9; i++)
            if (i != 4) chest.At(.36f * (i % 3 - 1), lid, .36f * (i / 3 - 1)).Box(.19f, .15f, .19f, Cream, .025f);
        return chest.Settle().Mesh();
    }
}
