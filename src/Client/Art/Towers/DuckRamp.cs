using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A slide with a duck at its upper end, waiting for its turn.</summary>
[Figure("duck_ramp")]
public sealed class DuckRamp : TowerFigure
{
    readonly Mesh slide = new Shape()
        .At(0, .24f, -.04f, pitch: -32).Box(.46f, .05f, .84f, Cream)
        .At(.25f, .22f, -.04f, pitch: -32).Box(.09f, .14f, .88f, Team, .015f)
        .At(-.25f, .22f, -.04f, pitch: -32).Box(.09f, .14f, .88f, Team, .015f)
        .At(0, .44f, .38f).Box(.58f, .07f, .24f, WoodLight, .015f)
        .At().Rod(new(.2f, 0, .44f), new(.2f, .45f, .42f), .035f, Wood).Rod(new(-.2f, 0, .44f), new(-.2f, .45f, .42f), .035f, Wood)
        .Rod(new(-.2f, .2f, .45f), new(.2f, .2f, .45f), .025f, WoodDark)
        .Settle().Mesh();

    readonly Mesh duck = Units.Duck.Toy().Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(slide);
        // A duck slides down the ramp; a new one hops up behind it.
        float way = Math.Clamp(m.Shot / .5f, 0, 1);
        if (way < 1) body.At(0, .5f - .44f * way * way, .3f - .72f * way, yaw: 180, pitch: 30, scale: .9f * (1 - way * way * way)).Draw(duck);
        else body.At(0, .5f + .02f * MathF.Abs(Wave(m.Time, .8f)), .38f, yaw: 180 + 12 * Wave(m.Time, .3f), scale: .9f * Pop(m.Shot - .5f)).Draw(duck);
    }
}
