using System.Numerics;
using Engine;

namespace Halden.Combat.Views;

/// <summary>Lights the world as its scene wants it, for as long as that is there.</summary>
public sealed class SkinLightBehaviour : Component
{
    [ZInject] readonly World world = null!;
    (Vector3, Vector3)? before;

    public float Intensity { get; init; } = 1;
    public Vector3 Color { get; init; } = new(.905f, .756f, .69f);
    public Vector3 AmbientLight { get; init; } = new(.709f, .733f, .831f);

    protected override void Started()
    {
        before = (world.Light, world.Ambient);
        world.Light = Color * Intensity;
        world.Ambient = AmbientLight;
    }

    protected override void Destroyed()
    {
        if (before is { } light) (world.Light, world.Ambient) = light;
    }
}
