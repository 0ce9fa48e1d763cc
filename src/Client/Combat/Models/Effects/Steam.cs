/*
 * Draws eighteen puffs whose place, size and colour follow from part and index alone, so no state
 * passes between frames.
 */
using System.Numerics;
using Engine;
using static Halden.Combat.Models.Palette;

namespace Halden.Combat.Models.Effects;

/// <summary>A cone of hot steam along z. Its object is stretched to its reach.</summary>
[Template("effect_steam")]
public sealed class Steam() : Effect(.7f)
{
    const float spread = 35;
    static readonly Vector3 hot = Vector3.One, cool = Rgb(0xD7E4F0);

    protected override void Draw(Joint root, float part)
    {
        for (int i = 0; i < 18; i++)
        {
            // Puff 17 starts at part 0.23 and ends at 0.89. Stepping by 7 and 5 modulo 18 gives
            // each puff its own reach and angle without randomness.
            float own = Math.Clamp(part * 1.5f - i * .02f, 0, 1), far = (.2f + .8f * (i * 7 % 18) / 17f) * Burst(own);
            Put(root, Bits.Puff, Around(spread * (i * 5 % 18 / 8.5f - 1), far, .12f + .2f * own), (.05f + .13f * far) * MathF.Sin(own * MathF.PI), Vector3.Lerp(hot, cool, own), i);
        }
    }
}
