using System.Numerics;

namespace Engine;

/// <summary>The colour of a surface and what the shader does with it.</summary>
/// <param name="Side">1: the colour multiplies the colour of the owner's side.</param>
/// <param name="Glow">1: the surface shines by itself and takes no shade.</param>
/// <param name="Sway">How far wind moves it per unit of height; on the ground, the phase of the water's glitter.</param>
/// <param name="Ground">1: shadows fall on it.</param>
/// <param name="Stripe">The shade of every other side of a turned solid.</param>
public readonly record struct Paint(Vector4 Color, float Side = 0, float Glow = 0, float Sway = 0, float Ground = 0, float Stripe = 1)
{
    public static implicit operator Paint(uint rgb) => new(Rgb(rgb));

    public static Vector4 Rgb(uint rgb, float alpha = 1) =>
        new((rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, alpha);

    public Paint Shade(float factor) =>
        this with { Color = new(Vector3.Min(new Vector3(Color.X, Color.Y, Color.Z) * factor, Vector3.One), Color.W) };

    public Paint Fade(float alpha) => this with { Color = Color with { W = alpha } };
}
