/*
 * Places at most one streak for each water cell in every draw; its position and size follow from
 * the time and the cell's hash, so no streak is stored. Drift supplies the terrain and the time.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Field;

/// <summary>Streaks of foam that drift down the river of the field.</summary>
public sealed class Currents : Drift
{
    static readonly Mesh streak = new Shape()
        .Triangle(new(-.5f, 0, 0), new(0, 0, .5f), new(.5f, 0, 0), White with { Glow = 1 })
        .Triangle(new(-.5f, 0, 0), new(.5f, 0, 0), new(0, 0, -.5f), White with { Glow = 1 })
        .Mesh(false);

    protected override void Draw(Joint root, Terrain terrain, double time)
    {
        for (int x = -Terrain.Aside; x < terrain.Width + Terrain.Aside; x++)
            for (int z = 0; z < terrain.Depth; z++)
            {
                // A streak drifts one whole cell along x, so the next cell must be water or bridge
                // too, or it would run onto the bank.
                if (terrain[x, z] != Cover.Water || terrain[x + 1, z] is not (Cover.Water or Cover.Bridge)) continue;
                // The hash sets each cell off at another moment, and the sine hides the jump from
                // 1 back to 0.
                float part = (float)((time * .22 + Terrain.Hash(x, z)) % 1), size = MathF.Sin(part * MathF.PI);
                // Just above the highest water that Ground lays, at -.17.
                var at = new Vector3(x + .3f + part, -.16f, z + .2f + .6f * Terrain.Hash(z, x));
                if (!root.List.Camera.Shows(at, .5f)) continue;
                var place = root.At(at.X, at.Y, at.Z).Stretch(.42f * size, 1, .07f * size);
                (place with { Look = new(Vector3.One, .55f, Matter: Matter.Decal) }).Draw(streak);
            }
    }
}
