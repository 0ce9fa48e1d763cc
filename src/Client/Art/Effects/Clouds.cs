using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>What fog is made of.</summary>
public static class Clouds
{
    static readonly Vector3 dark = Paint.Rgb(0xBDB6E6).AsVector3(), light = Paint.Rgb(0xDFDBF6).AsVector3();
    static readonly Paint soft = Palette.Team with { Glow = .3f };

    /// <summary>One cell in radius.</summary>
    public static readonly Mesh Puff = new Shape().Ball(1, soft, 1, .55f).Mesh(false);
    /// <summary>One cell of what is seen between the puffs.</summary>
    public static readonly Mesh Sheet =
        new Shape().Quad(new(-.5f, 0, -.5f), new(-.5f, 0, .5f), new(.5f, 0, .5f), new(.5f, 0, -.5f), soft.Shade(.94f))
            .Mesh(false);

    /// <param name="brightness">From 0 to 1.</param>
    public static Appearance Look(float brightness) => new(Vector3.Lerp(dark, light, brightness), Outline: 0);
}
