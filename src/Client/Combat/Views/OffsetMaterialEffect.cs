using Engine;

namespace Halden.Combat.Views;

/// <summary>Lets the marks of the line on its object wander: along it (x), across it (y), or both.</summary>
public sealed class OffsetMaterialEffect : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;

    public bool OffsetX { get; init; } = true;
    /// <summary>Steps a second.</summary>
    public float OffsetSpeedX { get; init; } = .5f;
    /// <summary>Where the marks rest while they do not wander along.</summary>
    public float OffsetXDefaultValue { get; init; }

    public bool OffsetY { get; init; }
    /// <summary>Widths a second.</summary>
    public float OffsetSpeedY { get; init; } = .5f;
    public float OffsetYDefaultValue { get; init; } = 1;

    public void Tick()
    {
        float x = OffsetX ? Wandered(OffsetSpeedX) : OffsetXDefaultValue;
        float y = OffsetY ? Wandered(OffsetSpeedY) : OffsetYDefaultValue;
        Object.Get<Line>()!.Offset = new(x, y);
    }

    float Wandered(float speed) => (float)(clock.Scaled * speed % 1);
}
