/*
 * Draws a house whose roof is a mesh of its own, so that it can move while the walls stand still.
 * Body turns m.Shot into one kick value that both raises and tips the roof. The crest hangs on the
 * joint the roof was drawn at and follows it without sums of its own.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A house of soldiers: the roof lifts when one marches out.</summary>
[Figure("barracks")]
public sealed class Barracks : TowerFigure
{
    /// <summary>
    /// The dark door plate lies .02 nearer the front than its equally thick frame, otherwise the
    /// frame would cover it.
    /// </summary>
    readonly Mesh house = new Shape()
        .At(0, 0, .02f).Box(.64f, .38f, .58f, Cream, .03f)
        .At(-.3f, 0, -.27f).Box(.1f, .4f, .1f, Wood, .02f).At(.3f, 0, -.27f).Box(.1f, .4f, .1f, Wood, .02f)
        .At(0, 0, -.28f).Plate(.06f, WoodDark, (-.17f, 0), (.17f, 0), (.17f, .2f), (.09f, .31f), (-.09f, .31f), (-.17f, .2f))
        .At(0, 0, -.3f).Plate(.06f, Ink, (-.12f, 0), (.12f, 0), (.12f, .18f), (.06f, .26f), (-.06f, .26f), (-.12f, .18f))
        .Settle().Mesh();

    readonly Mesh roof = new Shape()
        .Plate(.78f, Team, (-.47f, -.05f), (-.38f, -.05f), (0, .27f), (.38f, -.05f), (.47f, -.05f), (0, .37f))
        .Plate(.6f, Cream, (-.34f, -.02f), (.34f, -.02f), (0, .27f))
        .At(0, .31f, 0).Box(.1f, .09f, .86f, Brass, .025f)
        .At(.24f, .04f, .2f).Box(.15f, .4f, .15f, Stone, .02f).At(.24f, .44f, .2f).Box(.1f, .01f, .1f, Ink)
        .Mesh();

    readonly Mesh crest = new Shape()
        .Plate(.05f, Brass, (0, -.15f), (.12f, -.03f), (.12f, .11f), (-.12f, .11f), (-.12f, -.03f))
        .At(z: -.03f).Plate(.03f, Team, (0, -.1f), (.08f, -.01f), (.08f, .08f), (-.08f, .08f), (-.08f, -.01f))
        .Mesh();


    protected override void Body(Joint body, Motion m)
    {
        float kick = Kick(m.Shot, .6f);
        body.Draw(house);
        // The walls are .38 high, so the roof rests on them at kick 0 and floats .1 above them at
        // kick 1.
        body.At(y: .38f + .1f * kick, pitch: 8 * kick).Draw(roof).At(0, .17f, -.41f).Draw(crest);
        Wind(body.At(-.33f, .2f, .02f, roll: 90, scale: 1.2f), m, 60);
    }
}
