/*
 * Sets the scale on each tick from the shared scaled clock, not from a start time of its own,
 * which keeps the buttons in step.
 */
using Engine;

namespace Halden.Ui.Animations;

/// <summary>Advert buttons pulse, all of them together.</summary>
public class AdButtonAnimation(SceneObject container) : Component, ITickable
{
    public float animationScale = 1.2f, animationScaleSpeed = 1.5f;
    public Func<float, float> animationScaleEase = Ease.InOutSine;

    public void Tick()
    {
        // Runs from 0 up to 2; 1.5 counts back as 0.5.
        float round = (float)(Loop.Current.Clock.Scaled * animationScaleSpeed % 2);
        container.Rect.Scale = new(float.Lerp(1, animationScale, animationScaleEase(round < 1 ? round : 2 - round)));
    }
}
