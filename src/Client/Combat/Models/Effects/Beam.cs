using System.Numerics;
using Engine;
using static Halden.Combat.Models.Palette;

namespace Halden.Combat.Models.Effects;

/// <summary>A ray of light along z, one unit long; its object is stretched to its target.</summary>
[Template("effect_beam")]
public sealed class Beam() : Effect(.5f)
{
    static readonly Vector3 light = Rgb(0xFFE27A);
    static readonly Mesh ray = new Shape().At(pitch: 90).Skin(6, (1, 0, TeamGlow), (1, 1, TeamGlow)).Mesh(false);

    protected override void Draw(Joint root, float part)
    {
        float width = .16f * (1 - part * part) * (1 + .15f * MathF.Sin(part * 60));
        (root.Stretch(width * .45f, width * .45f, 1) with { Look = root.Look with { Side = Vector3.One } }).Draw(ray);
        (root.Stretch(width, width, 1) with { Look = new(light, .45f, Shine: .6f, Matter: Matter.Glow) }).Draw(ray);
    }
}
