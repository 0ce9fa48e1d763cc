/*
 * Grows a ring of ice spikes to full size within a quarter of a second of scaled time, then holds
 * it. Enabled notes the start that Draw measures from, so enabling it again makes the ice grow
 * anew.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>Ice around the feet of whoever is frozen. It stays as long as its object does.</summary>
public sealed class Frost : Visual
{
    [ZInject] readonly Clock clock = null!;
    static readonly Mesh spikes = Spikes();
    double begun;

    protected override void Enabled() => begun = clock.Scaled;

    protected override void Draw(Joint root) => root.At(scale: Math.Clamp((float)(clock.Scaled - begun) * 4, 0, 1)).Draw(spikes);

    static Mesh Spikes()
    {
        var spikes = new Shape();
        for (int i = 0; i < 9; i++)
        {
            // .7 radians are about 40 degrees, so yaw follows the place on the circle.
            float foot = .1f + .02f * (i % 2), waist = .16f + .06f * (i % 3), tip = .34f + .12f * (i % 3);
            spikes.At(.44f * MathF.Sin(i * .7f), 0, .44f * MathF.Cos(i * .7f), yaw: i * 40, pitch: 16 + i % 3 * 5)
                .Lathe(4, (foot, 0, IceDark), (.08f, waist, Ice), (0, tip, White));
        }
        return spikes.Mesh();
    }
}
