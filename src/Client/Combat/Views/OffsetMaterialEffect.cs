using Engine;

namespace Halden.Combat.Views;

/// <summary>Lets the marks of the line on its object wander along it.</summary>
public sealed class OffsetMaterialEffect : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;

    /// <summary>Steps a second.</summary>
    public float OffsetSpeedX { get; init; } = .5f;

    public void Tick() => Object.Get<Line>()!.Offset = (float)(clock.Scaled * OffsetSpeedX % 1);
}
