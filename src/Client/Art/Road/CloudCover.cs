using System.Numerics;
using Engine;
using Halden.Art.Effects;
using Halden.Art.Field;

namespace Halden.Art.Road;

/// <summary>The clouds over a region that the player has not reached.</summary>
public sealed class CloudCover : RoadPiece
{
    const int count = 17;

    [ZInject] readonly Clock clock = null!;

    /// <summary>1 covers the scene; towards 0 the clouds part and shrink, one after the other.</summary>
    public float Amount { get; set; } = 1;
    /// <summary>Decides which of them go first; both from 0 to 1.</summary>
    public Vector2 Seed { get; set; }

    protected override void Stand(Joint root)
    {
        int place = (int)root.Place.Translation.Z;
        for (int i = 0; i < count && Amount > 0; i++)
        {
            float late = Terrain.Hash(i + (int)(Seed.X * 1000), (int)(Seed.Y * 1000));
            float size = Math.Clamp(Amount * 1.6f - .6f * late, 0, 1);
            float drift = MathF.Sin((float)(clock.Scaled % 3600) * .6f + i * 2.4f);
            float chance = Terrain.Hash(i, place);
            float away = (1.15f + 1.15f * MathF.Sqrt(i / (count - 1f))) * (1 + .5f * (1 - Amount));
            var (sin, cos) = MathF.SinCos(i * 2.4f + place);
            var middle = new Vector3(sin * away + .07f * drift, .8f - .17f * away + .15f * chance, cos * away * .8f + .15f);
            var at = root.At(middle.X, middle.Y, middle.Z, i * 50, scale: size * (.68f + .3f * chance));
            (at.Stretch(1, .8f, 1) with { Look = Clouds.Look(chance) }).Draw(Clouds.Puff);
        }
    }
}
