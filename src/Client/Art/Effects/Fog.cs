using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>Clouds over every cell that the player has not seen yet. They melt when he does.</summary>
public sealed class Fog(int width, int depth) : Visual
{
    const float melting = .5f;
    /// <summary>Above the highest towers, and so much nearer to the viewer that each cloud covers its own cell.</summary>
    const float height = 1.15f, nearer = .9f;
    static readonly Vector3 near = Paint.Rgb(0xD3CDEE).AsVector3(), far = Paint.Rgb(0xC3BCE6).AsVector3();
    static readonly Paint soft = Team with { Glow = .55f };
    static readonly Mesh cloud = new Shape().Ball(.86f, soft, 1, .42f).At(.3f, .16f, -.2f, 40).Ball(.46f, soft, 1, .6f).Mesh(false);

    [ZInject] readonly Clock clock = null!;
    readonly double[] seen = Enumerable.Repeat(double.PositiveInfinity, width * depth).ToArray();

    /// <summary>From now on for good.</summary>
    public void Reveal(int x, int z)
    {
        ref double since = ref seen[z * width + x];
        since = Math.Min(since, clock.Scaled);
    }

    protected override void Draw(Joint root)
    {
        double now = clock.Scaled;
        for (int i = 0; i < seen.Length; i++)
        {
            float size = seen[i] > now ? 1 : 1 - (float)(now - seen[i]) / melting;
            var at = new Vector3(i % width + .5f, height, i / width + .5f - nearer);
            if (size <= 0 || !root.List.Camera.Shows(at, 1)) continue;
            float drift = MathF.Sin((float)(now % 3600) * .5f + i * 2.4f);
            var place = Shape.Place(at.X + .08f * drift, at.Y, at.Z, i * 137.5f, scale: size * (1 + .05f * drift));
            root.List.Add(cloud, place, new(i % 3 == 0 ? far : near, Outline: 0));
        }
    }
}
