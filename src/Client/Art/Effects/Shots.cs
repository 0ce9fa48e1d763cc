/*
 * Gives each kind of shot its mesh, trail, tint and spin; Shot does the flying and drawing. The
 * meshes are static, so all shots of a kind share one. Each is modelled around the origin with its
 * front towards positive z.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

[Template("shot_arrow")]
public sealed class ArrowShot() : Shot(mesh, null, 0xFFFFFF)
{
    /// <summary>
    /// The head starts at .16, inside the shaft that ends at .18, so no gap shows.
    /// </summary>
    static readonly Mesh mesh = new Shape()
        .Rod(new(0, 0, -.34f), new(0, 0, .18f), .032f, Cream).Rod(new(0, 0, .16f), new(0, 0, .38f), .085f, Brass, 0, 4)
        .At(0, -.01f, -.3f).Box(.17f, .02f, .14f, White).At(0, -.08f, -.3f).Box(.02f, .17f, .14f, White).Mesh();
}

[Template("shot_ball")]
public sealed class CorkShot() : Shot(mesh, Bits.Smoke, 0xF2EDEB, 500)
{
    /// <summary>
    /// Pitch 90 lays the lathe's upright axis along z: the cork reaches from -.12 to .12, with the
    /// ball at its front.
    /// </summary>
    static readonly Mesh mesh = new Shape()
        .At(0, 0, -.12f, pitch: 90).Lathe(8, (.11f, 0, Wood), (.15f, .24f, WoodLight))
        .At(0, 0, .12f).Ball(.05f, IronDark)
        .Mesh();
}

[Template("shot_button")]
public sealed class ButtonShot() : Shot(mesh, null, 0xFFFFFF)
{
    /// <summary>
    /// Not pitched, so the button flies flat; the last two rings lead inwards and down to a hollow.
    /// </summary>
    static readonly Mesh mesh = new Shape().At(0, -.02f).Lathe(10, (.14f, 0, Cream), (.14f, .04f, Cream), (.1f, .041f, BrassDark), (.03f, .03f, Brass)).Mesh();
}

[Template("shot_frost")]
public sealed class FrostShot() : Shot(mesh, Bits.Puff, 0xA8E6FF, 300)
{
    static readonly Mesh mesh = new Shape().At(pitch: 90).Lathe(5, (0, -.3f, Ice), (.12f, .06f, Ice), (0, .28f, White)).Mesh();
}

[Template("shot_magic")]
public sealed class ChalkShot() : Shot(mesh, Bits.Puff, 0xD68CFF, 400)
{
    static readonly Mesh mesh = new Shape().At(pitch: 90).Lathe(5, (0, -.36f, TeamGlow), (.15f, 0, TeamGlow), (0, .24f, White with { Glow = 1 })).Mesh();
}

[Template("shot_rocket")]
public sealed class RocketShot() : Shot(mesh, Bits.Smoke, 0xFFF3DC)
{
    /// <summary>
    /// Pitch -90 turns the flame backwards, tapering from z = -.36 to -.7.
    /// </summary>
    static readonly Mesh mesh = new Shape()
        .At(0, 0, -.35f, pitch: 90, scale: .62f).Add(Towers.Rocket.Toy())
        .At(0, 0, -.36f, pitch: -90).Lathe(6, (.09f, 0, Spark), (.07f, .1f, Ember), (0, .34f, Ember)).Mesh();
}
