using Engine;

namespace Halden.Ui.AnimationLibrary;

/// <summary>Plays a named animation on a component. It rests while this object is switched off.</summary>
public sealed class GUIPlayAnimationOneShot(string animationName, Component component) : Component
{
    public bool autoPlay;
    public Rounds loopType;
    /// <summary>0 leaves the animation its own; negative for ever.</summary>
    public int loops;

    Tween? tween;

    /// <summary>Goes on with an animation that has not ended, else begins it anew.</summary>
    public void Play()
    {
        if (tween is not { IsRunning: true })
        {
            tween = AnimationHelper.GetCustomAnimation(component, animationName);
            if (loops != 0) tween?.SetLoops(loops, loopType);
        }
        tween?.IsPaused = false;
    }

    protected override void Enabled()
    {
        if (autoPlay) Play();
    }

    protected override void Disabled() => tween?.IsPaused = true;

    protected override void Destroyed()
    {
        tween?.Kill();
        tween = null;
    }
}
