using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>The small solids and flat shapes of which effects are made. They are white and take their colour when they are drawn.</summary>
static class Bits
{
    public static readonly Mesh
        Puff = new Shape().Ball(1, Team with { Glow = .6f }, 1).Mesh(),
        Smoke = new Shape().Ball(1, Team, 1).Mesh(),
        Shard = new Shape().Lathe(4, (.5f, 0, Team), (0, 1, Team)).Mesh(false),
        Spark = new Shape().Lathe(4, (0, -.5f, TeamGlow), (.16f, 0, TeamGlow), (0, .5f, TeamGlow)).Mesh(false),
        Plus = new Shape()
            .At(0, -.5f).Box(.34f, 1, .3f, TeamGlow)
            .At(.33f, -.17f).Box(.33f, .34f, .3f, TeamGlow)
            .At(-.33f, -.17f).Box(.33f, .34f, .3f, TeamGlow)
            .Mesh(),
        Star = MakeStar();

    // Flat on the ground, one unit wide from the middle.
    public static readonly Mesh
        Disc = new Shape().Skin(24, (1, 0, TeamGlow), (0, 0, TeamGlow)).Mesh(false),
        Ring = new Shape().Skin(24, (1, 0, TeamGlow), (.86f, 0, TeamGlow)).Mesh(false),
        ThinRing = new Shape().Skin(32, (1, 0, TeamGlow), (.95f, 0, TeamGlow)).Mesh(false);

    static Mesh MakeStar()
    {
        var star = new Shape().Ball(.45f, TeamGlow);
        for (int i = 0; i < 12; i++) star.At(yaw: i * 137.5f, pitch: 20 + i * 7 % 80).Lathe(4, (.2f, .1f, TeamGlow), (0, .7f + .3f * (i % 3), TeamGlow));
        return star.Mesh(false);
    }
}
