using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art;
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
    const int largestTexture = 2048;

    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly PreviewController previewController = null!;
    [ZInject] readonly Screen screen = null!;
    readonly LiveImage previewIcon = new();
    readonly BusySign spinner = new(140);
    SceneObject? currentPreview;
    ICard? shown;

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

        var figure = await card.LoadPreviewBlueprint(token);
        var turn = card.PreviewRotation * float.DegreesToRadians(1);
        var scale = card.PreviewScale == Vector3.Zero ? Vector3.One : card.PreviewScale;
        shown = card;
        currentPreview = figure.Object;
        var rotation = Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
        previewController.PushPreviewSceneObject(currentPreview, card.PreviewOffset, rotation, scale, MakeCameraSettings(), outLine: true);

        figure.SetPreviewColor(settings);
        var view = currentPreview.GetBelow<FigureView>().First();
        view.Animator.SetTrigger(previewAnimationTrigger);
        view.Object.Add(new Turntable(view.Figure));
        AddTile(figure.Object, card.Rarity);
        previewIcon.Texture = previewController.PreviewTexture;
        ShowPicture(true);
    }

    protected override Component Build() => Layers(previewIcon.Fill(), spinner.Pin(.5f, .5f));

    protected override void Disabled() => Clear();

    /// <summary>The tile belongs to the figure, so that it is hidden and destroyed with it, but it keeps its own place.</summary>
    void AddTile(SceneObject figure, CardRarityEnum rarity)
    {
        var tile = Assetry.InstantiateSync<PreviewTile>(settings.cardPreviewBackgroundRef, figure.Parent);
        tile.Rarity = rarity;
        tile.Object.MoveTo(figure, keepPlace: true);
    }

    /// <summary>The texture has no more pixels than are shown: it is drawn anew in every frame.</summary>
    PreviewController.Settings MakeCameraSettings()
    {
        int pixels = Math.Min(largestTexture, (int)MathF.Ceiling(Rect.Size.X * screen.Scale));
        return new(new(0, 1.5f, -8), Quaternion.Identity, orthographic: false, fov: 30, size: 1.65f, rtSize: (pixels, pixels));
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
        ShowPicture(false);
    }
}
