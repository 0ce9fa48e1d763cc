/*
 * Pushes one figure into the preview controller and shows the controller's texture as a picture on
 * a card page. Both exhibits differ only in the model, the turn and the camera settings they pass
 * to Show.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Views;
using Halden.Services.Previews;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Combat;

static class PreviewExhibits
{
    /// <summary>As the popups of cards and chests show their figures.</summary>
    [Exhibit("preview_card")]
    static Component Card(PreviewController previews, GameSettings game) =>
        Show(previews, game, "models/cannon", 0, new(new(0, 1.5f, -8), Quaternion.Identity, false, 30, 1.65f, (2048, 2048)));

    [Exhibit("preview_chest")]
    static Component Chest(PreviewController previews, GameSettings game) =>
        Show(previews, game, "models/chest_gold", -170, new(new(0, .2f, -12), Quaternion.Identity, false, 15, -1));

    static Component Show(PreviewController previews, GameSettings game, string figure, float turn, PreviewController.Settings settings)
    {
        var shown = previews.PushPreview(figure, default, Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(turn), 0, 0), Vector3.One, settings);
        // The pushed object must carry an EntityBehaviour, which takes its preview colour from the
        // game settings.
        shown.Get<EntityBehaviour>()!.SetPreviewColor(game);
        // The texture is read after the push, and the turn was given in degrees and converted
        // above.
        return Layers(new PageBackground(Hue.Cards).Fill(), new LiveImage { Texture = previews.PreviewTexture }.Size(900, 900).Pin(.5f, .5f));
    }
}
