/*
 * Draws a fading dark patch, nine rising puffs of smoke and six brass shards that are thrown out,
 * all from part alone.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>A tower without energy gives up: dark smoke, and its works fall out.</summary>
[Template("effect_dark")]
public sealed class LightsOut() : Effect(1)
{
    static readonly Vector3 dark = Rgb(0x5B4F78), brass = Rgb(0xFFC240);

    protected override void Draw(Joint root, float part)
    {
        Lay(root, Bits.Disc, .6f, Rgb(0x2B2242), .5f * (1 - part), 0);
        for (int i = 0; i < 9; i++)
        {
            var at = Around(i * Golden, .12f + .05f * i * part, .2f + (.5f + .1f * i) * part);
            Put(root, Bits.Smoke, at, (.24f - .012f * i) * MathF.Sin(part * MathF.PI), dark, i);
        }
        // The shards peak at .78 when part is .4 and meet the ground near .91, by when they have
        // almost shrunk away.
        for (int i = 0; i < 6; i++)
            Put(root, Bits.Shard, Around(i * 60 + 10, .3f + .8f * part, .3f + 3 * part * (.8f - part)), .13f * (1 - part * part), brass, i + part * 9);
    }
}
