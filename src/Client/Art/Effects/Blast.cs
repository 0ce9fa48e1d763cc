/*
 * Draws a fan of puffs that fly out, swell, shrink and change from a hot to a cool colour; Steam
 * and Flame only choose colours and duration.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>A cone of hot air along z.</summary>
public abstract class Blast(uint hot, uint cool, float life) : Effect(life)
{
    /// <summary>In degrees and in map cells.</summary>
    const float spread = 35, length = 1.6f;
    const int puffs = 18;

    protected override void Draw(Joint root, float part)
    {
        for (int i = 0; i < puffs; i++)
        {
            float own = Math.Clamp(part * 1.5f - i * .02f, 0, 1);
            float far = (.2f + .8f * (i * 7 % puffs) / (puffs - 1f)) * Burst(own);
            // Since 5 and 18 share no factor, i * 5 % 18 hits each of 0 to 17 once, which gives 18
            // even directions from -35 to 35 degrees in a mixed order.
            var at = Around(spread * (i * 5 % puffs / 8.5f - 1), far, .12f + .2f * own);
            float size = (.05f + .13f * far) * MathF.Sin(own * MathF.PI);
            Put(root, Bits.Puff, at * length, size * length, Vector3.Lerp(Rgb(hot), Rgb(cool), own), i);
        }
    }
}

[Template("effect_steam")]
public sealed class Steam() : Blast(0xFFFFFF, 0xD7E4F0, .7f);

[Template("effect_flame")]
public sealed class Flame() : Blast(0xFFE27A, 0xF4511E, .8f);
