/*
 * Covers small helpers of the interface: colour text, placing of rectangles, dialogs, pointer hits
 * and delayed destruction of children. Apart from the colours, the tests build their objects in a
 * HeadlessGame and call Run where the result depends on time or on a frame having passed.
 */
using Engine;
using Halden.Ui;
using Halden.Ui.Dialogs;
using SkiaSharp;

namespace Tests;

public class UtilityTests
{
    /// <summary>
    /// Six digits get the alpha FF. An odd seventh digit is dropped, so 1234567 becomes 123456FF.
    /// </summary>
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
        // Once the image fills its parent, the offsets shrink it: 1080 - 80 = 1000 wide and 1920 -
        // 20 = 1900 high.
        rect.Object.Get<Image>()!.Fill();
        rect.SetLeft(80);
        rect.SetTop(20);
        Assert.Equal(new(1000, 1900), rect.Size);
    }

    /// <summary>
    /// At .3 seconds neither Close nor Hide has an effect, at .6 Close works. The second opening
    /// has no such delay and can be closed at once.
    /// </summary>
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

    [Fact]
    public void Pointers_are_over_what_they_rest_on_and_a_lifted_finger_is_over_nothing()
    {
        using var game = new HeadlessGame();
        var pointers = game.App.Pointers;
        var middle = game.App.Screen.Pixels / 2;
        var panel = new Stack(true).With(new Image().Size(100, 100)).Pin(.5f, .5f);
        game.App.Screen.With(panel);
        game.Run();
        // The null entry checks that a missing raycaster is skipped.
        Pointers?[] raycasters = [null, pointers];
        var click = InputComposite.Create("ClickPositionComposite", new[] { pointers[0] }, pointers[0]);

        pointers.Down(0, middle);
        Assert.True(raycasters.IsPointerOver(panel.Object));
        // The finger rests on the image inside the panel. Asked about the panel object the answer
        // is true, but a predicate that accepts the panel alone gets false.
        Assert.False(pointers.IsPointerOver(hit => hit == panel.Object));
        Assert.Equal((middle, 1), (click.ReadValue(), click.EvaluateMagnitude()));

        pointers.Up(0, middle);
        Assert.False(raycasters.IsPointerOver(panel.Object));
        Assert.Equal(0, click.EvaluateMagnitude());
    }

    /// <summary>
    /// The children to destroy are chosen at the call, though they leave with the next frame. So
    /// the list holds three until Run, and "new", which the filter would also match, stays.
    /// </summary>
    [Fact]
    public void Children_that_are_destroyed_later_do_not_take_newer_ones_along()
    {
        using var game = new HeadlessGame();
        var list = new Stack(true).With(new Image().Named("old"), new Image().Named("kept"));
        game.App.Screen.With(list);
        list.Object.DestroyChildren(immediate: false, child => child.Name != "kept");
        list.With(new Image().Named("new"));
        Assert.Equal(3, list.Object.Children.Count);
        game.Run();
        Assert.Equal(["kept", "new"], list.Object.Children.Select(child => child.Name));
    }
}
