using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art;
using Halden.Combat.Views;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Services.Previews;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardPopup;

/// <summary>The figure of a card, which turns on a tile in the colour of its rarity.</summary>
public sealed class CardPreview : Widget
{
    const string previewAnimationTrigger = "idle";

    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly PreviewController previewController = null!;
    [ZInject] readonly Scenes scenes = null!;
    readonly LiveImage previewIcon = new();
    readonly BusySign spinner = new(140);
    SceneObject? currentPreview;
    PreviewTile? currentPreviewBackground;
    ICard? shown;

    static PreviewController.Settings CameraSettings =>
        new(new(0, 1.5f, -8), Quaternion.Identity, orthographic: false, fov: 30, size: 1.65f, rtSize: (2048, 2048));

    /// <summary>A figure that is shown already goes on turning.</summary>
    public async Task CreatePreview(ICard card, CancellationToken token)
    {
        if (card == shown) return;
        Clear();
        if (!Figures.Ids.Contains(card.PreviewBlueprint))
        {
            EngineConsole.LogError($"Can't find a preview for card {card.Id}");
            return;
        }

        var figure = await Assetry.LoadAssetAsync<EntityBehaviour>($"models/{card.PreviewBlueprint}", token);
        var turn = card.PreviewRotation * float.DegreesToRadians(1);
        var scale = card.PreviewScale == Vector3.Zero ? Vector3.One : card.PreviewScale;
        shown = card;
        currentPreview = figure.Object;
        previewController.PushPreviewSceneObject(
            currentPreview, card.PreviewOffset, Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z), scale, CameraSettings, outLine: true);

        figure.SetPreviewColor(settings);
        var view = currentPreview.GetBelow<FigureView>().First();
        view.Animator.SetTrigger(previewAnimationTrigger);
        view.Object.Add(new Turntable(view));
        ShowTile(card.Rarity);
        previewIcon.Texture = previewController.PreviewTexture;
        ShowPicture(true);
    }

    protected override Component Build() => Layers(previewIcon.Fill(), spinner.Pin(.5f, .5f));

    protected override void Disabled() => Clear();

    protected override void Destroyed() => currentPreviewBackground?.Object.Destroy();

    void ShowTile(CardRarityEnum rarity)
    {
        if (!currentPreviewBackground.Exists())
            currentPreviewBackground = Assetry.InstantiateSync<PreviewTile>(settings.cardPreviewBackgroundRef, scenes.Lasting);
        currentPreviewBackground.Rarity = rarity;
        currentPreviewBackground.Object.Active = true;
    }

    void ShowPicture(bool isShown)
    {
        previewIcon.Object.Active = isShown;
        spinner.Object.Active = !isShown;
    }

    void Clear()
    {
        // A new scene may have taken the figure along, or another window have pushed its own over it.
        if (currentPreview.Exists() && previewController.PickPreviewSceneObject() == currentPreview) previewController.PopPreview();
        currentPreview?.Destroy();
        currentPreview = null;
        shown = null;
        currentPreviewBackground?.Object.Active = false;
        ShowPicture(false);
    }
}
