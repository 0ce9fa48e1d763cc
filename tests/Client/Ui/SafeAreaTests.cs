/*
 * Checks how four users of the safe area react to a notch, first on a screen without insets and
 * then after a resize with them. Insets are given in pixels while sizes are in stage units, so the
 * expected numbers include the scale.
 */
using System.Numerics;
using Engine;
using Halden.Ui.Kit;
using Halden.Ui.SafeArea;

namespace Tests;

public sealed class SafeAreaTests
{
    [Fact]
    public void What_follows_the_safe_area_makes_room_for_a_notch()
    {
        using var game = new HeadlessGame();
        var screen = game.App.Screen;
        var client = new SafeAreaClient();
        var strip = new UnsafeArea();
        var column = Pieces.Column(0);
        column.Object.Add(new SafeAreaLayoutGroup());
        screen.With(client, strip, column, new SafeAreaDebugView().Fill());
        game.Run();
        Assert.Equal((Screen.Stage, 0), (client.Rect.Size, strip.Rect.Size.Y));

        // A width of 540 pixels shows 1080 units, so a pixel is 2 units. The insets become 20 on
        // the left, 100 at the top and 40 at the bottom.
        screen.Resize(540, 960);
        screen.Insets = new(Left: 10, Top: 50, Right: 0, Bottom: 20);
        game.Run();
        // The client makes room at the top alone: 1920 - 100 = 1820, at full width.
        Assert.Equal(new Vector2(1080, 1820), client.Rect.Size);
        Assert.Equal(new Vector2(1080, 100), strip.Rect.Size);
        Assert.Equal(new Edges(0, 100, 0, 0), column.Padding);
        // The debug box keeps clear of all the insets: 1080 - 20 = 1060 by 1920 - 100 - 40 = 1780.
        Assert.Equal(new Vector2(1060, 1780), game.See("safeBox").Rect.Size);
    }
}
