/*
 * Drops one flake over every second cell each way, again and again, placed from the time and the
 * cell's hash alone, so none is stored.
 */
using System.Numerics;
using Engine;
using Halden.Art.Effects;

namespace Halden.Art.Field;

/// <summary>Flakes that sink onto the field and melt.</summary>
public sealed class Snowfall : Drift
{
    const int apart = 2;
    const float height = 4;

    protected override void Draw(Joint root, Terrain terrain, double time)
    {
        for (int x = -apart; x < terrain.Width + apart; x += apart)
            for (int z = -apart; z < terrain.Depth + apart; z += apart)
            {
                // The hash sets both speed and start: a fall takes between 5 and about 8.3 units
                // of time.
                float own = Terrain.Hash(x, z), part = (float)((time * (.12 + .08 * own) + own * 7) % 1);
                var at = new Vector3(x + apart * Terrain.Hash(z, x) + .4f * MathF.Sin(part * 9 + own * 6), height * (1 - part), z + apart * own);
                if (!root.List.Camera.Shows(at, .1f)) continue;
                // Size 0 at both ends makes the flake melt at the ground and hides its return to
                // the top.
                float size = .18f * MathF.Sin(part * MathF.PI);
                var place = root.At(at.X, at.Y, at.Z, yaw: part * 500, pitch: part * 300, scale: size);
                (place with { Look = new(Vector3.One) }).Draw(Snow.Flake);
            }
    }
}
