/*
 * Draws a pit with crystals in it and a cog wheel in front of its beam. The pit stays still. Body
 * takes one gift value from m.Shot for both moving parts, so wheel and crystals react together, on
 * top of the slow turning and pulsing that m.Time gives them.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A cog wheel that draws mana out of a pit.</summary>
[Figure("mana_mine")]
public sealed class ManaMine : TowerFigure
{
    readonly Mesh pit = new Shape()
        .Lathe(7, (.39f, 0, StoneDark), (.34f, .15f, Stone), (.26f, .15f, IronDark), (.22f, .06f, Ink))
        .At(.25f, 0, .24f).Box(.09f, .74f, .1f, Wood, .02f).At(-.25f, 0, .24f).Box(.09f, .74f, .1f, Wood, .02f)
        .At(0, .68f, .24f).Box(.68f, .1f, .14f, WoodLight, .025f)
        .Settle().Mesh();

    readonly Mesh crystals = new Shape()
        .At(0, 0, -.02f).Lathe(5, (.09f, 0, Mana.Shade(.72f)), (.13f, .28f, Mana), (0, .5f, Mana.Shade(1.15f)))
        .At(.15f, 0, -.08f, roll: -26).Lathe(5, (.07f, 0, Mana.Shade(.62f)), (.09f, .18f, Mana.Shade(.86f)), (0, .34f, Mana))
        .At(-.15f, 0, -.06f, roll: 28).Lathe(5, (.07f, 0, Mana.Shade(.62f)), (.085f, .16f, Mana.Shade(.8f)), (0, .31f, Mana))
        .Mesh();

    readonly Mesh wheel = new Shape().Plate(.1f, Brass, Cog(8, .4f, .3f))
        .At(z: -.05f, pitch: -90).Lathe(8, (.25f, 0, Team), (.23f, .03f, Team)).Lathe(6, (.09f, .02f, BrassDark), (.07f, .09f, Brass)).Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(pit);
        // With each gift the wheel jerks round a cog and the crystals leap.
        float gift = Kick(m.Shot, .6f);
        // The crystals' origin is at their foot, so they grow upward out of the pit.
        body.At(y: .08f + .12f * gift, scale: 1 + .06f * Wave(m.Time, .5f) + .25f * gift).Draw(crystals);
        // The 45 is 360 / 8, one tooth of the cog; change it together with the number of teeth.
        body.At(0, .74f, .14f, roll: m.Time * 50 + 45 * gift, pitch: 12, scale: 1 + .1f * gift).Draw(wheel);
    }
}
