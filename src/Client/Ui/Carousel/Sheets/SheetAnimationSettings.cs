using Engine;

namespace Halden.Ui.Carousel.Sheets;

/// <summary>How a sheet moves on when it is let go.</summary>
public sealed class ScrollAccelerationAnimationSettings
{
    /// <summary>How far a sheet that is thrown upwards overshoots its top.</summary>
    public float maxOverTopValue = 100;
    /// <summary>Units a second.</summary>
    public float animationSpeed = 5000;
    public Func<float, float> ease = Ease.OutSine;
    /// <summary>A last step of more units than these is a throw.</summary>
    public float minScrollSpeedToStartAnimation = .3f;
}

/// <summary>How a sheet springs back.</summary>
public sealed class PunchAnimationSettings
{
    public float animationTime = .3f;
    public Func<float, float> ease = Ease.OutBounce;
}
