using Engine;

namespace Halden.Ui.Animations;

/// <summary>A motion with its tuned values, which serves every object that it is applied to.</summary>
public abstract class BaseAnimation
{
    /// <summary>Starts the motion on an object; without the time scale it also runs while the game is paused.</summary>
    public abstract Tween Animate(SceneObject go, bool ignoreTimeScale);

    protected static Timing Clock(bool ignoreTimeScale) => ignoreTimeScale ? Timing.Unscaled : Timing.Scaled;
}
