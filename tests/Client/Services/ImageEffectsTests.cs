/*
 * Checks the render textures, blur and camera switching of ImageEffects in a small window.
 * AddEffects puts the picture and the effects into a game, and the tests then change the mode, run
 * frames and read back texture sizes, camera states or the colour on screen. The cameras and the
 * picture are fields because the effects are built around them and the assertions look at them
 * afterwards.
 */
using System.Numerics;
using Engine;
using Halden.Services.Effects;
using SkiaSharp;

namespace Tests;

public sealed class ImageEffectsTests
{
    readonly Camera scene = new(), preview = new();
    readonly LiveImage picture = new LiveImage().Named("picture").Fill();

    ImageEffects AddEffects(HeadlessGame game)
    {
        var effects = new ImageEffects(scene, preview, picture).With(scene, preview);
        game.Root.Add(picture.Object);
        game.App.Scenes.Lasting.Add(effects.Object);
        return effects;
    }

    /// <summary>
    /// Zero leaves an axis free to follow the window. With (512, 0) the window of 300 by 500 gives
    /// 512 by 500, and the interface mode's picture is a quarter of that, 128 by 125.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 300, 500)]
    [InlineData(512, 0, 512, 500)]
    [InlineData(64, 64, 64, 64)]
    public void The_texture_follows_the_window_on_each_axis_that_is_not_fixed(int fixedWidth, int fixedHeight, int width, int height)
    {
        using var game = new HeadlessGame(200, 400);
        var effects = AddEffects(game);
        effects.Resize((fixedWidth, fixedHeight));
        game.App.Screen.Resize(300, 500);
        game.Run();
        Assert.Equal(new Vector2(width, height), effects.GetMainRT().Pixels);

        effects.SetUIMode();
        game.Run();
        Assert.Equal(new Vector2(width / 4, height / 4), picture.Texture!.Pixels);
    }

    [Fact]
    public void Only_the_interface_mode_bakes_a_backdrop_and_rests_the_scene()
    {
        using var game = new HeadlessGame(200, 400);
        var effects = AddEffects(game);
        // The left half is white, the right one black; the middle of the picture lies just on the dark side.
        using var surface = SKSurface.Create(new SKImageInfo(200, 400));
        surface.Canvas.Clear(SKColors.Black);
        // The white ends at 97 and the middle is at 100, so the sampled point is black in the
        // source and can turn grey only through light spread from its left.
        surface.Canvas.DrawRect(0, 0, 97, 400, new() { Color = SKColors.White });
        effects.GetMainRT().Show(surface.Snapshot());

        effects.DisableOutLine();
        game.Run();
        Assert.Equal((ImageEffects.BlurTextureBakeState.NotInBuffer, true, false), (effects.BlurBakeState, scene.IsEnabled, scene.HasOutlines));
        Assert.InRange(game.Colour("picture").Red, 20, 200); // The bloom.

        effects.SetUIMode();
        // The backdrop has to be a texture of its own: the picture must keep its colour after the
        // main texture is gone.
        effects.GetMainRT().Dispose();
        game.Run(.1);
        Assert.Equal((false, true), (scene.IsEnabled, preview.IsEnabled));
        Assert.InRange(game.Colour("picture").Red, 20, 200);
    }

    [Theory]
    [InlineData(7, 2)]
    [InlineData(9, 2)]
    [InlineData(17, 4)]
    public void A_gaussian_kernel_keeps_nearly_all_the_light(int size, int samples)
    {
        var half = BlurKernel.Samples(size);
        Assert.Equal(samples, half.Length);
        // Samples holds one half of a symmetric kernel, so the weights are doubled to get the
        // whole, which should come to nearly 1.
        Assert.InRange(2 * half.Sum(sample => sample.Weight), .99, 1.0001);
    }
}
