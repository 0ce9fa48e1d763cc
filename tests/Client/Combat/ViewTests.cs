using System.Numerics;
using Engine;
using Halden.Combat.Views;
using Halden.Services.Previews;

namespace Tests;

public class ViewTests
{
    [Fact]
    public void Of_all_requested_speeds_the_slowest_counts()
    {
        using var game = new HeadlessGame();
        var view = EntityViewFactory.Make("archer");
        game.Root.Add(view.Object);
        object build = new(), freeze = new();
        view.SetAnimatorSpeed(.3f, build);
        view.SetAnimatorSpeed(.8f, freeze);
        Assert.Equal(.3f, view.Animator.Speed);
        view.ResetAnimatorSpeed(build);
        Assert.Equal(.8f, view.Animator.Speed);
        view.ResetAnimatorSpeed(freeze);
        Assert.Equal(1, view.Animator.Speed);

        view.SetAnimatorSpeed(0, null);
        view.ResetAnimatorSpeed(freeze);
        Assert.Equal(0, view.Animator.Speed);
        view.Object.Active = false;
        view.Object.Active = true;
        Assert.Equal(1, view.Animator.Speed);
    }

    [Fact]
    public void A_tower_lets_the_ground_show_through_until_it_is_built()
    {
        using var game = new HeadlessGame();
        var view = EntityViewFactory.Make("archer");
        game.Root.Add(view.Object);
        var renderer = view.Skin.SkinMeshes[0].Renderer;
        view.Skin.SetUnderConstruction(true);
        Assert.Equal(Matter.Ghost, renderer.Look.Matter);
        view.Skin.SetUnderConstruction(false);
        Assert.Equal((Matter.Solid, 1), (renderer.Look.Matter, renderer.Look.Alpha));
    }

    [Fact]
    public void Ice_covers_a_frozen_view_until_it_melts()
    {
        using var game = new HeadlessGame();
        var view = EntityViewFactory.Make("guard");
        game.Root.Add(view.Object);
        var renderer = view.Skin.SkinMeshes[0].Renderer;
        view.SetEffect("frost", true);
        Assert.Equal(1, renderer.Look.Frost);
        Assert.Single(view.Object.GetBelow<Halden.Art.Effects.Frost>());
        view.SetEffect("frost", false);
        Assert.Equal(0, renderer.Look.Frost);
        Assert.Empty(view.Object.GetBelow<Halden.Art.Effects.Frost>());
    }

    [Fact]
    public void Windows_take_the_preview_camera_and_give_it_back()
    {
        using var game = new HeadlessGame(540, 960);
        var previews = game.App.Scope.Get<PreviewController>();
        var card = new PreviewController.Settings(new(0, 1.5f, -8), Quaternion.Identity, false, 30, 1.65f, (2048, 2048));
        var chest = new PreviewController.Settings(new(0, .2f, -12), Quaternion.Identity, false, 15, -1);
        game.App.Scenes.Replace("mainmenu");
        var duck = previews.PushPreview("models/duck", default, Quaternion.Identity, Vector3.One, card);
        Assert.All(duck.GetBelow<Visual>(inactive: true), part => Assert.Equal(Layers.Preview, part.Object.Layer));
        Assert.Equal(new Vector2(540, 540), previews.PreviewTexture!.Pixels);

        var prize = previews.PushPreview("models/chest_gold", default, Quaternion.Identity, Vector3.One, chest);
        Assert.Same(prize, previews.PickPreviewSceneObject());
        Assert.False(duck.IsLive);
        Assert.Equal(15, previews.PreviewCamera!.FieldOfView);
        previews.PopPreview();
        Assert.False(prize.Exists());
        Assert.Same(duck, previews.PickPreviewSceneObject());
        Assert.True(duck.IsLive);
        Assert.Equal(30, previews.PreviewCamera.FieldOfView);

        game.App.Scenes.Replace("game_over");
        Assert.Null(previews.PickPreviewSceneObject());

        var lasting = new SceneObject("lasting");
        game.App.Scenes.Lasting.Add(lasting);
        previews.PushPreviewSceneObject(lasting, default, Quaternion.Identity, Vector3.One, card, outLine: false);
        previews.PushPreview("models/chest_gold", default, Quaternion.Identity, Vector3.One, chest);
        game.App.Scenes.Replace("mainmenu");
        Assert.True(lasting.IsLive);
        Assert.Equal(30, previews.PreviewCamera.FieldOfView);
    }
}
