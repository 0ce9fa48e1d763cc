using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>Something that happens once at a place. Its bits are solid and shrink away instead of fading, so they need no sorting.</summary>
public abstract class Effect(float life) : Particles(life)
{
    /// <summary>Degrees between one bit and the next: they never line up.</summary>
    protected const float Golden = 137.5f;

    protected sealed override void Draw(Joint root, float age, int number) => Draw(root, age / Life);

    /// <param name="part">Of its life, from 0 to 1.</param>
    protected abstract void Draw(Joint root, float part);

    protected static void Put(Joint root, Mesh mesh, Vector3 at, float size, Vector3 color, float turn = 0)
    {
        if (size > 0) (root.At(at.X, at.Y, at.Z, turn * 57, turn * 31, 0, size) with { Look = root.Look with { Side = color } }).Draw(mesh);
    }

    /// <summary>On the ground, more or less see-through.</summary>
    public static void Lay(Joint root, Mesh mesh, float radius, Vector3 color, float alpha, float shine = .4f)
    {
        if (alpha > 0) (root.At(scale: radius) with { Look = new(color, alpha, Shine: shine, Matter: Matter.Decal) }).Draw(mesh);
    }

    /// <summary>A point on a spiral around the middle.</summary>
    public static Vector3 Around(float degrees, float far, float y = 0)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(sin * far, y, cos * far);
    }

    /// <summary>From 0 to 1, fast at first.</summary>
    protected static float Burst(float part) => 1 - MathF.Pow(1 - part, 3);

    protected static Vector3 Rgb(uint rgb) => Paint.Rgb(rgb).AsVector3();
}
