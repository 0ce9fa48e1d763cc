/*
 * Draws a spinning top that leans and circles on a small table, and rises from it when m.Shot
 * starts anew.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A spinning top at rest on its ring, until the next one is sent off.</summary>
[Figure("top_table")]
public sealed class TopTable : TowerFigure
{
    readonly Mesh table = new Shape()
        .Lathe(10,
            (.2f, 0, WoodDark), (.12f, .1f, Wood), (.1f, .24f, Wood), (.44f, .28f, Brass),
            (.46f, .34f, WoodLight), (.37f, .36f, Team), (.25f, .361f, Cream), (.13f, .362f, Team))
        .Settle().Mesh();

    readonly Mesh top = new Shape()
        .Lathe(10,
            (.02f, 0, Brass), (.05f, .07f, Team), (.3f, .29f, Cream), (.32f, .36f, Team), (.24f, .46f, Cream),
            (.17f, .49f, Team), (.07f, .53f, Brass), (.055f, .68f, Brass), (.08f, .69f, BrassDark), (.08f, .74f, Brass))
        .Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(table);
        float leave = Arc(m.Shot, .7f);
        // The shift of .4 sets the two leans out of step, so the top circles instead of rocking
        // along one line. The spin is a second step, after the lean, and so goes round the tilted
        // axis.
        body.At(y: .35f + .3f * leave, pitch: 7 * Wave(m.Time, .6f), roll: 7 * Wave(m.Time + .4f, .6f)).At(yaw: m.Time * (300 + 600 * leave)).Draw(top);
    }
}
