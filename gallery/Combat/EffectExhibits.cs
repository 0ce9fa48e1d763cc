/*
 * Shows one model through ImageEffects, which is given a scene camera, a preview camera and the
 * live image that becomes the exhibit. Both exhibits share Show; Backdrop also uses the effects it
 * hands out, to switch their mode later.
 */
using Engine;
using Halden;
using Halden.Combat.Views;
using Halden.Services.Effects;

namespace Gallery.Combat;

static class EffectExhibits
{
    [Exhibit("image_effects_bloom")]
    static Component Bloom(Scenes scenes) => Show(scenes, out _);

    /// <summary>The scene has been frozen behind the interface.</summary>
    [Exhibit("image_effects_backdrop")]
    static Component Backdrop(Scenes scenes)
    {
        var view = Show(scenes, out var effects);
        // The first half second passes in the initial mode, and only then is the interface mode
        // set.
        new Sequence(view.Object).Pause(.5f).Append(effects.SetUIMode);
        return view;
    }

    static Component Show(Scenes scenes, out ImageEffects effects)
    {
        var sceneCamera = new Camera { Size = 3, Background = new(.18f, .13f, .31f, 1) };
        var previewCamera = new Camera(order: 1) { Sees = Layers.Preview };
        var picture = new LiveImage();
        sceneCamera.Object.Pose.Position = new(0, 1.5f, -8);
        effects = new(sceneCamera, previewCamera, picture);
        effects.With(sceneCamera, previewCamera);
        scenes.Lasting.Add(effects.Object);
        Assetry.InstantiateSync<EntityBehaviour>("models/storm_coil", scenes.Lasting).SetPreviewColor(new());
        return picture;
    }
}
