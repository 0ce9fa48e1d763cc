/*
 * Draws an explosion from part alone and keeps nothing between frames. Scorch and ring lie on the
 * ground, a star flashes at the start, and puffs and shards find their places from their own index
 * and part.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>A bang with smoke, one cell around.</summary>
[Template("effect_boom")]
public sealed class Boom() : Effect(.9f)
{
    static readonly Vector3 fire = Rgb(0xFF8A2A), light = Rgb(0xFFE27A), soot = Rgb(0x998AA8), wood = Rgb(0xC98450), iron = Rgb(0x6D6B8C);

    protected override void Draw(Joint root, float part)
    {
        float spread = Burst(part);
        Lay(root, Bits.Disc, .75f, Rgb(0x40294D), .45f * (1 - part * part), 0);
        Lay(root, Bits.Ring, .3f + spread, light, (1 - part) * (1 - part));
        if (part < .35f) Put(root, Bits.Star, new(0, .35f, 0), (.7f + 1.4f * part) * (1 - part), Vector3.Lerp(Vector3.One, light, part * 3), .4f);
        for (int i = 0; i < 15; i++)
        {
            // Later puffs are further along and turn to smoke first: at part .2 the first has .34,
            // still between light and fire, while the last has .83 and is smoke already.
            float heat = Math.Clamp(part * 1.7f + i * .035f, 0, 1);
            var color = heat < .5f ? Vector3.Lerp(light, fire, heat * 2) : Vector3.Lerp(fire, soot, heat * 2 - 1);
            var at = Around(i * Golden, (.12f + .035f * i) * (.3f + spread), .1f + (.75f - .04f * i) * spread);
            Put(root, heat < .7f ? Bits.Puff : Bits.Smoke, at, (.3f - .011f * i) * MathF.Sin(MathF.PI * MathF.Sqrt(part)), color, i * 2.4f);
        }
        for (int i = 0; i < 8; i++)
        {
            var at = Around(i * 46 + 23, 1.4f * part, .2f + 2.8f * part * (1 - part));
            Put(root, Bits.Shard, at, .15f * (1 - part * part), i % 2 == 0 ? wood : iron, i + part * 8);
        }
    }
}
