using Engine;
using Halden.Ui;
using Halden.Ui.Dialogs;
using SkiaSharp;

namespace Tests;

public class UtilityTests
{
    [Theory]
    [InlineData("#FF000080", "FF000080")]
    [InlineData("0x00FF00", "00FF00FF")]
    [InlineData("1234567", "123456FF")]
    public void Colours_are_read_and_written(string hex, string color) => Assert.Equal(color, GUIUtils.ColorToHex(GUIUtils.HexToColor(hex)));

    [Fact]
    public void Corners_and_offsets_place_a_rectangle()
    {
        using var game = new HeadlessGame();
        var rect = new Image().Size(100, 100).Rect;
        game.Root.Add(rect.Object);
        rect.PositionCorner(new(-1, 1));
        Assert.Equal((GUIUtils.ScreenPart.LeftUp, 1), (rect.GetScreenPart(), rect.Pivot.X));
        rect.Object.Get<Image>()!.Fill();
        rect.SetLeft(80);
        rect.SetTop(20);
        Assert.Equal(new(1000, 1900), rect.Size);
    }

    [Fact]
    public void A_dialog_stays_for_a_moment_after_its_first_opening()
    {
        using var game = new HeadlessGame();
        var dialog = new GUIDialog();
        game.Root.Add(dialog.Object);
        dialog.Show(isModal: true);
        game.Run(.3);
        dialog.Close();
        dialog.Hide();
        Assert.True(dialog.isShowed);
        game.Run(.3);
        dialog.Close();
        Assert.False(dialog.isShowed);
        dialog.Show();
        dialog.Close();
        Assert.False(dialog.isActive);
    }
}
