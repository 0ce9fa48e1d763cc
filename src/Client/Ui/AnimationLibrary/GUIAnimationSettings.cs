/*
 * Holds the animation records that GUIConstants reads from the settings asset.
 */
namespace Halden.Ui.AnimationLibrary;

public sealed class GUIAnimationSettings
{
    public List<LibAnimationData> animationData = [];
}
