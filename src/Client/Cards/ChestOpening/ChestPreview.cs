using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Views;
using Halden.Services.Previews;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>A chest in three dimensions. Opened, it throws back its lid; light and treasure come out of it.</summary>
public sealed class ChestPreview : Widget
{
    /// <summary>The picture is no larger than the open chest needs; its middle lies above that of the closed one.</summary>
    const float size = 720, fieldOfView = 8.74f, cameraHeight = .6f, above = 157;
    /// <summary>After these seconds nothing moves any more, and the camera can rest.</summary>
    const float settleTime = 1;
    const float lightTime = .5f, hop = .05f, hopTime = .4f, scatterTime = .9f;
    static readonly Vector2 mouth = new(0, 60);
    static readonly Quaternion rotation = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(-170), float.DegreesToRadians(8), float.DegreesToRadians(2));
    /// <summary>Where coins and gems come to rest in the air around the chest.</summary>
    static readonly (string Icon, Vector2 Place, float Size, float Turn)[] treasure =
    [
        ("soft", new(-330, 250), 74, -12), ("soft", new(346, 300), 86, 18), ("hard", new(-370, 110), 62, 20), ("hard", new(392, 170), 74, -16),
        ("soft", new(-404, -20), 60, -30), ("soft", new(426, 40), 66, 10), ("hard", new(360, -70), 52, -10), ("soft", new(-350, -150), 50, -22),
    ];

    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly PreviewController previewController = null!;
    readonly LiveImage chestIcon = new() { CatchesTaps = false };
    readonly Image light = new(LightBeam.Treasure) { CatchesTaps = false };
    readonly Stack scattered = Layers();
    readonly Sparks sparks = new(60);
    SceneObject? model;
    Tween? hopping;
    bool isOpen;

    /// <summary>Where things come out of it, in the world of the interface.</summary>
    public Vector2 Mouth => Rect.ToWorld(mouth);

    /// <summary>Shows it closed; false when no model is named.</summary>
    public bool Show(string? path)
    {
        Clear();
        isOpen = false;
        light.Alpha = 0;
        scattered.Object.DestroyChildren();
        if (string.IsNullOrEmpty(path)) return false;
        var cameraPlace = new Vector3(0, cameraHeight, -12);
        model = previewController.PushPreview(path, Vector3.Zero, rotation, Vector3.One,
            new(cameraPlace, Quaternion.Identity, orthographic: false, fieldOfView, size: -1, ((int)size, (int)size)));
        model.Get<EntityBehaviour>()?.SetPreviewColor(settings);
        chestIcon.Texture = previewController.PreviewTexture;
        return true;
    }

    /// <summary>The first time the lid flies open, later the chest only hops.</summary>
    public void Open()
    {
        hopping?.Complete();
        hopping = chestIcon.Rect.PunchScale(new(-hop, hop), hopTime);
        if (isOpen) return;
        isOpen = true;
        model?.GetBelow<Animator>().First().SetTrigger("Open");
        light.FadeTo(1, lightTime);
        new Sequence(Object).Pause(settleTime).Append(() =>
        {
            if (IsOnTop) previewController.PreviewCamera!.Object.Active = false;
        });
        sparks.Play();
        foreach (var (icon, place, size, turn) in treasure) Scatter(Icon(icon, size, 5), place, turn);
    }

    protected override Component Build() =>
        Layers(
            light.Size(960, 800).Pin(.5f, .5f, 0, 490),
            chestIcon.Size(size, size).Pin(.5f, .5f, 0, above),
            scattered.Pin(.5f, .5f),
            sparks.Size(500, 300).Pin(.5f, .5f, mouth.X, mouth.Y));

    protected override void Disabled() => Clear();

    bool IsOnTop => model.Exists() && previewController.PickPreviewSceneObject() == model;

    void Scatter(Image thing, Vector2 place, float turn)
    {
        scattered.With(thing.Pin(.5f, .5f, mouth.X, mouth.Y));
        thing.Rect.Scale = Vector2.Zero;
        thing.Rect.Rotation = turn * 8;
        thing.Rect.ScaleTo(1, scatterTime / 2);
        thing.Rect.TurnTo(turn, scatterTime).Ease(Ease.OutQuart);
        thing.Rect.MoveTo(place, scatterTime).Ease(Ease.OutQuart);
    }

    void Clear()
    {
        // A change of scene may have removed the preview already.
        if (IsOnTop) previewController.PopPreview();
        model = null;
    }
}
