/*
 * Builds flat meshes once and shares them among all who draw them. EnergyLine joins Dash and
 * Chevron into a line coloured for a side, and Tile makes Cell out of the points that Corner
 * gives.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>Flat signs on the ground.</summary>
public static class Marks
{
    /// <summary>
    /// The chevron is two slanted quads that meet at z = 0, with its tip at x = .5, so it points
    /// along x.
    /// </summary>
    internal static readonly Mesh
        Dash = new Shape().Quad(new(-.5f, 0, -.5f), new(-.5f, 0, .5f), new(.5f, 0, .5f), new(.5f, 0, -.5f), TeamGlow).Mesh(false),
        Chevron = new Shape().Quad(new(-.5f, 0, -.5f), new(-.1f, 0, 0), new(.5f, 0, 0), new(.1f, 0, -.5f), TeamGlow)
            .Quad(new(-.1f, 0, 0), new(-.5f, 0, .5f), new(.1f, 0, .5f), new(.5f, 0, 0), TeamGlow).Mesh(false);

    /// <summary>One build cell, framed; its middle is paler.</summary>
    public static readonly Mesh Cell = Tile();

    /// <summary>A thin bed with arrows from its first point to its last.</summary>
    public static Line EnergyLine(Vector3 side) => new(Dash, Chevron)
    {
        Look = new(side * .66f, .85f, Matter: Matter.Decal),
        Marks = new(Vector3.Lerp(side, Vector3.One, .45f), Matter: Matter.Decal),
    };

    static Mesh Tile()
    {
        var tile = new Shape();
        for (int k = 0; k < 8; k++)
        {
            // The frame lies between the octagons of .45 and .4, and the triangles fill the inside
            // from the middle. Both run the same way round as Dash; reversing one would turn its
            // face over.
            tile.Quad(Corner(.45f, k), Corner(.45f, k + 1), Corner(.4f, k + 1), Corner(.4f, k), TeamGlow);
            tile.Triangle(default, Corner(.4f, k), Corner(.4f, k + 1), (White with { Glow = 1 }).Fade(.28f));
        }
        return tile.Mesh(false);
    }

    /// <summary>Of a square with cut corners, against the clock.</summary>
    static Vector3 Corner(float half, int index)
    {
        float cut = half - .1f;
        // The mask wraps 8 to 0, so that k + 1 closes the outline after the last corner.
        return (index & 7) switch
        {
            0 => new(-cut, 0, -half),
            1 => new(-half, 0, -cut),
            2 => new(-half, 0, cut),
            3 => new(-cut, 0, half),
            4 => new(cut, 0, half),
            5 => new(half, 0, cut),
            6 => new(half, 0, -cut),
            _ => new(cut, 0, -half),
        };
    }
}
