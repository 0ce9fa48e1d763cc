/*
 * Shows the library's animation packs as tiles, each a well with a target and a button below it.
 * All turns every entry of GUIConstants.animationPacks into a tile, and the entry's
 * customAnimationType decides what stands in the well. Target, player and button of a tile are
 * tied together by the local function Play, which both the loop and the button call.
 */
using System.Numerics;
using Engine;
using Halden.Ui.AnimationLibrary;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>Every animation of the library. Each plays when the page opens, and again at a click on its name.</summary>
static class AnimationSheet
{
    [Exhibit("animation_library", After = .4)]
    static Component All()
    {
        var tiles = Grid(3, 24, 24, [.. GUIConstants.animationPacks.Select(TileOf)]);
        return Column(40, new PageBackground(Hue.Survival).Fill(), Title("Animations"), tiles);
    }

    static Component TileOf(LibAnimationEntry entry)
    {
        var target = TargetOf(entry.customAnimationType).Pin(.5f, .5f);
        var player = target.Object.Add(new GUIPlayAnimationOneShot(entry.name, target));
        var button = new KitButton(Tone.Blue, entry.name, 36).Height(92).Named(entry.name);
        button.Clicked += Play;
        // The first play is posted, not called, because at this point the target is not yet placed
        // in its tile.
        Loop.Current.Post(_ => Play(), null);
        return Column(12, Layers(target).On(Well()).Height(230), button).Width(316);

        void Play()
        {
            // Position, tint and material are set back before each play, so a replay starts from
            // the same state however far the last run got.
            target.Rect.AnchoredPosition = Vector2.Zero;
            if (target is Image image) image.Color = SKColors.White;
            if (target is PxSlicedFilledImage sliced) sliced.material = Group.Grey;
            player.Play();
        }
    }

    /// <summary>
    /// A kind without an arm of its own falls through to the plain trophy icon, so a new kind still
    /// gets a tile.
    /// </summary>
    static Component TargetOf(CustomAnimationType kind) => kind switch
    {
        CustomAnimationType.AlphaChar => Label("Letter by letter"),
        CustomAnimationType.AlphaGroup => new Group().With(Icon("trophy", 120).Pin(.5f, .5f)),
        CustomAnimationType.LightColor =>
            new PxSlicedFilledImage { sprite = new("art/chest_gold.png", 40), pixelsPerUnitMultiplier = 2 }.Size(200, 170),
        _ => Icon("trophy", 120),
    };
}
